import { useEffect, useState } from "react";

export const PRESENCE_EXIT_MS = 480;

/** Whether to draw an element: it stays for a while after it was hidden, to play its way out. */
export function usePresence(visible: boolean, exitMs = PRESENCE_EXIT_MS): boolean {
  const [isMounted, setMounted] = useState(visible);
  if (visible && !isMounted) setMounted(true);
  useEffect(() => {
    if (visible) return;
    const timer = setTimeout(() => setMounted(false), exitMs);
    return () => clearTimeout(timer);
  }, [visible, exitMs]);
  return visible || isMounted;
}
