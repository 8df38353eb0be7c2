/*
 * Creates the preferences store, starts it and hands it to the tree below, with the first day of
 * the week in a context of its own. The children wait until the store is ready; a failed read
 * brings up the recovery screen, whose retry goes back to the same store.
 */
import { type PropsWithChildren, useEffect, useState } from "react";
import { useSignal } from "@/core/state/signal";
import { createStoreContext } from "@/core/state/storeContext";
import { type AppPreferences, createAppPreferences } from "./appPreferences";
import type { AppPreferencesServices } from "./preferencesServices";
import { StorageRecoveryScreen } from "./StorageRecoveryScreen";
import { WeekStartDayContext } from "./WeekStartDayContext";

export const [AppPreferencesContext, useAppPreferences, useAppPreferencesSignal] =
  createStoreContext<AppPreferences>("App preferences must be used inside AppPreferencesProvider.");

/** Nothing below it is shown before the preferences are read. */
export function AppPreferencesProvider({
  services,
  children,
}: PropsWithChildren<{ services: AppPreferencesServices }>) {
  // Made once for each mount: other services passed in later don't replace the store.
  const [store] = useState(() => createAppPreferences(services));
  useEffect(() => store.start(), [store]);
  const isReady = useSignal(store.state, (now) => now.isPreferencesReady);
  const hasLoadFailed = useSignal(store.state, (now) => now.hasLoadFailed);
  const weekStartDay = useSignal(store.state, (now) => now.experiencePreferences.weekStartDay);
  // The first read of every start lies under the launch screen: nothing is drawn for it.
  const [wasTroubled, setTroubled] = useState(false);
  // Stays set once a read has failed, so the recovery screen remains, shown as retrying, while a
  // new read clears hasLoadFailed.
  if (hasLoadFailed && !wasTroubled) setTroubled(true);
  const recovery = wasTroubled && (
    <StorageRecoveryScreen retrying={!hasLoadFailed} onRetry={store.retryLoad} />
  );
  return (
    <AppPreferencesContext value={store.preferences}>
      <WeekStartDayContext value={weekStartDay}>{isReady ? children : recovery}</WeekStartDayContext>
    </AppPreferencesContext>
  );
}
