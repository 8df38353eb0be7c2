import { useEffect, useState } from "react";

const SLOW_AFTER_MS = 4000;

/** Whether the same wait has lasted for a while; null while nothing is waited for. */
export function useIsSlow(wait: string | null): boolean {
  const [slowWait, setSlowWait] = useState<string | null>(null);
  useEffect(() => {
    if (wait === null) return;
    const timer = setTimeout(() => setSlowWait(wait), SLOW_AFTER_MS);
    return () => {
      clearTimeout(timer);
      setSlowWait(null);
    };
  }, [wait]);
  return wait !== null && slowWait === wait;
}
