import { cardsInDeck } from "@/cards/content/cardCollection";
import { daysUntil, endOfLocalDay, localDayKey } from "@/cards/content/cardDays";
import { cardChapterId } from "@/cards/content/chapters";
import type { Card } from "@/cards/content/types";
import { presentInBatches } from "./batches";
import { studyCards } from "./planCards";
import { byUrgency, isDueBefore, isWaiting } from "./reviewOrder";
import type { StudyView } from "./studyState";

// What is due, whatever today's plan says.

/** A restored schedule may name a time beyond the days that have a key. */
const LAST_DAY = Date.UTC(9999, 11, 30);

/** The cards of all decks or one, without any choice of chapters. */
export function scopedCards(view: StudyView, deckId: string | null, chapterId: string | null): Card[] {
  const decks = new Map(view.decks.map((deck) => [deck.id, deck]));
  const cards = deckId === null ? view.cards : cardsInDeck(view.cards, deckId);
  return cards.filter((card) => {
    const deck = decks.get(card.deckId);
    return deck !== undefined && (chapterId === null || cardChapterId(card, deck) === chapterId);
  });
}

export function actualDueReviewIds(
  view: StudyView,
  now: number,
  deckId: string | null = null,
  chapterId: string | null = null,
): string[] {
  const dayEnd = endOfLocalDay(now);
  const due = scopedCards(view, deckId, chapterId).flatMap((card) => {
    const schedule = view.schedules.get(card.id);
    return isDueBefore(schedule, dayEnd) && !isWaiting(schedule, now) ? [{ card, schedule }] : [];
  });
  const ids = byUrgency(view, due, now).map(({ card }) => card.id);
  return presentInBatches(view, ids, new Set(ids), localDayKey(now));
}

/** The next day after today on which cards are due. */
export function nextDueDay(
  view: StudyView,
  now: number,
  deckId: string | null = null,
  chapterId: string | null = null,
): { daysAhead: number; count: number } | null {
  const dayEnd = endOfLocalDay(now);
  const later = scopedCards(view, deckId, chapterId).flatMap(({ id }) => {
    const schedule = view.schedules.get(id);
    const isLater = isDueBefore(schedule, LAST_DAY) && schedule.due >= dayEnd;
    return isLater ? schedule.due : [];
  });
  if (later.length === 0) return null;
  const first = later.reduce((a, b) => Math.min(a, b));
  const end = endOfLocalDay(first);
  return { daysAhead: daysUntil(localDayKey(first), now), count: later.filter((due) => due < end).length };
}

export function waitingCount(view: StudyView, now: number, deckIds?: ReadonlySet<string>): number {
  const cards = studyCards(view, null);
  return countWaiting(view, deckIds ? cards.filter((card) => deckIds.has(card.deckId)) : cards, now);
}

/** How many of these cards were learned a moment ago and come back later today. */
export function countWaiting({ schedules }: StudyView, cards: readonly Card[], now: number): number {
  const dayEnd = endOfLocalDay(now);
  return cards.filter(({ id }) => {
    const schedule = schedules.get(id);
    return isDueBefore(schedule, dayEnd) && isWaiting(schedule, now);
  }).length;
}

/** All that is due of a deck, whichever chapters the user studies, and also what comes back later today. */
export function deckDueCount({ cards, schedules }: StudyView, deckId: string, now: number): number {
  const dayEnd = endOfLocalDay(now);
  return cardsInDeck(cards, deckId).filter(({ id }) => isDueBefore(schedules.get(id), dayEnd)).length;
}
