import { cardCollection } from "@/cards/content/cardCollection";
import { endOfLocalDay, localDayKey } from "@/cards/content/cardDays";
import type { Card } from "@/cards/content/types";
import { groupBy } from "@/core/groupBy";
import { presentInBatches } from "./batches";
import { dailyTarget, studyDeckTargets } from "./dailyTarget";
import { waitingCount } from "./dueCards";
import { type Progress, takeLeastAdvanced } from "./newCardOrder";
import { orderAllNewCards, queueNewCards } from "./newCards";
import { currentStudyActivity, planFilter, preferencesFor, studyCards } from "./planCards";
import { byUrgency, isWaiting, type Review } from "./reviewOrder";
import type { StudyView } from "./studyState";

export interface TodayQueue {
  /** In the order of presentation. */
  cardIds: readonly string[];
  dueCount: number;
  newCount: number;
  /** Some due cards are left out by a time budget or by the choice of chapters. */
  trimmed: boolean;
  totalDueCount: number;
  /** Cards that come back later today. */
  waitingCount: number;
  remainingNew: number;
  remainingDue: number;
}

/**
 * The cards to study today, of all decks, one deck or one chapter. `extend` goes on beyond the
 * day's plan. `introducedToday` matters only where it is not known which cards those were.
 */
export function buildTodayQueue(
  view: StudyView,
  now: number,
  introducedToday: number,
  deckId: string | null = null,
  chapterId: string | null = null,
  extend = false,
): TodayQueue {
  const isOver = view.activityDay !== undefined && view.activityDay !== localDayKey(now);
  const isPlanned = planFilter(view, deckId);
  const { fresh, reviews, progress } = surveyScope(view, now, deckId, chapterId);
  const ready = reviews.filter(({ schedule }) => !isWaiting(schedule, now));
  const waiting = reviews.length - ready.length;
  const sorted = byUrgency(view, ready, now).map(({ card }) => card);
  const due = extend ? sorted : withinTime(view, sorted.filter(isPlanned), isPlanned, now);

  const introduced = introducedPerDeck(view, isPlanned, now);
  // Whoever opens a deck can go beyond its plan; today's number is the same wherever it is asked for.
  const heedsPause = deckId === null || !extend;
  const isOpen = (card: Card) =>
    (extend || isPlanned(card)) && !(heedsPause && view.pausedNewDeckIds?.has(card.deckId));
  const open = fresh.filter(isOpen);
  const shared = deckId === null ? progress : null;
  const newCards = extend
    ? orderAllNewCards(view, open, shared, now)
    : queueNewCards(view, now, {
        fresh: open,
        progress: shared,
        introduced,
        introducedToday: isOver ? 0 : introducedToday,
        reviewCount: reviews.length,
      });

  const merged = mergeInProportion(due, interleaveDecks(newCards, introduced));
  return {
    cardIds: presentInBatches(
      view,
      merged.map((card) => card.id),
      new Set(due.map((card) => card.id)),
      localDayKey(now),
    ),
    dueCount: due.length,
    newCount: newCards.length,
    trimmed: due.length < ready.length,
    totalDueCount: reviews.length,
    waitingCount: waiting,
    remainingNew: fresh.length - newCards.length,
    remainingDue: ready.length - due.length,
  };
}

/**
 * The scope's new cards, its reviews of the day with those that were brought forward, and how far
 * each deck has come. One look at every card: with 50,000 of them each further one is felt.
 */
function surveyScope(view: StudyView, now: number, deckId: string | null, chapterId: string | null) {
  const advance = new Set<string>();
  for (const target of studyDeckTargets(view, now, deckId).values()) {
    for (const id of target.advanceIds) advance.add(id);
  }
  for (const id of currentStudyActivity(view, now).reviewedCardIds) advance.delete(id);

  const dayEnd = endOfLocalDay(now);
  const fresh: Card[] = [];
  const reviews: Review[] = [];
  const progress = new Map<string, Progress>();
  for (const card of studyCards(view, deckId, chapterId)) {
    let deck = progress.get(card.deckId);
    if (!deck) progress.set(card.deckId, (deck = { done: 0, total: 0 }));
    deck.total += 1;
    const schedule = view.schedules.get(card.id);
    if (!schedule || schedule.state === "new") {
      fresh.push(card);
      continue;
    }
    deck.done += 1;
    if (schedule.due < dayEnd || advance.has(card.id)) reviews.push({ card, schedule });
  }
  return { fresh, reviews, progress };
}

/** A deck with a time budget keeps room in it for its new cards. */
function withinTime(
  view: StudyView,
  reviews: readonly Card[],
  isPlanned: (card: Card) => boolean,
  now: number,
): readonly Card[] {
  const room = new Map<string, number>();
  for (const deck of view.decks) {
    const { minutes } = preferencesFor(view, deck.id);
    if (minutes === null) continue;
    const { newTarget, newSeconds, reviewSeconds } = dailyTarget(view, deck, now);
    room.set(deck.id, Math.floor((minutes * 60 - newTarget * newSeconds) / reviewSeconds));
  }
  if (room.size === 0) return reviews;

  const activity = currentStudyActivity(view, now);
  const introduced = new Set(activity.introducedCardIds);
  const { byId } = cardCollection(view.cards);
  for (const id of activity.reviewedCardIds) {
    const card = byId.get(id);
    const left = card && room.get(card.deckId);
    if (left !== undefined && isPlanned(card!) && !introduced.has(id)) room.set(card!.deckId, left - 1);
  }
  return reviews.filter((card) => {
    const left = room.get(card.deckId);
    if (left === undefined) return true;
    room.set(card.deckId, left - 1);
    return left > 0;
  });
}

function introducedPerDeck(
  view: StudyView,
  isPlanned: (card: Card) => boolean,
  now: number,
): Map<string, number> {
  const { byId } = cardCollection(view.cards);
  const counts = new Map<string, number>();
  for (const id of currentStudyActivity(view, now).introducedCardIds) {
    const card = byId.get(id);
    if (card && isPlanned(card)) counts.set(card.deckId, (counts.get(card.deckId) ?? 0) + 1);
  }
  return counts;
}

function interleaveDecks(cards: readonly Card[], introduced: ReadonlyMap<string, number>): Card[] {
  const groups = groupBy(cards, (card) => card.deckId);
  const progress = new Map(
    [...groups].map(([deckId, group]) => {
      const done = introduced.get(deckId) ?? 0;
      return [deckId, { done, total: done + group.length }];
    }),
  );
  return takeLeastAdvanced(groups, progress);
}

/** Reviews and new cards alternate in proportion, a review first on a tie. */
function mergeInProportion(due: readonly Card[], fresh: readonly Card[]): Card[] {
  const merged: Card[] = [];
  let i = 0;
  let j = 0;
  while (i < due.length || j < fresh.length) {
    const takesDue = i < due.length && (j === fresh.length || i / due.length <= j / fresh.length);
    merged.push(takesDue ? due[i++]! : fresh[j++]!);
  }
  return merged;
}

/** Something of these decks was studied today, and nothing of them is left. */
export function scopeDayDone(view: StudyView, now: number, deckIds: ReadonlySet<string>): boolean {
  const { byId } = cardCollection(view.cards);
  const isOfDecks = (id: string) => deckIds.has(byId.get(id)?.deckId ?? "");
  const { introducedCardIds, reviewedCardIds } = currentStudyActivity(view, now);
  if (!reviewedCardIds.some(isOfDecks)) return false;
  const { cardIds } = buildTodayQueue(view, now, introducedCardIds.length);
  return !cardIds.some(isOfDecks) && waitingCount(view, now, deckIds) === 0;
}
