/*
 * Works out how many new cards and reviews a deck asks for today and holds that answer steady. A
 * stored target is handed back while its day and signature match; otherwise the amounts are
 * counted anew from schedules, today's activity and the exam date. prepareStudyDay collects the
 * targets into the study state, where the next call finds them as stored. The exam forecasts run
 * the same calculation with the stored targets emptied and another exam date put in.
 */
import { cardsInDeck } from "@/cards/content/cardCollection";
import { daysUntil, endOfLocalDay, localDayKey, startOfLocalDay } from "@/cards/content/cardDays";
import { cardChapterId } from "@/cards/content/chapters";
import { ownEntry } from "@/cards/content/ownEntry";
import type { Card, Deck } from "@/cards/content/types";
import { fnv1a32 } from "@/core/hash";
import { startOfDay } from "@/core/time/days";
import { currentRetrievability, retentionFor } from "./fsrs";
import { compareText, currentStudyActivity, isFresh, preferencesFor, studyCards } from "./planCards";
import {
  type DailyTarget,
  deferredNewOn,
  EMPTY_STUDY_STATE,
  type StudyPreferences,
  type StudyState,
  studySeconds,
  type StudyView,
} from "./studyState";

const DEFAULT_NEW_CARDS = 15;
const EXAM_PLAN_MIN_CARDS = 5;

/** Days before the exam in which nothing new is planned. */
export function reviewMargin(days: number): number {
  // Up to 4 days give 0, 5 to 9 give 1, and 10 or more give 2. A negative count, as for a deck
  // without an exam, gives 0.
  return Math.min(2, Math.floor(Math.max(0, days) / 5));
}

/** The deck's amounts for today. Once made they hold all day, whatever is studied meanwhile. */
export function dailyTarget(view: StudyView, deck: Deck, now: number): DailyTarget {
  const study = view.study ?? EMPTY_STUDY_STATE;
  const preferences = preferencesFor(view, deck.id);
  const day = localDayKey(now);
  const signature = targetSignature(view, deck, preferences);
  const stored = ownEntry(study.targets, deck.id);
  const isDeferred = deferredNewOn(study, day).has(deck.id);
  const isSame = stored?.signature === signature;
  // A deferred deck keeps its stored target only if that already says 0 new cards; otherwise it is
  // made again with newTarget 0.
  if (stored && isSame && stored.day === day && !(isDeferred && stored.newTarget !== 0)) return stored;

  const cards = studyCards(view, deck.id);
  const activity = currentStudyActivity(view, now);
  const introduced = new Set(activity.introducedCardIds);
  const reviewed = new Set(activity.reviewedCardIds);
  // Cards begun today still count as fresh, so a target remade at midday is the amount for the
  // whole day, not for what remains.
  const fresh = cards.filter(
    (card) => isFresh(view.schedules.get(card.id)) || introduced.has(card.id),
  ).length;
  const daysLeft = deck.examDate ? daysUntil(deck.examDate, now) : -1;
  const isExamAhead = daysLeft > 0;
  // The margin outlives the day as long as the signature holds. With 80 fresh cards and 10 days
  // left, the margin of 2 asks for 10 a day; next day 70 over 9 - 2 is 10 again, where a new
  // margin of 1 would change it to 9.
  const reviewDays = stored && isSame ? stored.reviewDays : reviewMargin(daysLeft);
  // A kept margin can use up all the days that are left, so the divisor stops at 1 and everything
  // fresh falls on today.
  const requiredNew = isExamAhead ? Math.ceil(fresh / Math.max(1, daysLeft - reviewDays)) : 0;

  const dayEnd = endOfLocalDay(now);
  const reviewCount = cards.filter((card) => {
    const schedule = view.schedules.get(card.id);
    if (!schedule || schedule.state === "new" || introduced.has(card.id)) return false;
    // A card reviewed today may have moved to a later day, but it still belongs to today's amount.
    return schedule.due < dayEnd || reviewed.has(card.id);
  }).length;
  const advanceIds = isExamAhead ? advanceReviews(view, deck, cards, daysLeft, now) : [];

  const seconds = studySeconds(study);
  const base = isExamAhead ? requiredNew : (preferences.newPerDay ?? DEFAULT_NEW_CARDS);
  // A time limit replaces the base altogether, even the number the exam requires; newTarget can
  // then be lower than requiredNew.
  const wanted =
    preferences.minutes === null
      ? base
      : newCardsInTime(preferences.minutes, (reviewCount + advanceIds.length) * seconds.review, seconds.new);
  return {
    day,
    signature,
    newTarget: isDeferred ? 0 : Math.min(fresh, wanted),
    requiredNew,
    reviewCount,
    advanceIds,
    newSeconds: seconds.new,
    reviewSeconds: seconds.review,
    reviewDays,
  };
}

function newCardsInTime(minutes: number, reviewSeconds: number, newSeconds: number): number {
  // 10 minutes with 300 seconds of reviews and 60 seconds a new card leave room for 5. Reviews
  // that fill the time give 0.
  return Math.max(0, Math.floor((minutes * 60 - reviewSeconds) / newSeconds));
}

/** The cards that would be forgotten by the exam, weakest first, spread over the days that are left. */
function advanceReviews(
  view: StudyView,
  deck: Deck,
  cards: readonly Card[],
  daysLeft: number,
  now: number,
): string[] {
  const examStart = startOfDay(deck.examDate!);
  // Cards due before the exam come up by themselves, so only those due from then on are looked at.
  const from = Math.max(endOfLocalDay(now), examStart);
  const today = startOfLocalDay(now);
  const retention = retentionFor(deck.examDate, now);
  const weak: { id: string; recall: number }[] = [];
  for (const { id } of cards) {
    const schedule = view.schedules.get(id);
    // A card seen today is passed over, and so is one without a last review, since now stands in
    // for it.
    if (schedule?.state !== "review" || schedule.due < from || (schedule.lastReview ?? now) >= today)
      continue;
    const recall = currentRetrievability(schedule, examStart);
    if (recall < retention) weak.push({ id, recall });
  }
  weak.sort((a, b) => a.recall - b.recall || compareText(a.id, b.id));
  // Rounded up: 10 weak cards with 4 days left put 3 on today.
  return weak.slice(0, Math.ceil(weak.length / Math.max(1, daysLeft))).map(({ id }) => id);
}

/**
 * Names what may change a target within the day. The review order is left out, so switching it
 * does not remake the amounts.
 */
function targetSignature(view: StudyView, deck: Deck, preferences: StudyPreferences): string {
  const { minutes, chapters, order, newPerDay } = preferences;
  const { count, sum, mix } = planCardsPrint(view, deck, preferences);
  return JSON.stringify([deck.examDate, { minutes, chapters, order, newPerDay }, count, sum, mix]);
}

interface CardsPrint {
  /** What the print was made with, besides the cards. */
  from: readonly unknown[];
  count: number;
  sum: number;
  mix: number;
}

// Hashing every card is the costly part; the lists of untouched decks stay the same ones.
const prints = new WeakMap<readonly Card[], CardsPrint>();

function planCardsPrint(view: StudyView, deck: Deck, { chapters }: StudyPreferences): CardsPrint {
  const deckCards = cardsInDeck(view.cards, deck.id);
  const from = [deck.pack, deck.chapters, chapters];
  const known = prints.get(deckCards);
  // Compared by identity: a deck's chapters or pack must be replaced, not changed in place, or the
  // old print is returned.
  if (known?.from.every((part, index) => part === from[index])) return known;

  const cards = studyCards(view, deck.id);
  let sum = 0;
  let mix = 0;
  for (const card of cards) {
    const hash = fnv1a32(`${card.id}:${cardChapterId(card, deck) ?? ""}`);
    // Sum and xor do not depend on the order of the cards, so a mere reordering keeps the
    // signature.
    sum = (sum + hash) >>> 0;
    mix ^= hash;
  }
  const print = { from, count: cards.length, sum, mix };
  prints.set(deckCards, print);
  return print;
}

export function studyDeckTargets(
  view: StudyView,
  now: number,
  deckId: string | null = null,
): Map<string, DailyTarget> {
  const decks = deckId === null ? view.decks : view.decks.filter((deck) => deck.id === deckId);
  return new Map(decks.map((deck) => [deck.id, dailyTarget(view, deck, now)]));
}

/** The study state with today's targets; the same record when they stand there already. */
export function prepareStudyDay(view: StudyView, now: number): StudyState {
  const study = view.study ?? EMPTY_STUDY_STATE;
  const targets = studyDeckTargets(view, now);
  // The size check catches targets of decks that are gone. The identity check works because
  // dailyTarget returns the stored object itself when it still holds.
  const isSame =
    targets.size === Object.keys(study.targets).length &&
    [...targets].every(([deckId, target]) => ownEntry(study.targets, deckId) === target);
  return isSame ? study : { ...study, targets: Object.fromEntries(targets) };
}

/** None once every card was begun, even if today: the days to come bring no new one. */
function newForExam(view: StudyView, deck: Deck, examDate: string, now: number): number {
  if (!studyCards(view, deck.id).some((card) => isFresh(view.schedules.get(card.id)))) return 0;
  // Without the stored targets, neither today's fixed amounts nor an old review margin can colour
  // the forecast.
  const study = { ...(view.study ?? EMPTY_STUDY_STATE), targets: {} };
  return dailyTarget({ ...view, study }, { ...deck, examDate }, now).requiredNew;
}

/** New cards a day that an exam on that date would ask for; null when it is not ahead. */
export function examDailyNew(view: StudyView, deck: Deck, examDate: string, now: number): number | null {
  return daysUntil(examDate, now) <= 0 ? null : newForExam(view, deck, examDate, now);
}

/** What all exams ahead ask for together; `examDates` replaces the decks' own. */
export function examDailyLoad(
  view: StudyView,
  now: number,
  examDates: ReadonlyMap<string, string | null> = new Map(),
): { cards: number; decks: number } {
  let cards = 0;
  let decks = 0;
  for (const deck of view.decks) {
    // A null in the map means no exam for that deck, so has is asked first; a plain fallback would
    // bring the deck's own date back.
    const examDate = examDates.has(deck.id) ? examDates.get(deck.id)! : deck.examDate;
    if (!examDate || daysUntil(examDate, now) <= 0) continue;
    decks += 1;
    cards += newForExam(view, deck, examDate, now);
  }
  return { cards, decks };
}

/** A deck that is worth an exam date. */
export function offersExamPlan(view: StudyView, deck: Deck): boolean {
  if (deck.examDate) return false;
  const cards = cardsInDeck(view.cards, deck.id);
  return cards.length >= EXAM_PLAN_MIN_CARDS || cards.some((card) => !isFresh(view.schedules.get(card.id)));
}
