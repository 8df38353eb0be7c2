import { appStrings } from "@/core/texts/appStrings";
import { formatTime } from "@/core/time/formatTime";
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
const ONGOING_TITLES = {
  focus: texts.focusOngoing,
  shortBreak: texts.shortBreakOngoing,
  longBreak: texts.longBreakOngoing,
};

interface ScheduledUpdate {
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
  const updates = predictUpdates(endsAt, context).map((update) => ({
    at: update.at,
    event: "update",
    options: describePhase(update.endsAt, update.context, update.at),
  }));
  return { ...describePhase(endsAt, context, now), scheduledUpdatesJson: JSON.stringify(updates) };
}

function predictUpdates(endsAt: number | null, context: TimerNotificationContext): ScheduledUpdate[] {
  if (context.isOpenTimer || context.status !== "running") return [];
  const updates: ScheduledUpdate[] = [];
  const most = context.totalRounds * 2 + 2;
  let current = context;
  let at = endsAt;
  while (at !== null && updates.length < most) {
    current = getFollowingContext(current, at);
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
  const isReady = status === "idle";
  return {
    ambientAudioLabel: texts.ambientAudioButton,
    channelDescription: texts.channels.activeDescription,
    channelName: texts.channels.activeName,
    endsAt,
    isOpenTimer,
    isPaused: status === "paused",
    isReady,
    openAppLabel: getOpenAppLabel(context),
    phaseDurationSeconds,
    phaseStartedAt: endsAt === null ? (phaseStartedAt ?? now) : endsAt - phaseDurationSeconds * 1000,
    roundLabel: getRoundLabel(context),
    subtitle: isReady ? texts.readyFocusBody : getLiveSubtitle(endsAt, context),
    timerValueSeconds,
    title: isReady ? texts.readyFocusTitle : LIVE_TITLES[phase],
    scheduledUpdatesJson: "[]",
  };

  function getOpenAppLabel() {}
}
