import type { Deck } from "@/cards/content/types";
import { dailyTarget } from "@/cards/scheduling/dailyTarget";
import { examPace } from "@/cards/scheduling/studyPace";
import { studyMinutes, type StudyState, type StudyView } from "@/cards/scheduling/studyState";
import type { studySummary } from "@/cards/scheduling/studySummary";
import type { TodayQueue } from "@/cards/scheduling/todayQueue";
import { cardsStrings } from "@/core/texts/cardsStrings";

const texts = cardsStrings.study;

type Summary = NonNullable<ReturnType<typeof studySummary>>;

export function studyTodayLine({ target, reviews, estimatedMinutes, selected }: Summary): string {
  return target > 0 || reviews > 0 ? texts.today(target, reviews, estimatedMinutes, selected) : "";
}

/**
 * What is left of the day's plan, as the queue has it: without the cards that were done today, and with the deck's
 * part of the new cards that decks without a plan share.
 */
export function withinQueue(
  summary: Summary,
  { dueCount, newCount }: TodayQueue,
  study?: StudyState,
): Summary {
  const estimatedMinutes = studyMinutes(study, newCount, dueCount);
  return { ...summary, target: newCount, reviews: dueCount, estimatedMinutes };
}

/** What the exam's date means for the new cards; empty without an exam ahead, or when none is planned today. */
export function examPaceLine(
  view: StudyView,
  deck: Deck,
  { days, fresh, learnedToday }: Summary,
  now: number,
): string {
  const { newTarget, reviewDays } = dailyTarget(view, deck, now);
  if (!examPace(view, deck.id, now) || days < 1 || newTarget === 0) return "";
  const fits = newTarget * Math.max(1, days - reviewDays) >= fresh + learnedToday;
  return cardsStrings.examPace(fresh, newTarget, fits, Math.min(reviewDays, days - 1));
}

/** Where a deck stands against its exam, or against the minutes that the user gives it each day. */
export function studyStatusLine(
  { examPassed, days, shortfall, neededMinutes, fresh }: Summary,
  budget: number | null,
): string {
  if (examPassed) return texts.examPassed;
  if (days === 0) return texts.examToday;
  if (shortfall > 0) return texts.shortfall(neededMinutes, days);
  if (budget !== null && neededMinutes > budget) return texts.reviewsOverBudget(neededMinutes);
  return days > 0 && fresh > 0 ? texts.onTrack : "";
}
