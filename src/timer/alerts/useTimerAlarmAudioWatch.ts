import { useEffect } from "react";
import { onAppReturn } from "@/core/state/onAppReturn";
import { recheckTimerAlarmAudio, setTimerAlarmAudioEnd } from "./alarmAudioWatch";

/** For the timer's own screen: the end that an alarm will announce, or null. */
export function useTimerAlarmAudioWatch(endAt: number | null): void {
  useEffect(() => setTimerAlarmAudioEnd(endAt), [endAt]);
  useEffect(() => {
    const stopListening = onAppReturn(recheckTimerAlarmAudio);
    return () => {
      stopListening();
      setTimerAlarmAudioEnd(null);
    };
  }, []);
}
