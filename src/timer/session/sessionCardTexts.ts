/*
 * Maps a session summary to the strings of its card. Waiting for the next round outranks the phase
 * in the label, the toggle and the opening text, while the detail asks about the open timer first.
 * The strings are read from `appStrings` at each call, not once at import.
 */
import { appStrings } from "@/core/texts/appStrings";
import { formatTime } from "@/core/time/formatTime";
import type { VererazuFocusSessionSummary } from "./focusDisplay";

/** What the session card says, on the screen and aloud. */
export function getSessionCardTexts(session: VererazuFocusSessionSummary) {
  const { phases, home } = appStrings.vererazu;
  const { currentRound: round, isOpenTimer, status } = session;
  const isAwaiting = status === "awaitingNextRound";
  const isFocus = session.phase === "focus";
  const time = formatTime(session.remainingSeconds);
  // Also the fallback for the label: a focus without an intention, or with an empty one, falls
  // through to this name.
  const phase = isOpenTimer && !isFocus ? phases.openBreak : phases[session.phase];
  return {
    time,
    label: isAwaiting ? home.focusMode.breakEnded : (isFocus && session.intention) || phase,
    detail: getDetail(session),
    toggle: getToggleLabel(session),
    open: isAwaiting
      ? isOpenTimer
        ? `${home.focusMode.breakEnded}. ${home.focusMode.restoreMode}`
        : home.focusMode.restoreReadyRound(round)
      : isFocus
        ? home.focusMode.restoreSession(time)
        : home.focusMode.restoreBreak(time),
  };
}

function getDetail({
  phase,
  status,
  currentRound: round,
  totalRounds,
  isOpenTimer,
}: VererazuFocusSessionSummary) {
  const { focusMode } = appStrings.vererazu.home;
  // Must come first: an open timer shows no round counts, even while it awaits the next round.
  // Null means that there is no detail to show.
  if (isOpenTimer) return status === "paused" ? focusMode.paused : null;
  if (status === "awaitingNextRound") return focusMode.nextRoundReady(round, totalRounds);
  if (status === "paused") return focusMode.paused;
  return phase === "focus"
    ? focusMode.roundCompact(round, totalRounds)
    : focusMode.breakRound(round, totalRounds);
}

function getToggleLabel({ status, currentRound, isOpenTimer }: VererazuFocusSessionSummary) {
  const { home } = appStrings.vererazu;
  if (status === "awaitingNextRound") {
    // Asked before the running check, since a waiting session would otherwise be offered "resume".
    return isOpenTimer ? home.returnToFocus : home.focusMode.startNextRound(currentRound);
  }
  return status === "running" ? home.controls.pause : home.controls.resume;
}
