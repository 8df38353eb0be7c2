/*
 * Divides one daily allowance of new cards among the decks that have no exam ahead, time limit or
 * daily number of their own. freeDayPlan starts from the shares stored for today and hands out
 * only what is left to decks without one. Cards already begun today are charged against the
 * allowance, so a plan made late in the day does not grant them twice. freeDayRoom reads the
 * finished plan to tell what a further deck could get.
 */
import { cardCollection } from "@/cards/content/cardCollection";
import { daysUntil, endOfLocalDay, localDayKey } from "@/cards/content/cardDays";
import { ownEntry } from "@/cards/content/ownEntry";
import type { Deck } from "@/cards/content/types";
import { countProgress, examAhead, orderNewCards, shareNewCards } from "./newCardOrder";
import { currentStudyActivity, isFresh, planFilter, preferencesFor, studyCards } from "./planCards";
import { deferredNewOn, EMPTY_STUDY_STATE, type FreeDayPlan, type StudyView } from "./studyState";

export const NEW_CARDS_PER_DAY = 15;
export const BACKLOG_NEW_THRESHOLD = 25;

/** A deck without a plan of its own; all of them share the day's new cards. */
export function isOrdinaryDeck(view: StudyView, deck: Deck, now: number): boolean {
  const { minutes, newPerDay } = preferencesFor(view, deck.id);
  // A daily number of 0 is still a choice of its own, so only undefined keeps the deck among the
  // sharing ones.
  return examAhead(deck, now) === null && minutes === null && newPerDay === undefined;
}

/**
 * How the day's new cards are shared. A share holds all day; only a deck that comes later gets one
 * from what the others left. Null when it is not known what was studied today.
 */
export function freeDayPlan(view: StudyView, now: number): FreeDayPlan | null {
  if (!view.introducedCardIds) return null;
  const day = localDayKey(now);
  const study = view.study ?? EMPTY_STUDY_STATE;
  const stored = study.freeDay?.day === day ? study.freeDay : null;
  const deferred = deferredNewOn(study, day);
  const sharing = new Map(
    view.decks
      .filter((deck) => !deferred.has(deck.id) && isOrdinaryDeck(view, deck, now))
      .map((deck) => [deck.id, deck]),
  );
  const candidates = [...sharing.values()]
    .filter((deck) => {
      const isExamDay = deck.examDate !== null && daysUntil(deck.examDate, now) === 0;
      // A share of 0 counts as a share too: a deck that got nothing is not served again today.
      const hasShare = stored !== null && ownEntry(stored.shares, deck.id) !== undefined;
      return !hasShare && !isExamDay && !view.pausedNewDeckIds?.has(deck.id);
    })
    .flatMap((deck) => studyCards(view, deck.id).filter((card) => isFresh(view.schedules.get(card.id))));
  if (stored && candidates.length === 0) return stored;

  const planned = new Set(candidates.map((card) => card.deckId));
  const planCards = studyCards(view, null);
  const introduced = countIntroduced(view, sharing, now);
  const dayEnd = endOfLocalDay(now);
  // Decided once a day: a stored false stays false, even if more reviews fall due. Exactly 25 due
  // cards are not yet a backlog.
  const backlog =
    stored?.backlog ??
    planCards.filter(({ id }) => {
      const schedule = view.schedules.get(id);
      return schedule && schedule.state !== "new" && schedule.due < dayEnd;
    }).length > BACKLOG_NEW_THRESHOLD;

  let used = 0;
  if (stored) {
    // A share already covers the cards begun from it, so only newcomers add theirs. With stored
    // shares of 8 and 4 and a new deck that has begun 1, 13 are used and 2 remain. Shares of decks
    // that no longer take part are free again.
    for (const [deckId, share] of Object.entries(stored.shares)) if (sharing.has(deckId)) used += share;
    for (const deckId of planned) used += introduced.all.get(deckId) ?? 0;
  } else {
    for (const count of introduced.all.values()) used += count;
  }

  const budget = backlog ? 0 : Math.max(0, NEW_CARDS_PER_DAY - used);
  const progress = countProgress(view, planCards, (card) => card.deckId);
  const ordered = orderNewCards(view, candidates, now);
  const shares = new Map(Object.entries(stored?.shares ?? {}));
  // Sets a number for each newcomer before the loop below adds to it; cards begun today are part
  // of the share.
  for (const deckId of planned) shares.set(deckId, introduced.planned.get(deckId) ?? 0);
  for (const { deckId } of shareNewCards(view, progress, ordered, now, budget)) {
    shares.set(deckId, shares.get(deckId)! + 1);
  }
  return { day, backlog, shares: Object.fromEntries(shares) };
}

/** How many of the day's new cards a deck can have that comes now. */
export function freeDayRoom(view: StudyView, now: number): number {
  const plan = freeDayPlan(view, now);
  if (!plan || plan.backlog) return 0;
  const deferred = deferredNewOn(view.study ?? EMPTY_STUDY_STATE, plan.day);
  const sharing = view.decks.filter((deck) => !deferred.has(deck.id) && isOrdinaryDeck(view, deck, now));
  const used = sharing.reduce((sum, { id }) => sum + (ownEntry(plan.shares, id) ?? 0), 0);
  // Shares can add up to more than the allowance when many cards were begun before the plan, hence
  // the floor at 0.
  return Math.max(0, NEW_CARDS_PER_DAY - used);
}

/** The new cards that the sharing decks had today already, all of them and those of the plan. */
function countIntroduced(view: StudyView, sharing: ReadonlyMap<string, Deck>, now: number) {
  const all = new Map<string, number>();
  const planned = new Map<string, number>();
  const { byId } = cardCollection(view.cards);
  const isPlanned = planFilter(view, null);
  for (const id of currentStudyActivity(view, now).introducedCardIds) {
    const card = byId.get(id);
    if (!card || !sharing.has(card.deckId)) continue;
    all.set(card.deckId, (all.get(card.deckId) ?? 0) + 1);
    // Cards outside the plan use up the allowance but do not enter their deck's share.
    if (isPlanned(card)) planned.set(card.deckId, (planned.get(card.deckId) ?? 0) + 1);
  }
  return { all, planned };
}
