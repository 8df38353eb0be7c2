/*
 * Derives from a snapshot of the timer which commands to offer, whether a later focus round waits
 * to be started, and whether the layout keeps a place free. The three functions are pure and share
 * no state, so a caller has to ask again after each change of the timer.
 */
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
  // An idle timer has nothing to end and save; only the pause between rounds can still be called
  // off.
  if (status === "idle") return isAwaitingNextRound ? ["finishForNow"] : [];
  const actions: SessionAction[] = [];
  // The flag for a reopened round counts just for a timer with fixed phases: there, neither the
  // break nor the paused focus can be skipped.
  const canSkip = isOpenTimer || !isReopenedFocusRound;
  // At most one of these three is added. A running focus with a fixed end gets none, so its list
  // is `endAndSave` alone, or with `restoreFocusView` when minimized.
  if (phase !== "focus" && canSkip) actions.push("skipBreak");
  else if (isOpenTimer) actions.push("takeBreak");
  else if (canSkip && status === "paused") actions.push("skipFocus");
  actions.push("endAndSave");
  if (hasMinimizedSession) actions.push("restoreFocusView");
  return actions;
}

export function isNextFocusRoundReady({
  ready,
  phase,
  status,
  currentRound,
}: {
  ready: boolean;
  phase: TimerPhase;
  status: TimerStatus;
  currentRound: number;
}): boolean {
  // An idle focus in round 1 is a session not yet begun and gives false; in round 2 it gives true.
  return ready && phase === "focus" && status === "idle" && currentRound > 1;
}

/** Whether the screen keeps room for the action under the dial, so that nothing jumps when it comes. */
export function reservesFocusActionSlot({
  ready,
  isOpenTimer,
  modeSelectorShown,
  focusModeEngaged,
  status,
  awaitingNextRound,
  clearWylaInRing,
}: {
  ready: boolean;
  isOpenTimer: boolean;
  modeSelectorShown: boolean;
  focusModeEngaged: boolean;
  status: TimerStatus;
  awaitingNextRound: boolean;
  clearWylaInRing: boolean;
}): boolean {
  return (
    ready &&
    (!isOpenTimer || clearWylaInRing) &&
    !modeSelectorShown &&
    focusModeEngaged &&
    (status !== "idle" || awaitingNextRound)
  );
}
