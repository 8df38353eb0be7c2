import { cardsInDeck } from "@/cards/content/cardCollection";
import { localDayKey } from "@/cards/content/cardDays";
import { cardChapterId } from "@/cards/content/chapters";
import { ownEntry } from "@/cards/content/ownEntry";
import type { Card, CardSchedule, Deck, StudyActivity } from "@/cards/content/types";
import {
  DEFAULT_STUDY_PREFERENCES,
  LOOSE_CHAPTER,
  type StudyPreferences,
  type StudyView,
} from "./studyState";

export function preferencesFor(view: StudyView, deckId: string): StudyPreferences {
  return (view.study && ownEntry(view.study.preferences, deckId)) ?? DEFAULT_STUDY_PREFERENCES;
}

export function isFresh(schedule: CardSchedule | undefined): boolean {
  return !schedule || schedule.state === "new";
}

/** What was studied today: nothing yet when the noted day is over. */
export function currentStudyActivity(view: StudyView, now: number): StudyActivity {
  const isOver = view.activityDay !== undefined && view.activityDay !== localDayKey(now);
  return {
    introducedCardIds: isOver ? [] : (view.introducedCardIds ?? []),
    reviewedCardIds: isOver ? [] : (view.reviewedCardIds ?? []),
  };
}

/**
 * The cards that count for the plan: those of the chapters that the deck's user chose, or of the
 * one chapter that is asked for.
 */
export function studyCards(
  view: StudyView,
  deckId: string | null,
  chapterId: string | null = null,
): readonly Card[] {
  const cards = deckId === null ? view.cards : cardsInDeck(view.cards, deckId);
  const isPlanned = planFilter(view, deckId, chapterId);
  return cards.every(isPlanned) ? cards : cards.filter(isPlanned);
}

/** Tells the cards that `studyCards` gives. */
export function planFilter(
  view: StudyView,
  deckId: string | null,
  chapterId: string | null = null,
): (card: Card) => boolean {
  const decks = deckId === null ? view.decks : view.decks.filter((deck) => deck.id === deckId);
  const choices = new Map(decks.map((deck) => [deck.id, choiceOf(view, deck, chapterId)]));
  return (card) => {
    const isChosen = choices.get(card.deckId);
    return isChosen ? isChosen(card) : isChosen === null;
  };
}

/** Null when all cards of the deck count. */
function choiceOf(view: StudyView, deck: Deck, chapterId: string | null): ((card: Card) => boolean) | null {
  if (chapterId !== null) return (card) => cardChapterId(card, deck) === chapterId;
  const { chapters } = preferencesFor(view, deck.id);
  if (!chapters) return null;
  const wanted = new Set(chapters);
  return (card) => wanted.has(chapterKey(card, deck));
}

export function chapterKey(card: Card, deck: Deck): string {
  return cardChapterId(card, deck) ?? LOOSE_CHAPTER;
}

/** Ids as plain text: the collation of the language is slow on a phone, and agrees for these. */
export function compareText(a: string, b: string): number {
  return a < b ? -1 : a > b ? 1 : 0;
}
