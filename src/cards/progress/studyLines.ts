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
export function withinQueue(summary: Summary, { dueCount, newCount }: TodayQueue): Summary {
  const planned = summary.target + summary.reviews;
  const share = planned > 0 ? (newCount + dueCount) / planned : 0;
  const estimatedMinutes = Math.ceil(summary.estimatedMinutes * share);
  return { ...summary, target: newCount, reviews: dueCount, estimatedMinutes };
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
