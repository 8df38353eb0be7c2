import { useLayoutEffect, useState } from "react";
import { useCardsBackup } from "@/cards/CardsProvider";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { useLearningProgress } from "@/guided/progress/LearningProgressProvider";
import { useHabits } from "@/habits/HabitsProvider";
import { useHasActiveIntentionSession, useIntentions } from "@/intentions/IntentionsProvider";
import { usePlanning } from "@/planning/PlanningProvider";
import type { BackupParts, BackupStores } from "./backupStores";

export interface BackupAtmosphere extends Pick<BackupParts, "preferredAtmosphereId" | "selectAtmosphere"> {
  isReady: boolean;
}

/** The stores as they are now, for work that outlives a drawing. Listeners also hear of a session's start and end. */
export function useLatestBackupStores({
  isReady,
  ...atmosphere
}: BackupAtmosphere): ReadonlySignal<BackupStores> {
  const loaded = [
    isReady,
    useIntentions((store) => store.isReady),
    useAppPreferences((store) => store.isPreferencesReady),
    usePlanning((store) => store.isReady),
    useHabits((store) => store.ready),
    useLearningProgress((store) => store.ready),
  ];
  const hasSession = useHasActiveIntentionSession();
  const getActiveSession = useIntentions((store) => store.getActiveSession);
  const latest: BackupStores = {
    areReady: loaded.every(Boolean),
    isFocusing: () => hasSession || getActiveSession() !== null,
    parts: {
      createIntentionBackup: useIntentions((store) => store.createIntentionBackup),
      restoreIntentionBackup: useIntentions((store) => store.restoreIntentionBackup),
      createPlanningBackup: usePlanning((store) => store.createBackup),
      restorePlanningBackup: usePlanning((store) => store.restoreBackup),
      createPreferencesBackup: useAppPreferences((store) => store.createPreferencesBackup),
      restorePreferencesBackup: useAppPreferences((store) => store.restorePreferencesBackup),
      createHabitsBackup: useHabits((store) => store.createBackup),
      restoreHabitsBackup: useHabits((store) => store.restoreBackup),
      createLearningBackup: useLearningProgress((store) => store.createLearningBackup),
      restoreLearningBackup: useLearningProgress((store) => store.restoreLearningBackup),
      cardsBackup: useCardsBackup(),
      ...atmosphere,
    },
  };
  const [stores] = useState(() => createSignal(latest));
  useLayoutEffect(() => stores.set(latest));
  return stores;
}
