/*
 * Narrows study data to chosen decks and works out what can be reviewed there. Today's cards are
 * reached by two routes: scopeTodayIds builds the queue for the whole snapshot and then keeps the
 * ids of the chosen decks, while reviewOptions passes the deck and chapter to the queue builder
 * itself. Free review ignores the queue and takes the cards in scope, less those excluded.
 */
import { cardCollection } from "@/cards/content/cardCollection";
import { nextDueDay, scopedCards } from "@/cards/scheduling/dueCards";
import { extraNewCards } from "@/cards/scheduling/newCards";
import { buildTodayQueue, type TodayQueue } from "@/cards/scheduling/todayQueue";
import { scopeCardIds } from "@/cards/subjects/pace";
import type { StudySnapshot } from "./studySnapshot";

export function scopeSnapshot(snapshot: StudySnapshot, deckIds: ReadonlySet<string> | null): StudySnapshot {
  // Null means no limit and gives back the same object, while an empty set gives a snapshot
  // without decks or cards.
  if (!deckIds) return snapshot;
  const decks = snapshot.decks.filter((deck) => deckIds.has(deck.id));
  // Schedules and the day's activity lists stay whole, so they can still name cards outside the
  // scope.
  return { ...snapshot, decks, cards: snapshot.cards.filter((card) => deckIds.has(card.deckId)) };
}

/** The share that the whole day's plan gives to these decks; so it takes the whole snapshot. */
export function scopeTodayIds(
  snapshot: StudySnapshot,
  now: number,
  introducedToday: number,
  deckIds: ReadonlySet<string> | null,
  extend = false,
): readonly string[] {
  const { cardIds } = buildTodayQueue(snapshot, now, introducedToday, null, null, extend);
  return scopeCardIds(cardIds, deckIds, cardCollection(snapshot.cards).byId);
}

export function freeReviewCards(
  snapshot: StudySnapshot,
  deckId: string | null,
  chapterId: string | null,
  excluded: ReadonlySet<string> = new Set(),
): string[] {
  return scopedCards(snapshot, deckId, chapterId)
    .map((card) => card.id)
    .filter((id) => !excluded.has(id));
}

export interface ReviewOptions {
  today: TodayQueue;
  /** Extra new cards; like the next day with reviews, only once today's are done. */
  more: readonly string[];
  next: { daysAhead: number; count: number } | null;
}

export function reviewOptions(
  snapshot: StudySnapshot,
  now: number,
  introducedToday: number,
  deckId: string | null,
  chapterId: string | null,
): ReviewOptions {
  const today = buildTodayQueue(snapshot, now, introducedToday, deckId, chapterId);
  // Empty more and null next mean here that they were not looked up, not that there is nothing to
  // offer.
  if (today.cardIds.length > 0) return { today, more: [], next: null };
  return {
    today,
    more: extraNewCards(snapshot, deckId, chapterId),
    next: nextDueDay(snapshot, now, deckId, chapterId),
  };
}
