/*
 * Gathers the load state and the backup functions of several stores into one signal, which is
 * refreshed after each render. Whoever holds the signal can thus reach the current stores long
 * after the render that handed it out. The load flags end in one of three states: all loaded,
 * settled with some parts unreadable, or still loading.
 */
import { useLayoutEffect, useState } from "react";
import { useCardsBackup } from "@/cards/CardsProvider";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { useLearningProgress } from "@/guided/progress/LearningProgressProvider";
import { useHabits } from "@/habits/HabitsProvider";
import { useHasActiveIntentionSession, useIntentions } from "@/intentions/IntentionsProvider";
import { usePlanning } from "@/planning/PlanningProvider";
import type { BackupPart } from "./backupFormat";
import type { BackupParts, BackupStores } from "./backupStores";

export interface BackupAtmosphere extends Pick<BackupParts, "preferredAtmosphereId" | "selectAtmosphere"> {
  isReady: boolean;
}

/** The stores as they are now, for work that outlives a drawing. Listeners also hear of a session's start and end. */
export function useLatestBackupStores({
  isReady,
  ...atmosphere
}: BackupAtmosphere): ReadonlySignal<BackupStores> {
  // These two have no failure flag here, so nothing counts as settled until both are true.
  const loaded = [isReady, useAppPreferences((store) => store.isPreferencesReady)];
  const mayFail: [BackupPart, boolean, boolean][] = [
    ["intentions", useIntentions((store) => store.isReady), useIntentions((store) => store.hasStorageError)],
    ["planning", usePlanning((store) => store.isReady), usePlanning((store) => store.hasStorageError)],
    ["habits", useHabits((store) => store.ready), useHabits((store) => store.loadFailed)],
    [
      "learning",
      useLearningProgress((store) => store.ready),
      useLearningProgress((store) => store.saveFailed),
    ],
  ];
  const unread = mayFail.filter(([, hasLoaded]) => !hasLoaded);
  // A failure matters just for a part that has not loaded. With planning unloaded and failed and
  // the rest loaded, this is true, `areReady` is false and `unreadable` is ["planning"]. Had
  // planning not failed yet, this would be false and `unreadable` null.
  const hasSettled = loaded.every(Boolean) && unread.every(([, , hasFailed]) => hasFailed);
  const hasSession = useHasActiveIntentionSession();
  const getActiveSession = useIntentions((store) => store.getActiveSession);
  const latest: BackupStores = {
    areReady: hasSettled && unread.length === 0,
    unreadable: hasSettled ? unread.map(([part]) => part) : null,
    // `hasSession` is fixed at the render, while `getActiveSession` is asked at the moment of the
    // call, so a session begun in between can count too.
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
  // The initializer runs on the first render alone, so the signal keeps its identity and later
  // renders change just its value.
  const [stores] = useState(() => createSignal(latest));
  // Without a dependency list this runs after each commit, as `latest` is a new object each time.
  // Setting the signal during the render could publish values from a render that React then drops.
  useLayoutEffect(() => stores.set(latest));
  return stores;
}
