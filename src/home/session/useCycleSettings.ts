import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { firstCycleSettings, type VererazuSettings } from "@/core/preferences/timerSettings";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import type { PlanningFocusPlan } from "@/intentions/records/planningOccurrence";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";
import { settingsOfFocusPlan } from "@/planning/model/planningFocusPlan";
import { firstFlowerCycleState } from "./firstFlowerCycleState";

const firstCycle = firstCycleSettings();

/** The next cycle's settings, those of a planned intention first; until they are known, no length may be shown. */
export function useCycleSettings(
  plan: PlanningFocusPlan | null,
  isShort = false,
): {
  settings: VererazuSettings;
  isKnown: boolean;
  isFirstCycle: boolean;
} {
  const preferencesReady = useAppPreferences((preferences) => preferences.isPreferencesReady);
  const hasSavedTimerSettings = useAppPreferences((preferences) => preferences.hasSavedVererazuSettings);
  const own = useAppPreferences((preferences) => preferences.vererazuSettings);
  const { isNewUserInstall } = useOnboarding();
  // Home is drawn again with each change of these, so only a newcomer's follows the garden.
  const isReady = useGrowthStore(({ ready }) => isNewUserInstall && ready);
  const hasFailed = useGrowthStore(({ failed }) => isNewUserInstall && failed);
  const plantCount = useGrowthStore(({ state }) => (isNewUserInstall ? state.plants.length : 0));
  const first = firstFlowerCycleState({
    isNewUserInstall,
    preferencesReady,
    hasSavedTimerSettings,
    gardenFailed: hasFailed,
    gardenReady: isReady,
    plantCount,
  });
  return {
    settings: plan ? settingsOfFocusPlan(plan, own) : isShort || first === "applies" ? firstCycle : own,
    isKnown: preferencesReady && first !== "unknown",
    isFirstCycle: first === "applies",
  };
}
