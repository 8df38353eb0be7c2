/*
 * Gives a component the reason why the timer's alerts need repair, worked out from the stored
 * preferences, and a function to repair them. The repair object does the work and also follows the
 * user's return while the component is mounted.
 */
import { useEffect, useState } from "react";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import type { TimerAlertMode } from "@/core/preferences/experiencePreferences";
import {
  createTimerAlertRepair,
  getTimerAlertRepairReason,
  type TimerAlertRepairReason,
} from "./alertRepair";

export function useTimerAlertRepair() {
  const configureTimerAlerts = useAppPreferences((preferences) => preferences.configureTimerAlerts);
  const timerAlertMode = useAppPreferences((preferences) => preferences.timerAlertMode);
  const reason = useAppPreferences((preferences) =>
    getTimerAlertRepairReason({
      alarmAudioNeedsAttention: preferences.timerAlarmAudioNeedsAttention,
      needsRepair: preferences.timerAlertNeedsRepair,
      notificationsEnabled: preferences.notificationsEnabled,
    }),
  );
  // Created on the first render and then kept, so the effect below subscribes once and its cleanup
  // ends that same subscription.
  const [repairs] = useState(() => createTimerAlertRepair(configureTimerAlerts));
  useEffect(() => repairs.followReturn(), [repairs]);
  return {
    reason,
    /** `mode` is what the user wants. */
    repair: (wrong: TimerAlertRepairReason, mode: TimerAlertMode) =>
      repairs.repair(wrong, mode, timerAlertMode),
  };
}
