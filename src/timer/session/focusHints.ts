import { keyValueStore } from "@/platform/keyValue";

/** A hint that is shown until the user has once done what it explains. */
function createHint(key: string) {
  return {
    hasSeen: async () => (await keyValueStore.getItem(key)) === "1",
    markSeen: () => keyValueStore.setItem(key, "1"),
  };
}

const focusModeIntro = createHint("@vererazu/focus-mode-intro-seen-v1");
const timerDialHint = createHint("@vererazu/timer-dial-hint-seen-v1");

export const hasSeenFocusModeIntro = focusModeIntro.hasSeen;
export const markFocusModeIntroSeen = focusModeIntro.markSeen;
export const hasSeenTimerDialHint = timerDialHint.hasSeen;
export const markTimerDialHintSeen = timerDialHint.markSeen;
