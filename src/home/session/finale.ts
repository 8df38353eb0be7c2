import { createSignal } from "@/core/state/signal";
import type { VererazuTimer } from "@/timer/engine/vererazuTimer";

/** The flower opens in 1.6 seconds, and is then to be seen for a moment. */
const FINALE_MS = 2200;

/**
 * The flower of a cycle's last round opens before the summary covers it: for so long home goes on
 * showing the round that has just ended. The timer itself is further on already.
 */
export function createFinale() {
  /** What home shows in the timer's place. */
  const timer = createSignal<VererazuTimer | null>(null);
  /** A flower after which no break came: the summary has covered it, and nobody has said yet what it is. */
  const untold = createSignal<string | null>(null);
  let isWatched = false;
  let wait: ReturnType<typeof setTimeout> | undefined;

  function end() {
    clearTimeout(wait);
    timer.set(null);
  }

  return {
    timer,
    untold,
    end,
    /** The pot is before the user's eyes until the returned function is called. */
    watch() {
      isWatched = true;
      return () => {
        isWatched = false;
        end();
      };
    },
    begin(ended: VererazuTimer) {
      if (!isWatched) return;
      clearTimeout(wait);
      const time = { ...ended, remainingSeconds: 0, elapsedSeconds: 0 };
      timer.set({ ...ended, time: { get: () => time, subscribe: () => () => undefined } });
      wait = setTimeout(end, FINALE_MS);
    },
  };
}

export type Finale = ReturnType<typeof createFinale>;
