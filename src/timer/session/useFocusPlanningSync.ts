/*
 * Keeps one planning sync per mounted component, feeds it the latest planning, flushes it when the
 * app returns, and redraws when its error signal changes.
 */
import { useEffect, useState } from "react";
import { onAppReturn } from "@/core/state/onAppReturn";
import { useSignal } from "@/core/state/signal";
import { type FocusPlanning, createFocusPlanningSync } from "./focusPlanningSync";

export function useFocusPlanningSync(planning: FocusPlanning) {
  const [sync] = useState(createFocusPlanningSync);
  useEffect(() => sync.setPlanning(planning), [sync, planning]);
  useEffect(() => onAppReturn(sync.flushQuietly), [sync]);
  return { ...sync, hasError: useSignal(sync.hasError) };
}
