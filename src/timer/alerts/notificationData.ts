import { REMINDERS } from "@/core/notifications/reminders";
import { getExpectedPosition, type TimerPosition } from "./followingPhase";
import type {
  TimerNotificationContext,
  TimerNotificationData,
  TimerNotificationKind,
} from "./notificationTypes";

export const TIMER_NOTIFICATION_SCOPE = REMINDERS.timer.scope;

const MAX_INTENTION_LENGTH = 80;

/** What the lock screen may show of the intention; empty when the user keeps it off there. */
export function getVisibleIntention(context: TimerNotificationContext): string {
  if (!context.showIntentionOnLockScreen) return "";
  return [...context.intention.trim()].slice(0, MAX_INTENTION_LENGTH).join("");
}

/** For a notification that announces the end of the phase. */
export function createTimerData(
  kind: Exclude<TimerNotificationKind, "timer-status">,
  endsAt: number,
  context: TimerNotificationContext,
): TimerNotificationData {
  return createData(kind, endsAt, getExpectedPosition(context), context);
}

/** For the notification that shows the phase itself. */
export function createTimerStatusData(
  endsAt: number | null,
  context: TimerNotificationContext,
): TimerNotificationData {
  const { status, timerValueSeconds } = context;
  return { ...createData("timer-status", endsAt, context, context), status, timerValueSeconds };
}

function createData(
  kind: TimerNotificationKind,
  endsAt: number | null,
  expected: TimerPosition,
  { phase, round, status, timerValueSeconds, ambientAudioMuted }: TimerNotificationContext,
): TimerNotificationData {
  const sound = ambientAudioMuted ? "muted" : "audible";
  return {
    ...(endsAt === null ? {} : { endsAt }),
    expectedPhase: expected.phase,
    expectedRound: expected.round,
    kind,
    phase,
    phaseToken: [phase, round, endsAt ?? timerValueSeconds, status, sound].join(":"),
    round,
    scope: TIMER_NOTIFICATION_SCOPE,
    url: "/",
  };
}
