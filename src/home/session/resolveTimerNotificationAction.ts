/*
 * Turns a pressed notification button into the effect it should have on the timer as it stands, or
 * null. A foreign scope is turned away first. Extending is then judged by the round that the
 * notification tells of, the other buttons by the phase and round they expect. The function
 * changes nothing itself and leaves the effect to its caller.
 */
import { asFinite } from "@/core/parse";
import type { NotificationResponse } from "@/platform/notifications";
import * as actions from "@/timer/alerts/notificationActions";
import { TIMER_NOTIFICATION_SCOPE } from "@/timer/alerts/notificationData";
import type { TimerState } from "@/timer/engine/timerState";

type TimerNotificationEffect = "toggle" | "mute" | "unmute" | "skipBreak" | "extend" | "startRound" | null;

type Position = Pick<TimerState, "phase" | "status" | "currentRound">;

/** What a button of a timer notification does now; nothing once the timer has gone on without it. */
export function resolveTimerNotificationAction(
  { actionId, notification }: NotificationResponse,
  { phase, status, currentRound }: Position,
): TimerNotificationEffect {
  const { data } = notification.content;
  if (data.scope !== TIMER_NOTIFICATION_SCOPE) return null;
  const isIdle = status === "idle";

  // The round to extend has ended when the notification about its end is pressed.
  if (actionId === actions.TIMER_EXTEND_FOCUS_ACTION_IDENTIFIER) {
    const isOwnRound = data.phase === "focus" && asRound(data.round) === currentRound;
    // During focus the round must be running, so a paused one is not extended. In a break, running
    // and paused both count.
    const canExtend = phase === "focus" ? status === "running" : !isIdle;
    return isOwnRound && canExtend ? "extend" : null;
  }
  // A button made for round 1 does nothing once round 2 is current.
  if (data.expectedPhase !== phase || asRound(data.expectedRound) !== currentRound) return null;

  // Idle in round 1 means that no round has gone before, so there is nothing to mute or go on
  // with.
  const isBetweenRounds = isIdle && phase === "focus" && currentRound > 1;
  switch (actionId) {
    case actions.TIMER_PAUSE_ACTION_IDENTIFIER:
      return isIdle ? null : "toggle";
    case actions.TIMER_MUTE_SOUND_ACTION_IDENTIFIER:
      return !isIdle || isBetweenRounds ? "mute" : null;
    case actions.TIMER_UNMUTE_SOUND_ACTION_IDENTIFIER:
      return !isIdle || isBetweenRounds ? "unmute" : null;
    case actions.TIMER_SKIP_BREAK_ACTION_IDENTIFIER:
      return phase !== "focus" && !isIdle ? "skipBreak" : null;
    case actions.TIMER_START_ROUND_ACTION_IDENTIFIER:
      return isBetweenRounds ? "startRound" : null;
    case actions.TIMER_START_BREAK_ACTION_IDENTIFIER:
      return isIdle ? "toggle" : null;
    default:
      return null;
  }
}

function asRound(value: unknown): number | null {
  // Blank text is not converted, because Number would turn it into round 0.
  return asFinite(typeof value === "string" && value.trim() ? Number(value) : value);
}
