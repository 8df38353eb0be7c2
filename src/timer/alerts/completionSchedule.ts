/*
 * Keeps the device's pending alarms and notifications in step with the phase ends that lie ahead.
 * A replace clears what was planned, predicts the ends, tries to hand the sounding ones to system
 * alarms, and schedules notifications for the silent ones and for whatever the alarms did not
 * take. Two flags in the closure, whether alarms are allowed and whether they are armed, decide
 * between the two ways and can change while a step awaits. Callers therefore have to run replace
 * and the cancelling steps one after another.
 */
import { appStrings } from "@/core/texts/appStrings";
import { type NotificationContent, notifications } from "@/platform/notifications";
import {
  getCompletionCopy,
  getCompletionSound,
  MAX_PREDICTED_COMPLETIONS,
  type PredictedCompletion,
  predictCompletions,
} from "./completionNotices";
import {
  cancelAndroidTimerSystemAlarmScheduleAsync,
  replaceAndroidTimerSystemAlarmScheduleAsync,
} from "./exactAlarms";
import { getExpectedPosition } from "./followingPhase";
import { OPEN_STATUS_ID, PHASE_STATUS_ID } from "./liveStatus";
import { ALERT_COLOR, GENTLE_CHANNEL_ID } from "./notificationChannels";
import { createTimerData, TIMER_NOTIFICATION_SCOPE } from "./notificationData";
import type { TimerNotificationContext } from "./notificationTypes";
import type { CompletionAlarm } from "./timerModule";

const BREAK_REMINDER_ID = "focus-timer-break-reminder";
const CALM_SUGGESTION_ID = "focus-timer-calm-suggestion";
/**
 * One fixed id for each place in the chain, so a cancel reaches every possible completion without
 * remembering how many were scheduled, even after the app was restarted.
 */
const COMPLETION_IDS = Array.from(
  { length: MAX_PREDICTED_COMPLETIONS },
  (_, index) => `focus-timer-phase-complete-v2-${index}`,
);
const PHASE_IDS = [
  PHASE_STATUS_ID,
  // Left by earlier versions.
  "focus-timer-successor-complete",
  "focus-timer-following-focus-complete",
  ...COMPLETION_IDS,
];
/**
 * Adds what cancelCompletions leaves alone: the break reminder, the status of a phase without an
 * end, and the calm suggestion.
 */
const ALL_IDS = [...PHASE_IDS, BREAK_REMINDER_ID, OPEN_STATUS_ID, CALM_SUGGESTION_ID];

const BREAK_REMINDER_DELAY_MS = 10 * 60_000;

const texts = appStrings.vererazu.notifications;

/** What is pending on the device for the ends of the phases ahead. Its steps must not overlap. */
export function createCompletionSchedule() {
  let areAlarmsAllowed = true;
  /** The alarms carry every end that sounds. */
  let areAlarmsArmed = false;

  async function cancel(ids: readonly string[]): Promise<void> {
    // Settled and not all, so that one failed cancel neither stops the others nor keeps replace
    // from scheduling anew.
    await Promise.allSettled([cancelAlarms(), ...ids.map((id) => notifications.cancel(id))]);
  }

  function cancelAlarms(): Promise<void> {
    // The flag falls before the native call is awaited, so a replace that is still looping sees at
    // once that notifications have to carry the remaining ends.
    areAlarmsArmed = false;
    return cancelAndroidTimerSystemAlarmScheduleAsync();
  }

  async function armAlarms(completions: readonly PredictedCompletion[]): Promise<void> {
    if (!areAlarmsAllowed || completions.length === 0) return;
    const { status, scheduledCount } = await replaceAndroidTimerSystemAlarmScheduleAsync(
      completions.map(toAlarm),
    );
    // The permission is read again because it may have been withdrawn during the await. A partial
    // success counts as none: if 7 of 8 alarms were set, all are cancelled and notifications
    // announce the 8 ends.
    areAlarmsArmed = areAlarmsAllowed && status === "armed" && scheduledCount === completions.length;
    // Notifications take over, so no end may be left to an alarm as well.
    if (!areAlarmsArmed) await cancelAlarms();
  }

  function getInterruption({ silentCompletion }: TimerNotificationContext) {
    if (silentCompletion) return "passive";
    return areAlarmsAllowed ? "timeSensitive" : "active";
  }

  async function scheduleCompletion({ at, context }: PredictedCompletion, index: number): Promise<void> {
    const { sound, channelId } = getCompletionSound(context, areAlarmsAllowed);
    // Index 0 is the end of the phase that runs now; the later ones are forecasts and carry a kind
    // of their own.
    const kind = index === 0 ? "timer-complete" : "timer-scheduled-complete";
    const content = {
      ...getCompletionCopy(context),
      data: { ...createTimerData(kind, at, context) },
      interruption: getInterruption(context),
      sound,
    } as const;
    await scheduleAt(COMPLETION_IDS[index]!, at, content, channelId);
  }

  return {
    mayUseAlarms: () => areAlarmsAllowed,
    // Withdrawing the permission takes the alarms away but schedules no notifications in their
    // place, and granting it arms nothing. The next replace applies the new setting.
    setAlarmsAllowed(allowed: boolean): void {
      areAlarmsAllowed = allowed;
      if (!allowed) void cancelAlarms();
    },

    /** Announces the end of the running phase and every end that follows without the user. */
    async replace(endsAt: number, context: TimerNotificationContext): Promise<void> {
      // The old plan goes first, since a shorter chain would overwrite only its own ids and leave
      // later ends of the old one pending.
      await cancel([...PHASE_IDS, BREAK_REMINDER_ID]);
      const completions = predictCompletions(endsAt, context);
      // Silent ends never become alarms; the loop below schedules them as notifications even while
      // the alarms are armed.
      await armAlarms(completions.filter((completion) => !completion.context.silentCompletion));
      for (const [index, completion] of completions.entries()) {
        // Looked at anew each time: the alarms may be given up meanwhile.
        if (areAlarmsArmed && !completion.context.silentCompletion) continue;
        await scheduleCompletion(completion, index);
      }
      // The last predicted end is the one after which the timer may wait for the user, and only
      // there does a reminder make sense.
      await scheduleBreakReminder(completions.at(-1)!);
    },

    /** An open focus has no end to announce. */
    async suggestBreak(at: number, breakMinutes: number): Promise<void> {
      // A failed cancel is ignored, because the schedule below uses the same id anyway.
      await notifications.cancel(CALM_SUGGESTION_ID).catch(() => undefined);
      const content = {
        title: texts.quietMoment,
        body: texts.longFocusSuggestion(breakMinutes),
        data: { kind: "calm-break-suggestion", scope: TIMER_NOTIFICATION_SCOPE, url: "/" },
        interruption: "passive",
        sound: null,
      } as const;
      await scheduleAt(CALM_SUGGESTION_ID, at, content, GENTLE_CHANNEL_ID);
    },

    cancelBreakReminder: () => notifications.cancel(BREAK_REMINDER_ID),
    /** The reminder of a break that is over waits for the user's return. */
    cancelCompletions: () => cancel(PHASE_IDS),
    cancelAll: () => cancel(ALL_IDS),
  };
}

function toAlarm({ at, context }: PredictedCompletion): CompletionAlarm {
  const { title, body } = getCompletionCopy(context);
  return {
    body,
    channelDescription: texts.channels.alarmDescription,
    channelName: texts.channels.alarmName,
    fireAt: at,
    soundName: getCompletionSound(context, true).sound ?? "",
    stopLabel: texts.stopAlarmButton,
    title,
  };
}

async function scheduleBreakReminder({ at, context }: PredictedCompletion): Promise<void> {
  const { phase, autoStartNextFocusRound, gentleBreakReminderEnabled, openBreak, totalRounds } = context;
  // Without a short break that ends in waiting there is nothing to remind of: after an automatic
  // start the focus is already running.
  if (phase !== "shortBreak" || autoStartNextFocusRound || !gentleBreakReminderEnabled) return;
  const content = {
    title: openBreak ? texts.openGentleTitle : texts.gentleRoundTitle,
    subtitle: openBreak
      ? texts.liveOpenFocus
      : texts.liveRound(getExpectedPosition(context).round, totalRounds),
    body: texts.gentleRoundBody,
    category: "focusTimerBreakComplete",
    data: { ...createTimerData("timer-gentle-reminder", at, context) },
    interruption: "passive",
    sound: null,
  } as const;
  // A break that ends at 14:05 brings the reminder at 14:15.
  await scheduleAt(BREAK_REMINDER_ID, at + BREAK_REMINDER_DELAY_MS, content, GENTLE_CHANNEL_ID);
}

async function scheduleAt(
  id: string,
  at: number,
  content: NotificationContent,
  channelId: string,
): Promise<void> {
  const wait = at - Date.now();
  // A moment that has already passed is dropped silently and not announced late.
  if (wait <= 0) return;
  const coloured = { ...content, color: ALERT_COLOR };
  try {
    await notifications.schedule(id, coloured, { kind: "date", at, channelId });
  } catch {
    // Some devices refuse a date but accept a delay.
    const seconds = Math.max(1, Math.ceil((at - Date.now()) / 1000));
    // The wait is measured again, as the refused attempt took time too. Rounding up turns 2400 ms
    // into 3 seconds, and the lower bound keeps the delay from reaching zero.
    await notifications.schedule(id, coloured, { kind: "interval", seconds, repeats: false, channelId });
  }
}
