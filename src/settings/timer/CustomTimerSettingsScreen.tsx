/*
 * Shows the timer editor once the preferences are ready, and until then a titled sheet with a
 * waiting message that can already be closed.
 */
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { appStrings } from "@/core/texts/appStrings";
import { CalmWait } from "@/core/waiting/CalmWait";
import { closeSettings, TimerSettingsEditor } from "./TimerSettingsEditor";
import { TimerSettingsSheet } from "./TimerSettingsSheet";

const texts = appStrings.vererazu.settings.timerEditor;
const waitingRoom = { minHeight: 180 };

export function CustomTimerSettingsScreen() {
  const isReady = useAppPreferences((preferences) => preferences.isPreferencesReady);
  // Stands before the early return because hooks must run in the same order on each render, ready
  // or not.
  useAppLaunchScreenReady(isReady);
  if (isReady) return <TimerSettingsEditor />;
  return (
    <TimerSettingsSheet onClose={closeSettings} title={texts.title}>
      <CalmWait message={texts.loading} style={waitingRoom} />
    </TimerSettingsSheet>
  );
}
