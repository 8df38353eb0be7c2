import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { firstCycleSettings } from "@/core/preferences/timerSettings";
import type { CycleFlags } from "@/settings/settingsRoute";

/** The timer that home would start now: a newcomer's short first cycle, until they choose one themselves. */
export function useShownTimerSettings({ cycleActive, firstCycle }: CycleFlags) {
  const saved = useAppPreferences((preferences) => preferences.vererazuSettings);
  const hasSaved = useAppPreferences((preferences) => preferences.hasSavedVererazuSettings);
  const isFirstCycle = firstCycle && !hasSaved && !cycleActive;
  return { settings: isFirstCycle ? firstCycleSettings() : saved, isFirstCycle };
}
