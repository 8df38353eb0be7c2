import type { TimerPhase } from "@/timer/engine/timerState";
import type { TimerNotificationContext } from "./notificationTypes";

export interface TimerPosition {
  phase: TimerPhase;
  round: number;
}

const isLastRound = ({ round, totalRounds }: TimerNotificationContext) => round >= totalRounds;

/** The phase's end is the end of the cycle: its last round without a long break, or the long break. */
export function endsCycle(context: TimerNotificationContext): boolean {
  if (context.phase === "focus") return isLastRound(context) && context.longBreakDurationSeconds === 0;
  return context.phase === "longBreak";
}

/** Where the timer stands once the given phase is over. */
export function getExpectedPosition(context: TimerNotificationContext): TimerPosition {
  const { phase, round, totalRounds } = context;
  if (endsCycle(context)) return { phase: "focus", round: 1 };
  if (phase === "shortBreak") return { phase: "focus", round: Math.min(round + 1, totalRounds) };
  return { phase: isLastRound(context) ? "longBreak" : "shortBreak", round };
}

/** What follows by itself when the given phase ends at that moment; idle when it waits for the user. */
export function getFollowingContext(
  context: TimerNotificationContext,
  endedAt: number,
): TimerNotificationContext {
  const position = getExpectedPosition(context);
  const isFocus = position.phase === "focus";
  const isOpenTimer = isFocus && context.openBreak;
  const isWaiting = isFocus && (endsCycle(context) || !context.autoStartNextFocusRound);
  const durationSeconds = {
    focus: Math.round(context.focusMinutes * 60),
    shortBreak: context.shortBreakDurationSeconds,
    longBreak: context.longBreakDurationSeconds,
  }[position.phase];
  return {
    ...context,
    ...position,
    status: isWaiting ? "idle" : "running",
    phaseDurationSeconds: durationSeconds,
    phaseStartedAt: endedAt,
    timerValueSeconds: isOpenTimer ? 0 : durationSeconds,
    silentCompletion: position.phase === "longBreak" && context.longBreakSilent,
    isOpenTimer,
    openBreak: false,
  };
}
