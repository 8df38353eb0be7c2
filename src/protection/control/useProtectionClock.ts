import { useEffect, useState } from "react";
import { useAppActive } from "@/core/state/useAppActive";
import type { ProtectionState } from "@/protection/store/protectionState";

const TICK_MS = 30_000;

/** The time by which schedules and an allowance are judged. It ticks while there is a schedule. */
export function useProtectionClock({ effectiveConfiguration, nativeStatus }: ProtectionState): number {
  const [now, setNow] = useState(Date.now);
  const isInFront = useAppActive();
  const { schedules } = effectiveConfiguration;
  useEffect(() => {
    if (!isInFront) return;
    const tick = () => setNow(Date.now());
    // Also with each new status, one of which follows the end of an allowance.
    tick();
    if (schedules.length === 0) return;
    const timer = setInterval(tick, TICK_MS);
    return () => clearInterval(timer);
  }, [isInFront, nativeStatus, schedules]);
  return now;
}
