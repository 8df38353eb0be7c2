/*
 * Gives components the tab's state with its setters, and copies the exams of a newly arrived
 * catalog into that state.
 */
import { useEffect } from "react";
import { knownUnits } from "@/cards/packs/examUnits";
import type { PackCatalog } from "@/cards/packs/packCatalog";
import { useSignal } from "@/core/state/signal";
import {
  type CardsTabState,
  changeTabState,
  chooseExamScope,
  heldTabState,
  markGuideTip,
  markSheet,
  readTabState,
} from "./tabState";

/** Null until it has been read. */
export function useTabState(): CardsTabState | null {
  useEffect(() => void readTabState(), []);
  return useSignal(heldTabState);
}

const seenCatalogs = new WeakSet<PackCatalog>();

export function useCardsTab(catalog: PackCatalog | null = null) {
  const value = useTabState();
  const isReady = value !== null;
  useEffect(() => {
    // A catalog is marked as seen only once the state has been read, and the set is shared by all
    // components, so each catalog object is written once.
    if (!catalog || !isReady || seenCatalogs.has(catalog)) return;
    seenCatalogs.add(catalog);
    const units = Object.fromEntries(knownUnits(catalog));
    // Replaces the units as a whole: an exam that the new catalog lacks does not linger.
    changeTabState((current) => ({ ...current, units }));
  }, [catalog, isReady]);
  return {
    ready: isReady,
    scope: value?.scope ?? null,
    setScope: chooseExamScope,
    markSheet,
    sheets: value?.sheets ?? [],
    units: value?.units,
    draftPlace: value?.draftPlace ?? null,
    guideTipSeen: value?.guideTip === true,
    markGuideTip,
  };
}
