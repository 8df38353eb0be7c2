/** The time as the rooms' stores see it, so that a test can move it. */
export interface Clock {
  now(): number;
  /** Never jumps with the time of day. */
  monotonic(): number;
  /** Answers with the way to cancel. */
  after(ms: number, work: () => void): () => void;
}

export const deviceClock: Clock = {
  now: () => Date.now(),
  monotonic: () => performance.now(),
  after(ms, work) {
    const timer = setTimeout(work, ms);
    return () => clearTimeout(timer);
  },
};

export function repeatEvery(clock: Clock, ms: number, work: () => void): () => void {
  let cancel = clock.after(ms, function tick() {
    cancel = clock.after(ms, tick);
    work();
  });
  return () => cancel();
}
