import type { StudyView } from "@/cards/scheduling/studyState";
import type { CardsState } from "@/cards/store/cardsState";

/** What the day's plan is worked out from: no decks of archived subjects. */
export type StudySnapshot = StudyView;

export function studySnapshot(state: CardsState): StudySnapshot {
  const { planDecks, planStudy, planPausedNew, cards, schedules } = state;
  const { introducedCardIds, reviewedCardIds, activityDay } = state;
  return {
    decks: planDecks,
    study: planStudy,
    cards,
    schedules,
    introducedCardIds,
    reviewedCardIds,
    activityDay,
    ...(planPausedNew.size > 0 && { pausedNewDeckIds: planPausedNew }),
  };
}

/**
 * A deck that is opened by itself can be studied even when its subject is archived. The other archived decks stay
 * out: they would change what the day's plan gives to this one.
 */
export function deckSnapshot(state: CardsState, deckId: string): StudySnapshot {
  const { decks, planDecks } = state;
  const isPlanned = planDecks.some(({ id }) => id === deckId);
  return {
    ...studySnapshot(state),
    decks: isPlanned ? planDecks : [...planDecks, ...decks.filter(({ id }) => id === deckId)],
  };
}
