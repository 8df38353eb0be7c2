/*
 * Decides the order in which new cards are offered. Cards are first sorted within their deck and
 * the decks by exam date; a deck that prefers chapters is then balanced by how much of each
 * chapter has been begun. The same balancing step, applied to decks instead of chapters,
 * interleaves the result, so sharing expects cards that are already ordered. Progress is counted
 * from the view's schedules and is not changed while cards are drawn.
 */
import { cardsInDeck } from "@/cards/content/cardCollection";
import { daysUntil } from "@/cards/content/cardDays";
import type { Card, Deck } from "@/cards/content/types";
import { groupBy } from "@/core/groupBy";
import { chapterKey, compareText, isFresh, preferencesFor } from "./planCards";
import type { StudyView } from "./studyState";

/**
 * Compared as text, this sorts behind every exam date of an earlier year, so decks without an exam
 * ahead come last.
 */
const NO_EXAM = "9999-12-31";

/** The nearest exam first; within a deck by creation, or balanced across its chapters. */
export function orderNewCards(view: StudyView, cards: readonly Card[], now = Date.now()): Card[] {
  // Sorting before grouping puts each deck's cards in creation order, with the id to settle equal
  // times.
  const given = groupBy(
    [...cards].sort((a, b) => a.createdAt - b.createdAt || compareText(a.id, b.id)),
    (card) => card.deckId,
  );
  const examKey = (deck: Deck) => examAhead(deck, now) ?? NO_EXAM;
  // The result is built from the view's decks, so a card whose deck is not among them drops out.
  return [...view.decks]
    .sort(
      (a, b) => compareText(examKey(a), examKey(b)) || a.sortOrder - b.sortOrder || compareText(a.id, b.id),
    )
    .flatMap((deck) => {
      const deckCards = given.get(deck.id) ?? [];
      return preferencesFor(view, deck.id).order === "chapters"
        ? balanceChapters(view, deck, deckCards)
        : deckCards;
    });
}

export function examAhead(deck: Deck | undefined, now: number): string | null {
  return deck?.examDate && daysUntil(deck.examDate, now) > 0 ? deck.examDate : null;
}

function balanceChapters(view: StudyView, deck: Deck, cards: readonly Card[]): Card[] {
  // Progress covers the whole deck, not just the cards passed in, because begun cards are what
  // sets the chapters apart.
  const progress = countProgress(view, cardsInDeck(view.cards, deck.id), (card) => chapterKey(card, deck));
  return takeLeastAdvanced(
    groupBy(cards, (card) => chapterKey(card, deck)),
    progress,
  );
}

/**
 * Interleaves the decks: those with the nearest exam first, and among them always the next card
 * of the deck that is least advanced.
 */
export function shareNewCards(
  view: StudyView,
  progress: ReadonlyMap<string, Progress>,
  orderedNew: readonly Card[],
  now: number,
  limit = Infinity,
): Card[] {
  const decks = new Map(view.decks.map((deck) => [deck.id, deck]));
  // Grouping by date keeps a deck with a later exam from being mixed in before the nearer one is
  // used up.
  const byExam = groupBy(orderedNew, (card) => examAhead(decks.get(card.deckId), now) ?? "");
  return [...byExam.values()]
    .flatMap((cards) =>
      takeLeastAdvanced(
        groupBy(cards, (card) => card.deckId),
        progress,
      ),
    )
    .slice(0, limit);
}

export interface Progress {
  done: number;
  total: number;
}

export function countProgress(
  view: StudyView,
  cards: readonly Card[],
  keyOf: (card: Card) => string,
): Map<string, Progress> {
  const progress = new Map<string, Progress>();
  for (const card of cards) {
    const key = keyOf(card);
    const counts = progress.get(key) ?? { done: 0, total: 0 };
    counts.total += 1;
    if (!isFresh(view.schedules.get(card.id))) counts.done += 1;
    progress.set(key, counts);
  }
  return progress;
}

/** Always the next card of the group that is least advanced, the earlier group on a tie. */
export function takeLeastAdvanced(
  groups: ReadonlyMap<string, readonly Card[]>,
  progress: ReadonlyMap<string, Progress>,
): Card[] {
  const open = [...groups].map(([key, cards]) => {
    const { done, total } = progress.get(key) ?? { done: 0, total: 0 };
    // A group without counted cards would divide 0 by 0, and NaN would lose every comparison.
    return { cards, done, total: Math.max(1, total), taken: 0 };
  });
  const order: Card[] = [];
  while (open.length > 0) {
    let next = open[0]!;
    for (const group of open) {
      if ((group.done + group.taken) / group.total < (next.done + next.taken) / next.total) next = group;
    }
    order.push(next.cards[next.taken]!);
    next.taken += 1;
    // Removing a used-up group keeps the index above in range and lets the loop end.
    if (next.taken === next.cards.length) open.splice(open.indexOf(next), 1);
  }
  return order;
}
