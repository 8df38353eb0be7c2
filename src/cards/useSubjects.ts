/*
 * Joins the decks of the card store, the stored record, the tab state and the current day into one
 * derived view, and hands it out with the record and the operations. The view is derived again on
 * each render from whatever has been loaded by then.
 */
import { useSignal } from "@/core/state/signal";
import { startOfDay } from "@/core/time/days";
import { useToday } from "@/core/time/useToday";
import { useCardsStore } from "./CardsProvider";
import type { PackCatalog } from "./packs/packCatalog";
import { createSubjectOperations } from "./store/subjectOperations";
import { deriveSubjects } from "./subjects/deriveSubjects";
import { EMPTY_SUBJECTS } from "./subjects/subjectsRecord";
import { useSubjectsRecord } from "./subjects/useSubjectsRecord";
import { useTabState } from "./subjects/useTabState";

/**
 * One shared array, so that the default for `chosen` stays the same object from render to render.
 */
const NONE: readonly string[] = [];

/** The user's subjects with all that can be done to them. */
export function useSubjects(catalog: PackCatalog | null = null, chosen: readonly string[] = NONE) {
  const { cards } = useCardsStore();
  const decks = useSignal(cards, (state) => state.decks);
  const stored = useSubjectsRecord();
  const tab = useTabState();
  const now = startOfDay(useToday());
  // Until the record is there, the view comes from the empty one. `ready` tells that apart from a
  // user without subjects.
  const record = stored ?? EMPTY_SUBJECTS;
  const view = deriveSubjects({ decks, catalog, record, known: tab?.units, chosen, now });
  return {
    ready: stored !== null && tab !== null,
    record,
    view,
    ...createSubjectOperations(cards.get, catalog, chosen),
  };
}
