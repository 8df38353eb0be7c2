import { useEffect, useSyncExternalStore } from "react";
import { ensureTimerActivity, getTimerActivity, subscribeTimerActivity } from "@/timer/engine/timerActivity";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";

/** True through a whole cycle, its pauses and breaks included. */
export function useIsFocusBlocked(): boolean {
  const { hasSessionSummary } = useVererazuFocusDisplay();
  // When the app opens on this tab, home is not there yet to tell of its timer.
  useEffect(() => void ensureTimerActivity().catch(() => undefined), []);
  const isTimerActive = useSyncExternalStore(subscribeTimerActivity, () => getTimerActivity().active);
  return hasSessionSummary || isTimerActive;
}
