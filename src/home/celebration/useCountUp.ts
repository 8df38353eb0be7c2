/*
 * Waits out the delay with a timer, then sets a rounded value on each animation frame until the
 * share of time reaches 1 and the value equals the target.
 */
import { useEffect, useState } from "react";

interface Options {
  delayMs?: number;
  durationMs?: number;
  enabled?: boolean;
}

/** Counts from zero to the target, fast at first. */
export function useCountUp(
  target: number,
  { delayMs = 0, durationMs = 700, enabled = true }: Options = {},
): number {
  const counts = enabled && target > 0;
  const [value, setValue] = useState(enabled ? 0 : target);
  useEffect(() => {
    if (!counts) return;
    let frame = 0;
    let startedAt: number | null = null;
    const draw = (now: number) => {
      startedAt ??= now;
      const share = Math.min(1, (now - startedAt) / durationMs);
      // Halfway to a target of 25, 1 - 0.5 ** 3 = 0.875 already gives 22.
      setValue(Math.round(target * (1 - (1 - share) ** 3)));
      if (share < 1) frame = requestAnimationFrame(draw);
    };
    const timer = setTimeout(() => {
      frame = requestAnimationFrame(draw);
    }, delayMs);
    return () => {
      clearTimeout(timer);
      cancelAnimationFrame(frame);
    };
  }, [target, delayMs, durationMs, counts]);
  // Without a count the target is returned past the state, which may hold an older value.
  return counts ? value : target;
}
