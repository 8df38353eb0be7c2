import { cardsInDeck } from "@/cards/content/cardCollection";
import type { PackCatalog } from "@/cards/packs/packCatalog";
import { preferencesFor } from "@/cards/scheduling/planCards";
import type { StudyView } from "@/cards/scheduling/studyState";
import type { Cards } from "@/cards/store/cards";
import { splitPace, trackFresh } from "@/cards/subjects/pace";
import type { Subject } from "@/cards/subjects/subjects";

/** What is left to learn of a subject, for choosing its exam date or its pace. */
export function examOutlook(view: StudyView, subject: Subject, catalog: PackCatalog | null) {
  const fresh = trackFresh(view, subject);
  let toCome = 0;
  for (const deck of view.decks) {
    if (deck.pack?.complete !== false || !subject.packDeckIds.includes(deck.id)) continue;
    const listed = catalog?.packs.find(({ id }) => id === deck.pack?.id)?.cardCount ?? 0;
    toCome += Math.max(0, listed - cardsInDeck(view.cards, deck.id).length);
  }
  const added = subject.packDeckIds.length;
  return {
    /** By deck. */
    fresh,
    /** Cards of its packs that have not been downloaded yet. */
    toCome,
    left: [...fresh.values()].reduce((sum, count) => sum + count, toCome),
    /** While the exam has packs that the user has not added. */
    coverage: added > 0 && subject.packIds.length > added ? { added, total: subject.packIds.length } : null,
  };
}

export type ExamOutlook = ReturnType<typeof examOutlook>;

/** Shares a daily number of new cards among the decks; what was written before a failure stays. */
export async function savePace(
  getCards: () => Cards,
  fresh: ReadonlyMap<string, number>,
  pace: number,
): Promise<void> {
  for (const [deckId, newPerDay] of splitPace(pace, fresh)) {
    const preferences = preferencesFor(getCards(), deckId);
    if (preferences.newPerDay === newPerDay) continue;
    if (!(await getCards().setStudyPreferences(deckId, { ...preferences, newPerDay })))
      throw new Error("pace_refused");
  }
}
