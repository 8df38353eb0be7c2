import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import { type AppUpdates, createAppUpdates } from "./appUpdatesStore";

const AppUpdatesContext = createContext<ReadonlySignal<AppUpdates> | null>(null);

export function AppUpdatesProvider({ children }: PropsWithChildren) {
  const [store] = useState(createAppUpdates);
  useEffect(() => store.start(), [store]);
  return <AppUpdatesContext value={store.updates}>{children}</AppUpdatesContext>;
}

export function useAppUpdates(): AppUpdates;
export function useAppUpdates<T>(choose: (updates: AppUpdates) => T): T;
export function useAppUpdates(choose?: (updates: AppUpdates) => unknown) {
  const updates = use(AppUpdatesContext);
  if (!updates) throw new Error("AppUpdatesProvider is missing");
  return useSignal(updates, choose);
}
