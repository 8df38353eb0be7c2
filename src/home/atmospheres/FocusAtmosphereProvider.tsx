import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import {
  createFocusAtmosphereStore,
  type FocusAtmosphereState,
  type FocusAtmosphereStore,
} from "./focusAtmosphereStore";

const FocusAtmosphereContext = createContext<FocusAtmosphereStore | null>(null);

/** Holds the scene that the user chose for the whole app. */
export function FocusAtmosphereProvider({ children }: PropsWithChildren) {
  const [store] = useState(createFocusAtmosphereStore);
  useEffect(() => store.start(), [store]);
  return <FocusAtmosphereContext value={store}>{children}</FocusAtmosphereContext>;
}

export function useFocusAtmosphere(): FocusAtmosphereState {
  return useSignal(useFocusAtmosphereSignal());
}

/** For work that outlives a drawing and needs the choice as it is then. */
export function useFocusAtmosphereSignal(): ReadonlySignal<FocusAtmosphereState> {
  const store = use(FocusAtmosphereContext);
  if (!store) throw new Error("useFocusAtmosphere must be used within FocusAtmosphereProvider");
  return store.state;
}
