import { groupBy } from "@/core/groupBy";
import { cardCollection, cardsInDeck } from "../content/cardCollection";
import { daysUntil, endOfLocalDay, localDayKey } from "../content/cardDays";
import { cardChapterId } from "../content/chapters";
import type { Card, CardSchedule, Deck } from "../content/types";
import { MAX_BATCH, presentInBatches } from "./batches";
import { dailyTarget, studyDeckTargets } from "./dailyTarget";
import { BACKLOG_NEW_THRESHOLD, freeDayPlan, isOrdinaryDeck, NEW_CARDS_PER_DAY } from "./freeDayPlan";
import { currentRetrievability, EXAM_WINDOW_DAYS } from "./fsrs";
import { orderNewCards, shareNewCards, takeLeastAdvanced } from "./newCardOrder";
import { compareText, currentStudyActivity, isFresh, preferencesFor, studyCards } from "./planCards";
import { ownEntry, type StudyView } from "./studyState";

const SECONDS_PER_CARD = 9;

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
  const scope = studyCards(view, deckId, chapterId);
  const planIds = new Set((chapterId === null ? scope : studyCards(view, deckId)).map((card) => card.id));
  const reviews = dayReviews(view, scope, deckId, now);
  const waiting = new Set(reviews.filter((card) => isWaiting(view.schedules.get(card.id), now)));
  const due = queueReviews(
    view,
    reviews.filter((card) => !waiting.has(card) && (extend || planIds.has(card.id))),
    planIds,
    now,
    extend,
  );
  const fresh = scope.filter((card) => isFresh(view.schedules.get(card.id)));
  const introduced = introducedPerDeck(view, planIds, now);
  const newCards = queueNewCards(view, now, {
    candidates: orderCandidates(view, scope, fresh, deckId, now),
    planIds,
    introduced,
    introducedToday: isOver ? 0 : introducedToday,
    reviewCount: reviews.length,
    extend,
  });
  const merged = mergeInProportion(due, interleaveDecks(newCards, introduced));
  const dueIds = new Set(due.map((card) => card.id));
  return {
    cardIds: presentInBatches(
      view,
      merged.map((card) => card.id),
      dueIds,
      localDayKey(now),
    ),
    dueCount: due.length,
    newCount: newCards.length,
    trimmed: due.length + waiting.size < reviews.length,
    totalDueCount: reviews.length,
    waitingCount: waiting.size,
    remainingNew: fresh.length - newCards.length,
    remainingDue: reviews.length - waiting.size - due.length,
  };
}

/** Learned a moment ago, and due again later today. */
function isWaiting(schedule: CardSchedule | undefined, now: number): boolean {
  return (schedule?.state === "learning" || schedule?.state === "relearning") && schedule.due > now;
}

function isDueBefore(schedule: CardSchedule | undefined, time: number): boolean {
  return schedule !== undefined && schedule.state !== "new" && schedule.due < time;
}

/** The due reviews and those that were brought forward, the nearest exam and the weakest first. */
function dayReviews(view: StudyView, scope: readonly Card[], deckId: string | null, now: number): Card[] {
  const advance = new Set<string>();
  for (const target of studyDeckTargets(view, now, deckId).values()) {
    for (const id of target.advanceIds) advance.add(id);
  }
  const reviewed = new Set(currentStudyActivity(view, now).reviewedCardIds);
  const dayEnd = endOfLocalDay(now);
  const reviews = scope.filter((card) => {
    const schedule = view.schedules.get(card.id);
    if (isDueBefore(schedule, dayEnd)) return true;
    return !isFresh(schedule) && advance.has(card.id) && !reviewed.has(card.id);
  });
  return byUrgency(view, reviews, now);
}

function byUrgency(view: StudyView, cards: readonly Card[], now: number): Card[] {
  const urgency = new Map(view.decks.map((deck) => [deck.id, examUrgency(deck, now)]));
  return cards
    .map((card) => ({
      card,
      urgency: urgency.get(card.deckId) ?? Infinity,
      recall: currentRetrievability(view.schedules.get(card.id)!, now),
    }))
    .sort(
      (a, b) =>
        (a.urgency === b.urgency ? 0 : a.urgency - b.urgency) ||
        a.recall - b.recall ||
        compareText(a.card.id, b.card.id),
    )
    .map(({ card }) => card);
}

function examUrgency(deck: Deck, now: number): number {
  const days = deck.examDate ? daysUntil(deck.examDate, now) : -1;
  return days >= 0 && days <= EXAM_WINDOW_DAYS ? days : Infinity;
}

/** A deck with a time budget keeps room in it for its new cards. */
function queueReviews(
  view: StudyView,
  reviews: readonly Card[],
  planIds: ReadonlySet<string>,
  now: number,
  extend: boolean,
): readonly Card[] {
  if (extend) return reviews;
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
    const deckId = byId.get(id)?.deckId ?? "";
    const left = room.get(deckId);
    if (left !== undefined && planIds.has(id) && !introduced.has(id)) room.set(deckId, left - 1);
  }
  return reviews.filter((card) => {
    const left = room.get(card.deckId);
    if (left === undefined) return true;
    room.set(card.deckId, left - 1);
    return left > 0;
  });
}

function introducedPerDeck(view: StudyView, planIds: ReadonlySet<string>, now: number): Map<string, number> {
  const { byId } = cardCollection(view.cards);
  const counts = new Map<string, number>();
  for (const id of currentStudyActivity(view, now).introducedCardIds) {
    const deckId = byId.get(id)?.deckId;
    if (deckId !== undefined && planIds.has(id)) counts.set(deckId, (counts.get(deckId) ?? 0) + 1);
  }
  return counts;
}

function orderCandidates(
  view: StudyView,
  scope: readonly Card[],
  fresh: readonly Card[],
  deckId: string | null,
  now: number,
): readonly Card[] {
  if (deckId !== null) return orderNewCards(view, fresh, now);
  const open = fresh.filter((card) => !view.pausedNewDeckIds?.has(card.deckId));
  return shareNewCards(view, scope, orderNewCards(view, open, now), now);
}

interface NewCardsInput {
  candidates: readonly Card[];
  planIds: ReadonlySet<string>;
  introduced: ReadonlyMap<string, number>;
  introducedToday: number;
  reviewCount: number;
  extend: boolean;
}

function queueNewCards(view: StudyView, now: number, input: NewCardsInput): readonly Card[] {
  const { candidates, planIds, introduced, introducedToday, reviewCount, extend } = input;
  if (extend) return candidates;
  const hasActivity = view.introducedCardIds !== undefined;
  const freeDay = freeDayPlan(view, now);
  const room = new Map<string, number>();
  const ordinary = new Set<string>();
  for (const deck of view.decks) {
    const isOrdinary = isOrdinaryDeck(view, deck, now);
    if (isOrdinary) ordinary.add(deck.id);
    const isExamDay = deck.examDate !== null && daysUntil(deck.examDate, now) === 0;
    const allowance = !isOrdinary
      ? dailyTarget(view, deck, now).newTarget
      : freeDay
        ? (ownEntry(freeDay.shares, deck.id) ?? 0)
        : NEW_CARDS_PER_DAY;
    const already = hasActivity ? (introduced.get(deck.id) ?? 0) : introducedToday;
    room.set(deck.id, isExamDay ? 0 : allowance - already);
  }

  // Without knowing which cards were studied, the ordinary decks draw on one pool.
  let pool = hasActivity
    ? Infinity
    : reviewCount > BACKLOG_NEW_THRESHOLD
      ? 0
      : Math.max(0, NEW_CARDS_PER_DAY - introducedToday);
  return candidates.filter((card) => {
    const left = room.get(card.deckId) ?? 0;
    if (!planIds.has(card.id) || left <= 0) return false;
    if (ordinary.has(card.deckId)) {
      if (pool <= 0) return false;
      pool -= 1;
    }
    room.set(card.deckId, left - 1);
    return true;
  });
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

/** The cards of all decks or one, without any choice of chapters. */
export function scopedCards(view: StudyView, deckId: string | null, chapterId: string | null): Card[] {
  const decks = new Map(view.decks.map((deck) => [deck.id, deck]));
  const cards = deckId === null ? view.cards : cardsInDeck(view.cards, deckId);
  return cards.filter((card) => {
    const deck = decks.get(card.deckId);
    return deck !== undefined && (chapterId === null || cardChapterId(card, deck) === chapterId);
  });
}

/** What is due right now, whatever the plan says. */
export function actualDueReviewIds(
  view: StudyView,
  now: number,
  deckId: string | null = null,
  chapterId: string | null = null,
): string[] {
  const dayEnd = endOfLocalDay(now);
  const due = scopedCards(view, deckId, chapterId).filter(({ id }) => {
    const schedule = view.schedules.get(id);
    return isDueBefore(schedule, dayEnd) && !isWaiting(schedule, now);
  });
  const ids = byUrgency(view, due, now).map((card) => card.id);
  return presentInBatches(view, ids, new Set(ids), localDayKey(now));
}

/** A few more new cards for someone who is done with the day's. */
export function extraNewCards(
  view: StudyView,
  deckId: string | null,
  chapterId: string | null = null,
): string[] {
  const now = Date.now();
  const scope = studyCards(view, deckId, chapterId);
  const fresh = scope.filter((card) => isFresh(view.schedules.get(card.id)));
  return orderCandidates(view, scope, fresh, deckId, now)
    .slice(0, MAX_BATCH)
    .map((card) => card.id);
}

/** The next day after today on which cards are due. */
export function nextDueDay(
  view: StudyView,
  now: number,
  deckId: string | null = null,
  chapterId: string | null = null,
): { daysAhead: number; count: number } | null {
  const dayEnd = endOfLocalDay(now);
  const later = scopedCards(view, deckId, chapterId)
    .map(({ id }) => view.schedules.get(id))
    .filter((schedule) => schedule !== undefined && schedule.state !== "new" && schedule.due >= dayEnd)
    .map((schedule) => schedule!.due)
    .filter((due) => !Number.isNaN(new Date(due).getTime()));
  if (later.length === 0) return null;
  const first = later.reduce((a, b) => Math.min(a, b));
  const end = endOfLocalDay(first);
  return { daysAhead: daysUntil(localDayKey(first), now), count: later.filter((due) => due < end).length };
}

export function waitingCount(view: StudyView, now: number, deckIds?: ReadonlySet<string>): number {
  const dayEnd = endOfLocalDay(now);
  return studyCards(view, null).filter((card) => {
    const schedule = view.schedules.get(card.id);
    if (deckIds && !deckIds.has(card.deckId)) return false;
    return isWaiting(schedule, now) && schedule!.due < dayEnd;
  }).length;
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

/** New cards a day until the exam; null when there is no exam or nothing new is left. */
export function examPace(
  view: StudyView,
  deckId: string,
  now: number,
): { perDay: number; newCount: number } | null {
  const deck = view.decks.find(({ id }) => id === deckId);
  if (!deck?.examDate || daysUntil(deck.examDate, now) < 0) return null;
  const newCount = cardsInDeck(view.cards, deckId).filter((card) =>
    isFresh(view.schedules.get(card.id)),
  ).length;
  return newCount === 0 ? null : { perDay: dailyTarget(view, deck, now).requiredNew, newCount };
}

export function newCardsPerDay(view: StudyView, now: number): number {
  let required = 0;
  for (const target of studyDeckTargets(view, now).values()) required += target.requiredNew;
  return Math.max(NEW_CARDS_PER_DAY, required);
}

export function estimatedMinutes(count: number): number {
  return count <= 0 ? 0 : Math.max(1, Math.ceil((count * SECONDS_PER_CARD) / 60));
}

export function deckDueCount(view: StudyView, deckId: string, now: number): number {
  const dayEnd = endOfLocalDay(now);
  return cardsInDeck(view.cards, deckId).filter(({ id }) => isDueBefore(view.schedules.get(id), dayEnd))
    .length;
}
