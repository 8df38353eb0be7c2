import { cardsInDeck } from "@/cards/content/cardCollection";
import { daysUntil } from "@/cards/content/cardDays";
import { dailyTarget, studyDeckTargets } from "./dailyTarget";
import { NEW_CARDS_PER_DAY } from "./freeDayPlan";
import { isFresh } from "./planCards";
import type { StudyView } from "./studyState";

const SECONDS_PER_CARD = 9;

/** The deck's new cards, and how many of them its exam asks for each day; null when there is nothing to pace. */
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

/** How many new cards a day the exams ahead ask for, or else the day's usual number. */
export function newCardsPerDay(view: StudyView, now: number): number {
  const required = [...studyDeckTargets(view, now).values()].reduce(
    (sum, target) => sum + target.requiredNew,
    0,
  );
  return Math.max(NEW_CARDS_PER_DAY, required);
}

/** For a quick look through known cards. The day's plan counts with the user's own speed: see `studyMinutes`. */
export function estimatedMinutes(count: number): number {
  return count <= 0 ? 0 : Math.max(1, Math.ceil((count * SECONDS_PER_CARD) / 60));
}
