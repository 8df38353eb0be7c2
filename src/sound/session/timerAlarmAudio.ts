import { createListeners } from "@/core/state/listeners";

/** When the timer's alarm is due or sounds, so that every other sound gives way to it. */
export interface TimerAlarmAudio {
  /** In milliseconds; null while no alarm is ahead. */
  nextEndAt: number | null;
  /** The end that the alarm sounding now announces. */
  soundingEndAt: number | null;
}

export const TIMER_ALARM_LEAD_MS = 2000;
/** An alarm that nobody reports as sounding is over after this. */
export const TIMER_ALARM_UNNOTICED_MS = 10_000;

let alarm: TimerAlarmAudio = { nextEndAt: null, soundingEndAt: null };
const listeners = createListeners();

export const getTimerAlarmAudio = () => alarm;
export const subscribeTimerAlarmAudio = listeners.add;

export function isTimerAlarmHoldingAudio(now = Date.now()): boolean {
  const { nextEndAt, soundingEndAt } = alarm;
  if (soundingEndAt !== null) return true;
  return (
    nextEndAt !== null &&
    now >= nextEndAt - TIMER_ALARM_LEAD_MS &&
    now <= nextEndAt + TIMER_ALARM_UNNOTICED_MS
  );
}

export function publishTimerAlarmAudio({ nextEndAt, soundingEndAt }: TimerAlarmAudio): void {
  if (nextEndAt === alarm.nextEndAt && soundingEndAt === alarm.soundingEndAt) return;
  alarm = { nextEndAt, soundingEndAt };
  listeners.notify();
}
