import { useEffect, useState } from "react";
import { onAppActivityChange } from "@/platform/appState";
import { addDays, type LocalDayKey, startOfDay, toLocalDayKey } from "./days";

/** The clock may be set while the app is open, or the device taken to another time zone. */
const LONGEST_WAIT_MS = 60_000;

/**
 * The day it is; another one from midnight on, or when the app returns on a later day. With `lateMs` a day begins
 * and ends so much later.
 */
export function useToday(lateMs = 0): LocalDayKey {
  const [today, setToday] = useState(() => toLocalDayKey(Date.now() - lateMs));
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    function follow() {
      clearTimeout(timer);
      const now = Date.now() - lateMs;
      const day = toLocalDayKey(now);
      setToday(day);
      // It may come a moment early, and then waits for the rest.
      timer = setTimeout(follow, Math.min(startOfDay(addDays(day, 1)) - now, LONGEST_WAIT_MS));
    }
    follow();
    const stopListening = onAppActivityChange(follow);
    return () => {
      clearTimeout(timer);
      stopListening();
    };
  }, [lateMs]);
  return today;
}
