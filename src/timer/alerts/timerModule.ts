import { nativeModule } from "@/platform/nativeModule";

/** One completion that an alarm announces. */
export interface CompletionAlarm {
  title: string;
  body: string;
  /** In milliseconds. */
  fireAt: number;
  /** One of the app's completion sounds; empty for none. */
  soundName: string;
  channelName: string;
  channelDescription: string;
  stopLabel: string;
}

export interface AlarmScheduleAnswer {
  /** "armed" when every alarm is set. */
  status: string;
  scheduledCount: number;
  alarmVolumeZero: boolean;
}

/** What the live update shows from one moment on. */
export interface AndroidTimerLiveUpdateOptions {
  title: string;
  subtitle: string;
  roundLabel: string;
  channelName: string;
  channelDescription: string;
  ambientAudioLabel: string;
  openAppLabel: string;
  isOpenTimer: boolean;
  isPaused: boolean;
  isReady: boolean;
  /** In milliseconds; null while no end is known. */
  endsAt: number | null;
  phaseStartedAt: number;
  phaseDurationSeconds: number;
  /** Seconds focused in an open focus, seconds left in every other phase. */
  timerValueSeconds: number;
  /** A list of { at, event: "update", options }: how it goes on by itself. */
  scheduledUpdatesJson: string;
}

/**
 * What the timer needs of Android beyond notifications. A build may lack the module or any of its
 * operations; every end of a phase is then announced by local notifications. A module has to keep to this:
 *
 * - Alarms are exact and survive the end of the process, a restart of the device and an update of the app.
 * - An alarm sounds also on a silent phone, shows its text on a channel of its own and can be stopped there.
 * - Alarms stay silent while the app is in front, where it plays a cue of its own.
 * - Every operation may be called at any time, also when there is nothing to stop or cancel.
 */
export interface TimerModule {
  /** Milliseconds of uptime, which go on counting while the device sleeps. */
  getTimerUptimeMillis?(): number;

  /** Shows the live update or changes the one shown; it then follows the scheduled updates by itself. */
  startOrUpdateAsync?(options: AndroidTimerLiveUpdateOptions): Promise<{ posted: boolean }>;
  stopAsync?(): Promise<void>;

  isExactAlarmAccessGrantedAsync?(): Promise<boolean>;
  /** Answers once the system's page is open, without waiting for the user's return. */
  openExactAlarmAccessSettingsAsync?(): Promise<boolean>;

  /** Takes the place of every alarm set before; an empty list leaves none. */
  replaceAndroidCompletionAlarmScheduleAsync?(
    alarms: readonly CompletionAlarm[],
  ): Promise<AlarmScheduleAnswer>;
  cancelAndroidCompletionAlarmScheduleAsync?(): Promise<void>;
  /** Whether an alarm would be heard as the device's volume stands. */
  getAndroidAlarmAudioStatusAsync?(): Promise<{ audible: boolean }>;
  stopAndroidCompletionAlarmPlaybackAsync?(): Promise<void>;
}

export const TIMER_MODULE_NAME = "VererazuLiveUpdate";

export function timerModule(): TimerModule | null {
  return nativeModule<TimerModule>(TIMER_MODULE_NAME);
}
