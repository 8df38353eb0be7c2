import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { Platform } from "react-native";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import { nativeModule } from "@/platform/nativeModule";
import type { FocusProtectionModule } from "./store/protectionModule";
import { createProtectionStore, type FocusProtection } from "./store/protectionStore";

const FocusProtectionContext = createContext<ReadonlySignal<FocusProtection> | null>(null);

/** Holds the blocking of apps for the whole app. */
export function FocusProtectionProvider({ children }: PropsWithChildren) {
  const [store] = useState(() =>
    createProtectionStore(nativeModule<FocusProtectionModule>("FocusProtection"), Platform.OS),
  );
  useEffect(() => store.start(), [store]);
  return <FocusProtectionContext value={store.protection}>{children}</FocusProtectionContext>;
}

/** For a handler that needs the latest state and draws none of it. */
export function useFocusProtectionSignal(): ReadonlySignal<FocusProtection> {
  const protection = use(FocusProtectionContext);
  if (!protection) throw new Error("useFocusProtection must be used within FocusProtectionProvider");
  return protection;
}

export function useFocusProtection(): FocusProtection;
export function useFocusProtection<T>(select: (protection: FocusProtection) => T): T;
export function useFocusProtection(select?: (protection: FocusProtection) => unknown) {
  return useSignal(useFocusProtectionSignal(), select);
}
