import { useEffect, useState } from "react";

const MINUTE_MS = 60_000;

/** The time, read anew at every full minute while it is enabled. */
export function useMinuteClock(enabled: boolean): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    if (!enabled) return;
    let timer: ReturnType<typeof setTimeout>;
    function read() {
      const time = Date.now();
      setNow(time);
      timer = setTimeout(read, MINUTE_MS - (time % MINUTE_MS));
    }
    read();
    return () => clearTimeout(timer);
  }, [enabled]);
  return now;
}
