import { useEffect, useState } from "react";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { LargeNumbers } from "@/statistics/kit/LargeNumbers";

const COUNT_UP_MS = 900;

/** Counts up once, from what was seen last time. A component of its own, so that each frame redraws only the number. */
export function LifetimeCount({ from, total }: { from: number; total: number }) {
  const reduceMotion = useReduceMotion();
  const [target] = useState(total);
  /** Null when it is done. */
  const [counted, setCounted] = useState(from < target ? from : null);
  const isCounting = counted !== null && !reduceMotion;

  useEffect(() => {
    if (!isCounting) return;
    let start: number | undefined;
    let frame = requestAnimationFrame(function step(now) {
      if (start === undefined) start = now;
      const part = (now - start) / COUNT_UP_MS;
      if (part >= 1) return setCounted(null);
      setCounted(from + (target - from) * (1 - (1 - part) ** 3));
      frame = requestAnimationFrame(step);
    });
    return () => cancelAnimationFrame(frame);
  }, [from, isCounting, target]);

  return (
    <LargeNumbers size="hero" text={texts.displayDuration(isCounting ? Math.min(counted, total) : total)} />
  );
}
