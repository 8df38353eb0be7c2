import { publishTimerAlarmAudio, type TimerAlarmAudio } from "@/sound/session/timerAlarmAudio";

/** The timer may move on to its next phase this long before the end that was due. */
const END_TOLERANCE_MS = 500;
/** Nobody tells when an alarm falls silent: it is taken to sound this long. */
const SOUNDING_MS = 8000;

let watch: TimerAlarmAudio = { nextEndAt: null, soundingEndAt: null };
let nextCheck: ReturnType<typeof setTimeout> | undefined;

/** Tells the app's other sounds when the alarm at the end of the phase is due; null when none is set. */
export function setTimerAlarmAudioEnd(endAt: number | null): void {
  const now = Date.now();
  const { nextEndAt, soundingEndAt } = watch;
  if (endAt !== nextEndAt) {
    const hasSounded = nextEndAt !== null && now >= nextEndAt - END_TOLERANCE_MS;
    watch = {
      nextEndAt: endAt !== null && endAt > now ? endAt : null,
      soundingEndAt: hasSounded ? nextEndAt : soundingEndAt,
    };
  }
  check();
}

/** Timers stand still while the app is away, so a return looks again. */
export function recheckTimerAlarmAudio(): void {
  if (watch.soundingEndAt !== null) check();
}

function check(): void {
  clearTimeout(nextCheck);
  const now = Date.now();
  const { nextEndAt } = watch;
  if (nextEndAt !== null && now >= nextEndAt) watch = { nextEndAt: null, soundingEndAt: nextEndAt };
  if (watch.soundingEndAt !== null && now >= watch.soundingEndAt + SOUNDING_MS) {
    watch = { ...watch, soundingEndAt: null };
  }
  publishTimerAlarmAudio(watch);
  const next = watch.soundingEndAt === null ? watch.nextEndAt : watch.soundingEndAt + SOUNDING_MS;
  if (next !== null) nextCheck = setTimeout(check, next - now);
}
