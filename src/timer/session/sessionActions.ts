import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

export type SessionAction =
  | "finishForNow"
  | "takeBreak"
  | "skipBreak"
  | "skipFocus"
  | "endAndSave"
  | "restoreFocusView";

/** What the user can do with the session besides pausing it. */
export function getSessionActions({
  hasMinimizedSession,
  isAwaitingNextRound,
  isOpenTimer,
  isReady,
  isReopenedFocusRound,
  phase,
  status,
}: {
  hasMinimizedSession: boolean;
  isAwaitingNextRound: boolean;
  isOpenTimer: boolean;
  isReady: boolean;
  isReopenedFocusRound: boolean;
  phase: TimerPhase;
  status: TimerStatus;
}): SessionAction[] {
  if (!isReady) return [];
  if (status === "idle") return isAwaitingNextRound ? ["finishForNow"] : [];
  const actions: SessionAction[] = [];
  const canSkip = isOpenTimer || !isReopenedFocusRound;
  if (phase !== "focus" && canSkip) actions.push("skipBreak");
  else if (isOpenTimer) actions.push("takeBreak");
  else if (canSkip && status === "paused") actions.push("skipFocus");
  actions.push("endAndSave");
  if (hasMinimizedSession) actions.push("restoreFocusView");
  return actions;
}
