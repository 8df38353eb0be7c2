/*
 * Builds the list of Android channels on which the timer's notifications appear. Each kind of
 * phase end gets two channels with the same sound, vibration and light, one plain and one with
 * alarm usage. The status, the gentle reminder and the silent break end have soundless channels
 * built on one shared base. createTimerNotificationAccess registers the whole list, and a
 * notification then names its channel by one of the exported ids.
 */
import { appStrings } from "@/core/texts/appStrings";
import type { NotificationChannel } from "@/platform/notifications";

export const ALERT_COLOR = "#326B57";

const { channels: texts } = appStrings.vererazu.notifications;

/** The four sounds that tell the ends of a phase apart; the build copies them to where Android looks. */
export const COMPLETION_SOUNDS = {
  cycle: "cycle_complete_pentatonic_reward.wav",
  round: "focus_complete_falling_signature.wav",
  shortBreak: "short_break_end_woodglass_lift.wav",
  longBreak: "long_break_end_open_return.wav",
} as const;

export const STATUS_CHANNEL_ID = "focus-timer-status-v2";
export const GENTLE_CHANNEL_ID = "focus-timer-gentle-v2";
export const SILENT_BREAK_END_CHANNEL_ID = "focus-timer-long-break-end-quiet-v1";
export const COMPLETION_CHANNEL_IDS = {
  cycle: "focus-timer-complete-v6",
  round: "focus-timer-round-complete-v3",
  shortBreak: "focus-timer-short-break-end-v1",
  longBreak: "focus-timer-long-break-end-v1",
} as const;

/** They ring on a silent phone too, at the volume of alarms. */
export const ALARM_CHANNEL_IDS = {
  cycle: "focus-timer-complete-alarm-v1",
  round: "focus-timer-round-complete-alarm-v1",
  shortBreak: "focus-timer-short-break-end-alarm-v1",
  longBreak: "focus-timer-long-break-end-alarm-v1",
} as const;

/**
 * Spread first, so that each channel adds its own id, importance and vibration, and the status
 * channel can replace the name and description.
 */
const quiet = {
  name: texts.quietName,
  description: texts.quietDescription,
  sound: null,
  light: null,
  lockScreen: "public",
  badge: false,
} as const;

/**
 * The key picks the sound and both ids, so the three tables must keep the same keys. A vibration
 * alternates pause and buzz in milliseconds: [0, 80, 80, 300] starts at once, buzzes 80, rests 80
 * and buzzes 300.
 */
function completionChannels(
  end: keyof typeof COMPLETION_CHANNEL_IDS,
  vibration: readonly number[],
): NotificationChannel[] {
  const common = {
    importance: "high",
    sound: COMPLETION_SOUNDS[end],
    vibration,
    light: ALERT_COLOR,
    lockScreen: "public",
    badge: false,
  } as const;
  // Both share the sound and vibration, so a change of either needs two new ids.
  return [
    {
      ...common,
      id: COMPLETION_CHANNEL_IDS[end],
      name: texts.completionName,
      description: texts.completionDescription,
    },
    {
      ...common,
      id: ALARM_CHANNEL_IDS[end],
      name: texts.alarmName,
      description: texts.alarmDescription,
      audioUsage: "alarm",
    },
  ];
}

/** Android keeps a channel as it was first created: a changed sound or vibration needs a new id. */
export const TIMER_CHANNELS: readonly NotificationChannel[] = [
  {
    ...quiet,
    id: STATUS_CHANNEL_ID,
    name: texts.activeName,
    description: texts.activeDescription,
    importance: "low",
    vibration: null,
  },
  ...completionChannels("cycle", [0, 220, 140, 220]),
  ...completionChannels("round", [0, 80, 80, 300]),
  ...completionChannels("shortBreak", [0, 100, 250, 100]),
  ...completionChannels("longBreak", [0, 100, 250, 100]),
  { ...quiet, id: SILENT_BREAK_END_CHANNEL_ID, importance: "default", vibration: [0, 100, 250, 100] },
  { ...quiet, id: GENTLE_CHANNEL_ID, importance: "low", vibration: null },
];
