import type { studySummary } from "@/cards/scheduling/studySummary";
import { cardsStrings } from "@/core/texts/cardsStrings";

const texts = cardsStrings.study;

type Summary = NonNullable<ReturnType<typeof studySummary>>;

export function studyTodayLine({ target, reviews, estimatedMinutes, selected }: Summary): string {
  return target > 0 || reviews > 0 ? texts.today(target, reviews, estimatedMinutes, selected) : "";
}

/** Decks without a plan share the day's new cards, so the queue may hold fewer than a deck would take alone. */
export function withinQueue(summary: Summary, newCount: number): Summary {
  const { target, reviews, estimatedMinutes } = summary;
  if (newCount >= target) return summary;
  const share = (newCount + reviews) / (target + reviews);
  return { ...summary, target: newCount, estimatedMinutes: Math.ceil(estimatedMinutes * share) };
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
