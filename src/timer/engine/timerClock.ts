import { clamp } from "@/core/clamp";
import { timerModule } from "@/timer/alerts/timerModule";

/** Below this, a difference between the wall clock and the uptime is no jump. */
export const CLOCK_JUMP_TOLERANCE_MS = 2000;

export interface TimerClockReading {
  /** Milliseconds of a clock that nobody can set. */
  time: number;
  /** It goes on counting while the device sleeps. */
  continuous: boolean;
}

/** The device's uptime where the app's own module can tell it, else the clock of this process. */
export function readTimerClockSource(): TimerClockReading {
  try {
    const time = timerModule()?.getTimerUptimeMillis?.();
    if (time !== undefined && Number.isFinite(time) && time >= 0) return { time, continuous: true };
  } catch {
    // The other clock serves as well while the app is in front.
  }
  return { time: performance.now(), continuous: false };
}

export interface TimerClock {
  reset(wallNow: number, monoNow: number): void;
  /** By how much the device's time was changed since the last reading; 0 when it was not. */
  read(wallNow: number, monoNow: number): number;
}

export function createTimerClock(wallNow = Date.now(), monoNow = performance.now()): TimerClock {
  let baseWall = wallNow;
  let baseMono = monoNow;
  function reset(wall: number, mono: number) {
    baseWall = wall;
    baseMono = mono;
  }
  return {
    reset,
    read(wall, mono) {
      const passed = mono - baseMono;
      if (!(passed >= 0 && Number.isFinite(passed))) {
        reset(wall, mono);
        return 0;
      }
      const drift = wall - (baseWall + passed);
      if (Math.abs(drift) <= CLOCK_JUMP_TOLERANCE_MS) return 0;
      baseWall += drift;
      return drift;
    },
  };
}

/** The wait until the shown second changes, so that the countdown never drifts against its end. */
export function msUntilNextTimerSecond(
  now: number,
  { endsAt, startedAt }: { endsAt: number | null; startedAt: number | null },
): number {
  if (endsAt !== null) {
    const rest = (endsAt - now) % 1000;
    return toWait(rest > 0 ? rest : 1000);
  }
  if (startedAt !== null) {
    const rest = (now - startedAt) % 1000;
    return toWait(rest >= 0 ? 1000 - rest : -rest);
  }
  return 1000;
}

function toWait(delay: number): number {
  return clamp(delay, 1, 1000);
}
