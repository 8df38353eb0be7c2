import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";
import { isWylaHelpCue } from "./helpCues";

export const WYLA_FIRST_HINT_LIMIT = 2;
export const FOCUS_TOUCH_HINT_SECONDS = 10;

const FOCUS_TOUCHES = ["wyla", "pot"] as const;
type FocusTouch = (typeof FOCUS_TOUCHES)[number];

/** The page's hint was shown. */
export const wylaHintKey = (topic: string) => `hint:${topic}`;
/** The page was introduced, with or without a hint. */
export const wylaSeenKey = (topic: string) => `seen:${topic}`;
export const focusTouchDiscoveryKey = (touch: FocusTouch) => `focus_touch_${touch}`;

export function wylaPageIntroduced(heard: readonly string[], topic: string): boolean {
  return heard.includes(wylaHintKey(topic)) || heard.includes(wylaSeenKey(topic));
}

/** Hints end for good once the user has found out that he can be touched. */
export function wylaFirstHintAllowed(heard: readonly string[]): boolean {
  if (heard.some((key) => isWylaHelpCue(key) || key === focusTouchDiscoveryKey("wyla"))) return false;
  return heard.filter((key) => key.startsWith("hint:")).length < WYLA_FIRST_HINT_LIMIT;
}

/** The touch that is still to be discovered. */
export function focusTouchDiscovery(
  heard: readonly string[],
  available: Record<FocusTouch, boolean>,
): FocusTouch | null {
  return (
    FOCUS_TOUCHES.find((touch) => available[touch] && !heard.includes(focusTouchDiscoveryKey(touch))) ?? null
  );
}

/** No hint disturbs a round that is under way. */
export function focusTouchHintMoment(timer: {
  phase: TimerPhase;
  status: TimerStatus;
  elapsed: number;
}): boolean {
  return timer.phase !== "focus" || timer.status !== "running" || timer.elapsed < FOCUS_TOUCH_HINT_SECONDS;
}
