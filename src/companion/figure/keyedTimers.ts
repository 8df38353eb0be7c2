export interface Clock {
  now(): number;
  /** Answers the function that cancels it. */
  after(ms: number, action: () => void): () => void;
}

export const systemClock: Clock = {
  now: () => Date.now(),
  after(ms, action) {
    const timer = setTimeout(action, ms);
    return () => clearTimeout(timer);
  },
};

/** Timers that each last as long as their reason does. */
export function createKeyedTimers(clock: Clock, afterEach: () => void) {
  const running = new Map<string, { reason: string | number; cancel(): void }>();
  return {
    /** The same reason leaves the timer running, another starts it anew, and null ends it. */
    keep(name: string, reason: string | number | null, ms: () => number, action: () => void) {
      const current = running.get(name);
      if ((current?.reason ?? null) === reason) return;
      current?.cancel();
      running.delete(name);
      if (reason === null) return;
      const cancel = clock.after(ms(), () => {
        running.delete(name);
        action();
        afterEach();
      });
      running.set(name, { reason, cancel });
    },
    clear() {
      for (const { cancel } of running.values()) cancel();
      running.clear();
    },
  };
}
