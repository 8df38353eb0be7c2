import { daysUntil } from "@/cards/content/cardDays";
import { ownEntry } from "@/cards/content/ownEntry";
import type { Card, Deck } from "@/cards/content/types";
import { MAX_BATCH } from "./batches";
import { dailyTarget } from "./dailyTarget";
import { BACKLOG_NEW_THRESHOLD, freeDayPlan, isOrdinaryDeck, NEW_CARDS_PER_DAY } from "./freeDayPlan";
import { countProgress, orderNewCards, type Progress, shareNewCards } from "./newCardOrder";
import { isFresh, studyCards } from "./planCards";
import type { StudyView } from "./studyState";

interface NewCardsInput {
  /** The new cards of the scope, as far as today's plan allows them at all. */
  fresh: readonly Card[];
  /** How far each deck of the scope has come; null for a single deck. */
  progress: ReadonlyMap<string, Progress> | null;
  /** Today's new cards of each deck. */
  introduced: ReadonlyMap<string, number>;
  introducedToday: number;
  reviewCount: number;
}

/** Today's new cards, each deck within its amount. */
export function queueNewCards(view: StudyView, now: number, input: NewCardsInput): readonly Card[] {
  const { fresh, progress, introduced, introducedToday, reviewCount } = input;
  const hasActivity = view.introducedCardIds !== undefined;
  const allowanceOf = newCardAllowance(view, now);
  const room = new Map(
    view.decks.map((deck) => {
      const already = hasActivity ? (introduced.get(deck.id) ?? 0) : introducedToday;
      return [deck.id, allowanceOf(deck) - already];
    }),
  );
  // Cut to size before the decks are interleaved: most new cards wait for another day.
  const open = fresh.filter((card) => (room.get(card.deckId) ?? 0) > 0);
  const ordered = orderNewCards(view, open, now).filter((card) => {
    const left = room.get(card.deckId)!;
    room.set(card.deckId, left - 1);
    return left > 0;
  });
  const cards = progress ? shareNewCards(view, progress, ordered, now) : ordered;
  if (hasActivity) return cards;

  // Without knowing which cards were studied, the ordinary decks draw on one pool.
  let pool = reviewCount > BACKLOG_NEW_THRESHOLD ? 0 : Math.max(0, NEW_CARDS_PER_DAY - introducedToday);
  const ordinary = new Set(
    view.decks.filter((deck) => isOrdinaryDeck(view, deck, now)).map((deck) => deck.id),
  );
  return cards.filter((card) => !ordinary.has(card.deckId) || pool-- > 0);
}

function newCardAllowance(view: StudyView, now: number): (deck: Deck) => number {
  const freeDay = freeDayPlan(view, now);
  return (deck) => {
    if (deck.examDate && daysUntil(deck.examDate, now) === 0) return 0;
    if (!isOrdinaryDeck(view, deck, now)) return dailyTarget(view, deck, now).newTarget;
    return freeDay ? (ownEntry(freeDay.shares, deck.id) ?? 0) : NEW_CARDS_PER_DAY;
  };
}

/** All new cards in the order of study, whatever the plan of the day. */
export function orderAllNewCards(
  view: StudyView,
  fresh: readonly Card[],
  progress: ReadonlyMap<string, Progress> | null,
  now: number,
): readonly Card[] {
  const ordered = orderNewCards(view, fresh, now);
  return progress ? shareNewCards(view, progress, ordered, now) : ordered;
}

/** A few more new cards for someone who is done with the day's. */
export function extraNewCards(
  view: StudyView,
  deckId: string | null,
  chapterId: string | null = null,
): string[] {
  const scope = studyCards(view, deckId, chapterId);
  const fresh = scope.filter(
    (card) =>
      isFresh(view.schedules.get(card.id)) && !(deckId === null && view.pausedNewDeckIds?.has(card.deckId)),
  );
  const progress = deckId === null ? countProgress(view, scope, (card) => card.deckId) : null;
  return orderAllNewCards(view, fresh, progress, Date.now())
    .slice(0, MAX_BATCH)
    .map((card) => card.id);
}
