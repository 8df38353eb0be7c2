/*
 * Gathers the save failures of two separate stores, preferences and planning, and hands them to
 * one notice, each with its own way to retry.
 */
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { HomeSaveNotice } from "@/home/notices/HomeSaveNotice";
import { useHome } from "@/home/session/useHome";
import { usePlanning } from "@/planning/PlanningProvider";

export function SaveNotice() {
  const { planningSync } = useHome();
  const hasError = useAppPreferences((preferences) => preferences.hasPreferencesPersistenceError);
  const status = useAppPreferences((preferences) => preferences.preferencesPersistenceStatus);
  const retry = useAppPreferences((preferences) => preferences.retryPreferencesPersistence);
  // Picks the retry for planning: a plan that is ready flushes its waiting changes, and one that
  // is not is opened first.
  const isPlanningReady = usePlanning((planning) => planning.isReady);
  // Once the plan is open, what waits for it is written by itself.
  const openPlanning = usePlanning((planning) => planning.retryStorage);
  // Rendered in any case; whether there is something to show is left to the notice and its flags.
  return (
    <HomeSaveNotice
      hasPlanningError={planningSync.hasError}
      hasPreferencesError={hasError}
      onRetryPlanning={isPlanningReady ? planningSync.flush : openPlanning}
      onRetryPreferences={retry}
      preferencesSaving={status === "saving"}
    />
  );
}
