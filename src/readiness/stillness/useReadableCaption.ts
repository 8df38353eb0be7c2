import { useEffect, useState } from "react";
import { type DisconnectClip, disconnectClips } from "./disconnectClips";

/** Unspoken lines come due faster than they can be read: each stays for its length, then the latest follows. */
export function useReadableCaption(latest: DisconnectClip | null, isRunning: boolean): DisconnectClip | null {
  const [shown, setShown] = useState<DisconnectClip | null>(null);
  const [read, setRead] = useState<DisconnectClip | null>(null);
  const wanted = isRunning && latest !== "hold" ? latest : null;
  if (shown !== wanted && (shown === null || shown === read || !isRunning)) {
    setShown(wanted);
    setRead(null);
  }
  useEffect(() => {
    if (!shown) return;
    const timer = setTimeout(setRead, disconnectClips[shown].duration * 1000, shown);
    return () => clearTimeout(timer);
  }, [shown]);
  return shown;
}
