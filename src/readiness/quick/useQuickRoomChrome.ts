import { useEffect, useState } from "react";
import { useScreenReader } from "@/core/kit/useScreenReader";

export const QUICK_CHROME_START_MS = 3000;
export const QUICK_CHROME_REVEAL_MS = 4000;

/** The controls leave the picture alone while the minute runs; a screen reader keeps them. */
export function useQuickRoomChrome(running: boolean) {
  const mayHide = !useScreenReader() && running;
  /** Null while they are hidden. */
  const [staysMs, setStaysMs] = useState<number | null>(QUICK_CHROME_START_MS);
  if (!mayHide && staysMs !== QUICK_CHROME_START_MS) setStaysMs(QUICK_CHROME_START_MS);
  useEffect(() => {
    if (!mayHide || staysMs === null) return;
    const timer = setTimeout(() => setStaysMs(null), staysMs);
    return () => clearTimeout(timer);
  }, [mayHide, staysMs]);
  return {
    shown: staysMs !== null,
    toggle: () => setStaysMs(staysMs === null ? QUICK_CHROME_REVEAL_MS : null),
  };
}
