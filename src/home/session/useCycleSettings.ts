import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { firstCycleSettings, type VererazuSettings } from "@/core/preferences/timerSettings";
import { useGarden } from "@/garden/entry";
import { useOnboarding } from "@/onboarding/entry";
import { firstFlowerCycleState } from "./firstFlowerCycleState";

const firstCycle = firstCycleSettings();

/** The next cycle's settings; until they are known, no length may be shown. */
export function useCycleSettings(): { settings: VererazuSettings; isKnown: boolean } {
  const preferencesReady = useAppPreferences((preferences) => preferences.isPreferencesReady);
  const hasSavedTimerSettings = useAppPreferences((preferences) => preferences.hasSavedVererazuSettings);
  const own = useAppPreferences((preferences) => preferences.vererazuSettings);
  const { isNewUserInstall } = useOnboarding();
  const { isReady, hasFailed, plantCount } = useGarden();
  const first = firstFlowerCycleState({
    isNewUserInstall,
    preferencesReady,
    hasSavedTimerSettings,
    gardenFailed: hasFailed,
    gardenReady: isReady,
    plantCount,
  });
  return {
    settings: first === "applies" ? firstCycle : own,
    isKnown: preferencesReady && first !== "unknown",
  };
}
