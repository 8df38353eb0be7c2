import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import { type AppPreferences, type AppPreferencesStore, createAppPreferences } from "./appPreferences";
import type { AppPreferencesServices } from "./preferencesServices";
import { StorageRecoveryScreen } from "./StorageRecoveryScreen";
import { WeekStartDayContext } from "./WeekStartDayContext";

const AppPreferencesContext = createContext<AppPreferencesStore | null>(null);

/** Nothing below it is shown before the preferences are read. */
export function AppPreferencesProvider({
  services,
  children,
}: PropsWithChildren<{ services: AppPreferencesServices }>) {
  const [store] = useState(() => createAppPreferences(services));
  useEffect(() => store.start(), [store]);
  const isReady = useSignal(store.state, (now) => now.isPreferencesReady);
  const hasLoadFailed = useSignal(store.state, (now) => now.hasLoadFailed);
  const weekStartDay = useSignal(store.state, (now) => now.experiencePreferences.weekStartDay);
  // The first read of every start lies under the launch screen: nothing is drawn for it.
  const [wasTroubled, setTroubled] = useState(false);
  if (hasLoadFailed && !wasTroubled) setTroubled(true);
  const recovery = wasTroubled && (
    <StorageRecoveryScreen retrying={!hasLoadFailed} onRetry={store.retryLoad} />
  );
  return (
    <AppPreferencesContext value={store}>
      <WeekStartDayContext value={weekStartDay}>{isReady ? children : recovery}</WeekStartDayContext>
    </AppPreferencesContext>
  );
}

/** Without a choice the component draws again at every change; choose the value it shows where it shows one. */
export function useAppPreferences(): AppPreferences;
export function useAppPreferences<T>(choose: (preferences: AppPreferences) => T): T;
export function useAppPreferences(choose?: (preferences: AppPreferences) => unknown) {
  return useSignal(useAppPreferencesSignal(), choose);
}

/** For work that outlives a drawing and needs the preferences as they are then. */
export function useAppPreferencesSignal(): ReadonlySignal<AppPreferences> {
  const store = use(AppPreferencesContext);
  if (!store) throw new Error("App preferences must be used inside AppPreferencesProvider.");
  return store.preferences;
}
