type Timer = ReturnType<typeof setTimeout>;
type StartTimer = (work: (...values: unknown[]) => void, ms?: number, ...values: unknown[]) => Timer;

const realTimeout = setTimeout;
let plainTimers = {};
/** The script's timers that came due while they stood still; null while they run. */
let held: Map<Timer, () => void> | null = null;

/** The timers of native code, which go on while the script's stand still. Doubles use these. */
export const nativeTimers = { setTimeout, setInterval, clearTimeout };

/** One clock for dates, timers and frames, which stands still until it is moved. */
export function startClock(now: Date): void {
  jest.useFakeTimers({ now, doNotFake: ["nextTick", "queueMicrotask", "setImmediate", "clearImmediate"] });
  held = null;
  plainTimers = {
    setTimeout,
    setInterval,
    requestAnimationFrame,
    clearTimeout,
    clearInterval,
    cancelAnimationFrame,
  };
  Object.assign(nativeTimers, plainTimers);
  const timeout = holdable(nativeTimers.setTimeout);
  Object.assign(globalThis, {
    setTimeout: timeout,
    setInterval: holdable(nativeTimers.setInterval),
    requestAnimationFrame: (draw: (time: number) => void) => timeout(() => draw(performance.now()), 16),
    clearTimeout: clear,
    clearInterval: clear,
    cancelAnimationFrame: clear,
  });
}

export function stopClock(): void {
  // Jest takes away only timers that it knows as its own.
  Object.assign(globalThis, plainTimers);
  plainTimers = {};
  jest.useRealTimers();
}

function holdable(start: StartTimer): StartTimer {
  const holding: StartTimer = (work, ms, ...values) => {
    const run = () => work(...values);
    const timer = start(() => (held ? held.set(timer, run) : run()), ms);
    return timer;
  };
  // With the marks by which Jest knows its own timers.
  return Object.assign(holding, start);
}

function clear(timer: Timer) {
  held?.delete(timer);
  nativeTimers.clearTimeout(timer);
}

/** As Android does while the app is not in front. */
export function holdScriptTimers(): void {
  held ??= new Map();
}

/** Each timer that came due runs once. */
export function releaseScriptTimers(): void {
  for (const run of held?.values() ?? []) run();
  held = null;
}

/** Gives what really takes time, such as a server's answer, a moment. */
export function waitReally(ms: number): Promise<void> {
  return new Promise((resolve) => realTimeout(resolve, ms).unref());
}
