import { useEffect, useState } from "react";
import { onAppActivityChange } from "@/platform/appState";
import { addDays, type LocalDayKey, startOfDay, toLocalDayKey } from "./days";

/** The day it is; another one from midnight on, or when the app returns on a later day. */
export function useToday(): LocalDayKey {
  const [today, setToday] = useState(() => toLocalDayKey(Date.now()));
  useEffect(() => {
    const look = () => setToday(toLocalDayKey(Date.now()));
    const timer = setTimeout(look, startOfDay(addDays(today, 1)) - Date.now());
    const stopListening = onAppActivityChange(look);
    return () => {
      clearTimeout(timer);
      stopListening();
    };
  }, [today]);
  return today;
}
