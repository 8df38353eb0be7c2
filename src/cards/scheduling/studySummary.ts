/*
 * Gathers the figures that describe a deck's study day, or that of one chapter in it. The numbers
 * come from two scopes: `total` and `fresh` follow the chapter, while the target, reviews, cards
 * learned today and minutes are those of the deck. The target from `dailyTarget` supplies the
 * seconds per card, so both time estimates differ only in their number of new cards.
 */
import { daysUntil } from "@/cards/content/cardDays";
import { dailyTarget } from "./dailyTarget";
import { currentStudyActivity, isFresh, preferencesFor, studyCards } from "./planCards";
import type { StudyView } from "./studyState";

interface StudySummary {
  total: number;
  fresh: number;
  learnedToday: number;
  target: number;
  reviews: number;
  required: number;
  /** Until the exam; −1 without one. */
  days: number;
  neededMinutes: number;
  examPassed: boolean;
  /** Cards that the exam asks for today and the plan leaves out. */
  shortfall: number;
  estimatedMinutes: number;
  /** The user chose chapters. */
  selected: boolean;
  inPlan: boolean;
}

/** The state of a deck, or of one of its chapters; null when there is no such deck. */
export function studySummary(
  view: StudyView,
  deckId: string,
  now: number,
  chapterId: string | null = null,
): StudySummary | null {
  const deck = view.decks.find(({ id }) => id === deckId);
  if (!deck) return null;
  const target = dailyTarget(view, deck, now);
  const { newTarget, requiredNew, newSeconds, reviewSeconds } = target;
  const scope = studyCards(view, deckId, chapterId);
  const planIds = new Set(studyCards(view, deckId).map((card) => card.id));
  const fresh = scope.filter((card) => isFresh(view.schedules.get(card.id))).length;
  // Today's activity can name cards of other decks, so only ids from this deck count.
  const learnedToday = currentStudyActivity(view, now).introducedCardIds.filter((id) =>
    planIds.has(id),
  ).length;
  const reviews = target.reviewCount + target.advanceIds.length;
  // Rounded up to whole minutes: 10 new cards at 45 seconds and 20 reviews at 20 make 850 seconds,
  // so 15 minutes.
  const minutesFor = (newCards: number) => Math.ceil((newCards * newSeconds + reviews * reviewSeconds) / 60);
  const left = (amount: number) => Math.max(0, amount - learnedToday);
  const days = deck.examDate ? daysUntil(deck.examDate, now) : -1;
  const { chapters } = preferencesFor(view, deckId);
  // For `shortfall`, take 10 fresh cards, 8 required, 5 planned and 2 learned today: 6 are still
  // asked for, 3 still planned, so 3 are missing.
  return {
    total: scope.length,
    fresh,
    learnedToday,
    target: newTarget,
    reviews,
    required: requiredNew,
    days,
    neededMinutes: minutesFor(requiredNew),
    examPassed: deck.examDate !== null && days < 0,
    shortfall: Math.max(0, Math.min(fresh, left(requiredNew)) - left(newTarget)),
    estimatedMinutes: minutesFor(newTarget),
    selected: chapters !== null,
    inPlan: chapterId === null || chapters === null || chapters.includes(chapterId),
  };
}
