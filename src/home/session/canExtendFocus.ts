import type { TimerView } from "@/timer/engine/vererazuTimer";

type Timer = Pick<TimerView, "phase" | "status" | "lastCompletedFocusDurationSeconds" | "runtimeSettings">;

/** Minutes can be added to the round under way, or to the one that has just ended. */
export function canExtendFocus(timer: Timer): boolean {
  if (timer.runtimeSettings.timerKind === "open") return false;
  return timer.phase === "focus" ? timer.status !== "idle" : timer.lastCompletedFocusDurationSeconds !== null;
}
