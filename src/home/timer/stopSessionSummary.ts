/*
 * Works out what stopping a session means and puts it into words. stopSessionSummary makes the
 * choices from plain values, and describeStop turns them into lines of text.
 */
import { appStrings } from "@/core/texts/appStrings";

export interface SessionProgress {
  completedRounds: number;
  currentRound: number;
  /** The open timer has one round more than it has begun. */
  totalRounds: number;
  isOpenTimer: boolean;
  /** The break is over, and the current round still waits to be started. */
  isRoundWaiting: boolean;
  savedFocusMinutes: number | null;
}

export type StoppedPhase = "focus" | "break";

export function stopSessionSummary(phase: StoppedPhase, progress: SessionProgress) {
  const { completedRounds, totalRounds, isOpenTimer, isRoundWaiting, savedFocusMinutes } = progress;
  // With 4 of 4 rounds completed nothing follows the break, so the cycle is done; with 1 of 4 it
  // is an ordinary break.
  const breakConsequence = completedRounds >= totalRounds ? "cycleDone" : "break";
  const focusConsequence = isOpenTimer ? "open" : "focus";
  // A round that waits to be started is treated as a break, whatever the phase says. Less than one
  // saved minute, such as 0.5, becomes null.
  return {
    consequence: phase === "break" || isRoundWaiting ? breakConsequence : focusConsequence,
    showRounds: !isOpenTimer && totalRounds > 1,
    savedMinutes: savedFocusMinutes !== null && savedFocusMinutes >= 1 ? savedFocusMinutes : null,
  } as const;
}

export function describeStop(phase: StoppedPhase, progress: SessionProgress): string {
  const texts = appStrings.vererazu.stopDialog;
  const { consequence, showRounds, savedMinutes } = stopSessionSummary(phase, progress);
  const { completedRounds, totalRounds, isRoundWaiting } = progress;
  // While a round waits, none is under way, so the completed count stands in for the current
  // round.
  const underway = isRoundWaiting ? completedRounds : progress.currentRound;
  const consequences = {
    focus: texts.consequenceFocus,
    open: texts.consequenceOpen,
    break: texts.consequenceBreak,
    cycleDone: texts.consequenceCycleDone,
  };
  // Parts that do not apply are false and are filtered out, so no blank lines remain; the
  // consequence comes last.
  return [
    showRounds && texts.roundsDone(completedRounds, underway, totalRounds),
    savedMinutes !== null && texts.savedMinutes(savedMinutes),
    consequences[consequence],
  ]
    .filter(Boolean)
    .join("\n");
}
