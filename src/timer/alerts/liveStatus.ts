/*
 * Describes the timer for display outside the app, either as a live update or as the plain
 * notification that stands in for it. For the live update, predictUpdates follows the phases ahead
 * by way of getFollowingContext, and describePhase turns the present and each later phase into the
 * same kind of options; the later ones travel along as JSON. The functions only build values, and
 * showing them is left to the caller. A null endsAt means that no end is known, as with a paused,
 * idle or open timer.
 */
import { appStrings } from "@/core/texts/appStrings";
import { formatClock, formatTime } from "@/core/time/formatTime";
import type { NotificationContent } from "@/platform/notifications";
import { getFollowingContext } from "./followingPhase";
import { getTimerStatusCategory } from "./notificationActions";
import { ALERT_COLOR } from "./notificationChannels";
import { createTimerStatusData, getVisibleIntention } from "./notificationData";
import type { TimerNotificationContext } from "./notificationTypes";
import type { AndroidTimerLiveUpdateOptions } from "./timerModule";

/** How a timer that is under way shows outside the app. */

const texts = appStrings.vererazu.notifications;

const LIVE_TITLES = {
  focus: texts.liveFocusTitle,
  shortBreak: texts.liveShortBreakTitle,
  longBreak: texts.liveLongBreakTitle,
};
/**
 * Used for a running phase in the status notification; a paused one takes its title from
 * LIVE_TITLES.
 */
const ONGOING_TITLES = {
  focus: texts.focusOngoing,
  shortBreak: texts.shortBreakOngoing,
  longBreak: texts.longBreakOngoing,
};

/** The second is for a phase without an end. */
export const PHASE_STATUS_ID = "focus-timer-complete";
export const OPEN_STATUS_ID = "focus-timer-status";

interface ScheduledUpdate {
  /**
   * The moment this state takes over, which is the end of the phase before it; endsAt is the end
   * of the state itself.
   */
  at: number;
  endsAt: number | null;
  context: TimerNotificationContext;
}

/** What the live update shows now, and how it goes on while the app sleeps. */
export function createLiveUpdateOptions(
  endsAt: number | null,
  context: TimerNotificationContext,
  now = Date.now(),
): AndroidTimerLiveUpdateOptions {
  // Each update is described as of its own moment, so that a phase without an end counts its start
  // from then and not from now.
  const updates = predictUpdates(endsAt, context).map((update) => ({
    at: update.at,
    event: "update",
    options: describePhase(update.endsAt, update.context, update.at),
  }));
  return { ...describePhase(endsAt, context, now), scheduledUpdatesJson: JSON.stringify(updates) };
}

function predictUpdates(endsAt: number | null, context: TimerNotificationContext): ScheduledUpdate[] {
  // Only a running phase with an end gives a moment from which later ones can be reckoned.
  if (context.isOpenTimer || context.status !== "running") return [];
  const updates: ScheduledUpdate[] = [];
  // Bounds the walk: four rounds allow 10 updates, while a full cycle from its first focus needs
  // 8, the idle state included.
  const most = context.totalRounds * 2 + 2;
  let current = context;
  let at = endsAt;
  while (at !== null && updates.length < most) {
    current = getFollowingContext(current, at);
    // An idle or open state is still added as the last update, but its null end stops the loop.
    const runsOut = current.status === "running" && !current.isOpenTimer;
    const nextEnd: number | null = runsOut ? at + current.phaseDurationSeconds * 1000 : null;
    updates.push({ at, endsAt: nextEnd, context: current });
    at = nextEnd;
  }
  return updates;
}

function describePhase(
  endsAt: number | null,
  context: TimerNotificationContext,
  now: number,
): AndroidTimerLiveUpdateOptions {
  const { phase, status, round, isOpenTimer, phaseDurationSeconds, phaseStartedAt, timerValueSeconds } =
    context;
  const isPaused = status === "paused";
  const isReady = status === "idle";
  const intention = getVisibleIntention(context);
  // An idle timer at round 1 stands at the start of a cycle; at a later round it waits within one.
  const readyLabel = round === 1 ? texts.startNewCycleButton : texts.startFocusInAppButton;
  // With a known end the start is counted back from it: an end at 14:05 and 1500 seconds give
  // 13:40. Otherwise the stored start is used, or now if there is none. The intention is left out
  // while idle, where the subtitle says that the focus is ready.
  return {
    ambientAudioLabel: texts.ambientAudioButton,
    channelDescription: texts.channels.activeDescription,
    channelName: texts.channels.activeName,
    endsAt,
    isOpenTimer,
    isPaused,
    isReady,
    openAppLabel: isReady ? readyLabel : isPaused ? texts.continueInAppButton : texts.openAppButton,
    phaseDurationSeconds,
    phaseStartedAt: endsAt === null ? (phaseStartedAt ?? now) : endsAt - phaseDurationSeconds * 1000,
    roundLabel: getRoundLabel(context),
    subtitle: !isReady && intention ? texts.liveIntention(intention) : describeTime(endsAt, context),
    timerValueSeconds,
    title: isReady ? texts.readyFocusTitle : LIVE_TITLES[phase],
    scheduledUpdatesJson: "[]",
  };
}

/** Stands in for the live update: a quiet notification that stays until the app takes it away. */
export function createStatusNotification(
  endsAt: number | null,
  context: TimerNotificationContext,
): { id: string; content: NotificationContent } {
  const { phase, status } = context;
  const title = { idle: texts.readyFocusTitle, paused: LIVE_TITLES[phase], running: ONGOING_TITLES[phase] };
  // A running or paused timer without an end gets the second id, which cancelCompletions does not
  // touch. Idle keeps the phase's id although it has no end either.
  return {
    id: endsAt !== null || status === "idle" ? PHASE_STATUS_ID : OPEN_STATUS_ID,
    content: {
      title: title[status],
      subtitle: getVisibleIntention(context) || getRoundLabel(context),
      body: describeTime(endsAt, context),
      category: getTimerStatusCategory(context),
      data: { ...createTimerStatusData(endsAt, context) },
      color: ALERT_COLOR,
      interruption: "passive",
      priority: "low",
      sound: null,
      sticky: true,
    },
  };
}

function getRoundLabel({ isOpenTimer, openBreak, round, totalRounds }: TimerNotificationContext): string {
  // A break that leads into an open focus has no round to name, so it bears the same label as the
  // open focus.
  return isOpenTimer || openBreak ? texts.liveOpenFocus : texts.liveRound(round, totalRounds);
}

function describeTime(
  endsAt: number | null,
  { status, timerValueSeconds }: TimerNotificationContext,
): string {
  // The status is asked before the end, because idle and paused timers can have a null end too and
  // would otherwise read as an open timer that is running.
  if (status === "idle") return texts.readyFocusBody;
  if (status === "paused") return texts.pausedTimer(formatTime(timerValueSeconds));
  return endsAt === null ? texts.quietTimerOngoing : texts.endsAt(formatClock(endsAt));
}
