/*
 * Creates one atmosphere store for the app, starts it on mounting and offers its state to the
 * components below.
 */
import { type PropsWithChildren, useEffect, useState } from "react";
import { createStoreContext } from "@/core/state/storeContext";
import { createFocusAtmosphereStore, type FocusAtmosphereState } from "./focusAtmosphereStore";

export const [FocusAtmosphereContext, useFocusAtmosphere, useFocusAtmosphereSignal] =
  createStoreContext<FocusAtmosphereState>("useFocusAtmosphere must be used within FocusAtmosphereProvider");

/** Holds the scene that the user chose for the whole app. */
export function FocusAtmosphereProvider({ children }: PropsWithChildren) {
  // The function is passed uncalled, so React creates the store once and keeps it between renders.
  const [store] = useState(createFocusAtmosphereStore);
  // What start returns serves as the effect's cleanup.
  useEffect(() => store.start(), [store]);
  return <FocusAtmosphereContext value={store.state}>{children}</FocusAtmosphereContext>;
}
