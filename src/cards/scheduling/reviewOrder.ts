/*
 * Tells which studied cards are due or still waiting, and sorts reviews for presentation.
 * `byUrgency` works out each deck's exam distance once, looks it up for each review, and sorts by
 * that distance, then by recall at `now`, then by card id. The array passed in keeps its own
 * order, because the sort runs on mapped copies.
 */
import { daysUntil } from "@/cards/content/cardDays";
import type { Card, CardSchedule, Deck } from "@/cards/content/types";
import { currentRetrievability, EXAM_WINDOW_DAYS } from "./fsrs";
import { compareText } from "./planCards";
import type { StudyView } from "./studyState";

/** A card that was met before. */
export interface Review {
  card: Card;
  schedule: CardSchedule;
}

/** Learned a moment ago, and due again later. */
export function isWaiting({ state, due }: CardSchedule, now: number): boolean {
  return (state === "learning" || state === "relearning") && due > now;
}

export function isDueBefore(schedule: CardSchedule | undefined, time: number): schedule is CardSchedule {
  return schedule !== undefined && schedule.state !== "new" && schedule.due < time;
}

/** The nearest exam first, then the weakest memory. */
export function byUrgency(view: StudyView, reviews: readonly Review[], now: number): Review[] {
  const urgency = new Map(view.decks.map((deck) => [deck.id, examUrgency(deck, now)]));
  return reviews
    .map((review) => ({
      review,
      urgency: urgency.get(review.card.deckId) ?? Infinity,
      recall: currentRetrievability(review.schedule, now),
    }))
    .sort(
      (a, b) =>
        (a.urgency === b.urgency ? 0 : a.urgency - b.urgency) ||
        a.recall - b.recall ||
        compareText(a.review.card.id, b.review.card.id),
    )
    .map(({ review }) => review);
}

/**
 * Days to an exam, 0 on the day itself. A past exam, a missing one or one beyond
 * `EXAM_WINDOW_DAYS` gives Infinity, so such decks rank after the others and among themselves by
 * recall.
 */
function examUrgency(deck: Deck, now: number): number {
  const days = deck.examDate ? daysUntil(deck.examDate, now) : -1;
  return days >= 0 && days <= EXAM_WINDOW_DAYS ? days : Infinity;
}
