import { useEffect } from "react";
import { onAppActivityChange } from "@/platform/appState";
import { recheckTimerAlarmAudio, setTimerAlarmAudioEnd } from "./alarmAudioWatch";

/** For the timer's own screen: the end that an alarm will announce, or null. */
export function useTimerAlarmAudioWatch(endAt: number | null): void {
  useEffect(() => setTimerAlarmAudioEnd(endAt), [endAt]);
  useEffect(() => {
    const stopListening = onAppActivityChange((activity) => {
      if (activity === "active") recheckTimerAlarmAudio();
    });
    return () => {
      stopListening();
      setTimerAlarmAudioEnd(null);
    };
  }, []);
}
