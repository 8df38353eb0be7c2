import { useEffect, useState } from "react";

/** What nobody asked for lets the screen settle before it shows. */
const PAUSE_MS = 650;

/** True once it has been wanted for a moment without a break. */
export function useAfterPause(isWanted: boolean): boolean {
  const [hasWaited, setWaited] = useState(false);
  useEffect(() => {
    if (!isWanted) return;
    const timer = setTimeout(() => setWaited(true), PAUSE_MS);
    return () => {
      clearTimeout(timer);
      setWaited(false);
    };
  }, [isWanted]);
  return isWanted && hasWaited;
}
