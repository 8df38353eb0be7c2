/*
 * Provides a volume factor between 0 and 1 that a timer moves in small steps, telling its user of
 * each one.
 */
import { clamp } from "@/core/clamp";
export const AMBIENT_DUCKED_LEVEL = 0.3;
const DOWN_MS = 600;
const UP_MS = 1500;
const TICK_MS = 50;

/** Lowers the mix while somebody speaks, and raises it afterwards, each time from where it stands. */
export function createDuckFade(onChange: () => void) {
  let factor = 1;
  let timer: ReturnType<typeof setInterval> | undefined;

  function set(next: number) {
    factor = next;
    onChange();
  }

  return {
    getFactor: () => factor,
    setDucked(isDucked: boolean, immediate = false, level = AMBIENT_DUCKED_LEVEL) {
      clearInterval(timer);
      // A level that is no finite number falls back to the usual one.
      const ducked = Number.isFinite(level) ? clamp(level, 0, 1) : AMBIENT_DUCKED_LEVEL;
      const target = isDucked ? ducked : 1;
      if (immediate) return set(target);

      // A reversal starts here without a jump: turned round at 0.65, the factor rises from 0.65 to
      // 1.
      const from = factor;
      const startedAt = Date.now();
      const duration = isDucked ? DOWN_MS : UP_MS;
      timer = setInterval(() => {
        const progress = Math.min(1, (Date.now() - startedAt) / duration);
        if (progress === 1) clearInterval(timer);
        set(from + (target - from) * progress);
      }, TICK_MS);
    },
    dispose: () => clearInterval(timer),
  };
}
