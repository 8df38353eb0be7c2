import { createOneTimeMark } from "@/core/storage/oneTimeMark";

/** Each hint is shown until the user has once done what it explains. */
const focusModeIntro = createOneTimeMark("@vererazu/focus-mode-intro-seen-v1");
const timerDialHint = createOneTimeMark("@vererazu/timer-dial-hint-seen-v1");

export const hasSeenFocusModeIntro = focusModeIntro.isSet;
export const markFocusModeIntroSeen = focusModeIntro.set;
export const hasSeenTimerDialHint = timerDialHint.isSet;
export const markTimerDialHintSeen = timerDialHint.set;
