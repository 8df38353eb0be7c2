/*
 * Records a review and takes it back. Both directions change the schedule and the log in one
 * transaction, so the two can't disagree. To undo, the caller must hold on to the returned log id
 * and the schedule from before the review.
 */
import { localDayKey } from "@/cards/content/cardDays";
import type { CardSchedule, ScheduleState } from "@/cards/content/types";
import { getDatabase } from "./cardsDatabase";
import { writeSchedule } from "./rowWrites";

/** The result is what undoes the review. */
export async function recordReview(
  schedule: CardSchedule,
  grade: number,
  previousState: ScheduleState,
  reviewedAt: number,
): Promise<number> {
  const database = await getDatabase();
  return database.transaction(async (runner) => {
    await writeSchedule(runner, schedule);
    // The day is noted beside the time because a later change of time zone would shift the day
    // computed from it.
    const { lastInsertRowId } = await runner.run(
      "INSERT INTO review_log (card_id, grade, reviewed_at, previous_state, day) VALUES (?, ?, ?, ?, ?)",
      [schedule.cardId, grade, reviewedAt, previousState, localDayKey(reviewedAt)],
    );
    return lastInsertRowId;
  });
}

/** Without a previous schedule the card is new again. */
export async function undoReview(
  logId: number,
  previous: CardSchedule | null,
  cardId: string,
): Promise<void> {
  const database = await getDatabase();
  await database.transaction(async (runner) => {
    // Deleting by log id leaves the card's other reviews in place.
    await runner.run("DELETE FROM review_log WHERE id = ?", [logId]);
    if (previous) await writeSchedule(runner, previous);
    else await runner.run("DELETE FROM schedules WHERE card_id = ?", [cardId]);
  });
}
