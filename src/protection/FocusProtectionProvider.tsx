/*
 * Creates one protection store from the native module and the platform name, starts it in an
 * effect and passes its protection value down through context.
 */
import { type PropsWithChildren, useEffect, useState } from "react";
import { Platform } from "react-native";
import { createStoreContext } from "@/core/state/storeContext";
import { nativeModule } from "@/platform/nativeModule";
import type { FocusProtectionModule } from "./store/protectionModule";
import { createProtectionStore, type FocusProtection } from "./store/protectionStore";

export const [FocusProtectionContext, useFocusProtection, useFocusProtectionSignal] =
  createStoreContext<FocusProtection>("useFocusProtection must be used within FocusProtectionProvider");

/** Holds the blocking of apps for the whole app. */
export function FocusProtectionProvider({ children }: PropsWithChildren) {
  // The lazy initializer runs on mount and not on later renders, so the effect and the context
  // below keep working on the same store.
  const [store] = useState(() =>
    createProtectionStore(nativeModule<FocusProtectionModule>("FocusProtection"), Platform.OS),
  );
  // Whatever start() returns becomes the effect's cleanup.
  useEffect(() => store.start(), [store]);
  return <FocusProtectionContext value={store.protection}>{children}</FocusProtectionContext>;
}
