import { freeReviewCards, scopeSnapshot, scopeTodayIds } from "@/cards/progress/reviewScope";
import { deckSnapshot, studySnapshot } from "@/cards/progress/studySnapshot";
import { presentFreePractice } from "@/cards/scheduling/batches";
import { actualDueReviewIds, countWaiting, nextDueDay, scopedCards } from "@/cards/scheduling/dueCards";
import { extraNewCards } from "@/cards/scheduling/newCards";
import { isFresh, studyCards } from "@/cards/scheduling/planCards";
import { buildTodayQueue } from "@/cards/scheduling/todayQueue";
import type { CardsState } from "@/cards/store/cardsState";

/** What a visit of the review is about. */
export interface ReviewTarget {
  deckId: string | null;
  chapterId: string | null;
  /** The decks of the subject that the cards tab shows; null for no limit. */
  scope: ReadonlySet<string> | null;
  /** Of a deck of mistakes: all decks of its subject. */
  subjectDecks?: ReadonlySet<string>;
}

/**
 * Today's plan, extra new cards, what lies beyond the plan, or practice without grades. A reminder calls for what is
 * due now.
 */
export type BatchKind = "today" | "more" | "extend" | "free" | "due";

const snapshotFor = (state: CardsState, { deckId }: ReviewTarget) =>
  deckId ? deckSnapshot(state, deckId) : studySnapshot(state);

/** All that there is of a kind, not yet cut to one sitting. */
export function reviewCandidates(
  state: CardsState,
  target: ReviewTarget,
  kind: BatchKind,
  now: number,
): readonly string[] {
  const { deckId, chapterId, scope } = target;
  const whole = snapshotFor(state, target);
  if (kind === "free") {
    const ids = freeReviewCards(scopeSnapshot(whole, scope), deckId, chapterId);
    return presentFreePractice(whole, ids, `${now}:${Math.random()}`);
  }
  if (kind === "more") return extraNewCards(scopeSnapshot(whole, scope), deckId, chapterId);
  if (kind === "due") return actualDueReviewIds(whole, now, deckId, chapterId);
  const extend = kind === "extend";
  if (scope) return scopeTodayIds(whole, now, state.introducedToday, scope, extend);
  return buildTodayQueue(whole, now, state.introducedToday, deckId, chapterId, extend).cardIds;
}

/** How a visit can go on after a sitting. */
export interface WaysOn {
  /** Cards that are left of the day's plan, whatever has been studied here. */
  today: number;
  /** Cards that were just forgotten and come back later today. */
  waiting: number;
  /** Once today's mistakes are done: what is left today of their subject. */
  inSubject: number;
  /** Once a deck is done: what is left today of all decks. */
  elsewhere: number;
  /** The others are offered once today's cards are done. */
  more: number;
  beyond: boolean;
  free: boolean;
  next: { daysAhead: number; count: number } | null;
}

export function waysOn(state: CardsState, target: ReviewTarget, now: number): WaysOn {
  const candidates = (kind: BatchKind) => reviewCandidates(state, target, kind, now);
  const { deckId, chapterId, scope, subjectDecks } = target;
  const scoped = scopeSnapshot(snapshotFor(state, target), scope);
  const today = candidates("today").length;
  const waiting = countWaiting(scoped, studyCards(scoped, deckId, chapterId), now);
  if (today > 0)
    return { today, waiting, inSubject: 0, elsewhere: 0, more: 0, beyond: false, free: false, next: null };
  const leftIn = (decks: ReadonlySet<string> | null) =>
    reviewCandidates(state, { deckId: null, chapterId: null, scope: decks }, "today", now).length;
  return {
    today,
    waiting,
    inSubject: subjectDecks ? leftIn(subjectDecks) : 0,
    elsewhere: deckId ? leftIn(null) : 0,
    more: candidates("more").length,
    beyond: candidates("extend").some((id) => !isFresh(state.schedules.get(id))),
    free: scopedCards(scoped, deckId, chapterId).length > 0,
    next: nextDueDay(scoped, now, deckId, chapterId),
  };
}
