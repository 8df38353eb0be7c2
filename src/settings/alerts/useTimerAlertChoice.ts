import { useEffect, useEffectEvent, useRef, useState } from "react";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import type { TimerAlertMode } from "@/core/preferences/experiencePreferences";
import { onAppReturn } from "@/core/state/onAppReturn";
import { hasSystemPages, openSystemPage } from "@/platform/links";

/** What the last choice could not get from the system. */
export type AlertObstacle = "settingsRequired" | "permissionDenied" | "focusAlertsMissing";

/** Applies an alert mode; where only the system's settings can allow it, leads there and tries again on the return. */
export function useTimerAlertChoice() {
  const configureTimerAlerts = useAppPreferences((preferences) => preferences.configureTimerAlerts);
  const [isBusy, setBusy] = useState(false);
  const [obstacle, setObstacle] = useState<AlertObstacle | null>(null);
  const pendingMode = useRef<TimerAlertMode | null>(null);

  async function configure(mode: TimerAlertMode): Promise<AlertObstacle | null> {
    setBusy(true);
    const { notificationPermission, focusAlertPermission } = await configureTimerAlerts(mode);
    let met: AlertObstacle | null = null;
    if (notificationPermission === "settings-required") met = "settingsRequired";
    else if (notificationPermission === "denied") met = "permissionDenied";
    else if (mode === "assured" && focusAlertPermission !== "granted") met = "focusAlertsMissing";
    setBusy(false);
    setObstacle(met);
    return met;
  }

  async function selectTimerAlertMode(mode: TimerAlertMode) {
    setObstacle(null);
    pendingMode.current = null;
    if ((await configure(mode)) !== "settingsRequired" || !hasSystemPages) return;
    pendingMode.current = mode;
    if (!(await openSystemPage("app"))) pendingMode.current = null;
  }

  const tryAgain = useEffectEvent(() => {
    const mode = pendingMode.current;
    pendingMode.current = null;
    if (mode) void configure(mode);
  });
  useEffect(() => onAppReturn(() => tryAgain()), []);

  return { isBusy, obstacle, selectTimerAlertMode };
}
