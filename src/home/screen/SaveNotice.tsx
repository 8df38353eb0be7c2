import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { HomeSaveNotice } from "@/home/notices/HomeSaveNotice";
import { useHome } from "@/home/session/useHome";

export function SaveNotice() {
  const { planningSync } = useHome();
  const hasError = useAppPreferences((preferences) => preferences.hasPreferencesPersistenceError);
  const status = useAppPreferences((preferences) => preferences.preferencesPersistenceStatus);
  const retry = useAppPreferences((preferences) => preferences.retryPreferencesPersistence);
  return (
    <HomeSaveNotice
      hasPlanningError={planningSync.hasError}
      hasPreferencesError={hasError}
      onRetryPlanning={planningSync.flush}
      onRetryPreferences={retry}
      preferencesSaving={status === "saving"}
    />
  );
}
