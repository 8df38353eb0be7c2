/*
 * Creates one update store for the tree below and shares its updates through context.
 */
import { type PropsWithChildren, useEffect, useState } from "react";
import { createStoreContext } from "@/core/state/storeContext";
import { type AppUpdates, createAppUpdates } from "./appUpdatesStore";

export const [AppUpdatesContext, useAppUpdates] = createStoreContext<AppUpdates>(
  "AppUpdatesProvider is missing",
);

export function AppUpdatesProvider({ children }: PropsWithChildren) {
  const [store] = useState(createAppUpdates);
  // Whatever start returns becomes the effect's cleanup, so it runs when the provider unmounts.
  useEffect(() => store.start(), [store]);
  return <AppUpdatesContext value={store.updates}>{children}</AppUpdatesContext>;
}
