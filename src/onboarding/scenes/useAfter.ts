import { useEffect, useEffectEvent } from "react";

/** Runs `action` once `condition` has held for `ms` without a break. */
export function useAfter(condition: boolean, ms: number, action: () => void): void {
  const run = useEffectEvent(action);
  useEffect(() => {
    if (!condition) return;
    const timer = setTimeout(() => run(), ms);
    return () => clearTimeout(timer);
  }, [condition, ms]);
}
