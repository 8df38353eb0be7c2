/*
 * Records an answer to a card and takes one back. Both operations run in the store's turn and
 * write to the database before they show the schedule and the day's activity, so an answer that
 * fails to save is not shown. What `grade` returns is what `undoGrade` later needs to restore the
 * earlier state.
 */
import { cardCollection } from "@/cards/content/cardCollection";
import { startOfLocalDay } from "@/cards/content/cardDays";
import type { CardSchedule } from "@/cards/content/types";
import { readStudyActivity } from "@/cards/database/readCards";
import { recordReview, undoReview } from "@/cards/database/reviewWrites";
import { newSchedule, reviewSchedule, type ReviewGrade } from "@/cards/scheduling/fsrs";
import { noteWorkTab } from "@/cards/settings/workTab";
import type { StoreParts } from "./storeParts";

/** An answer, with what it takes to undo it. */
export interface GradeResult {
  logId: number;
  /**
   * Null when the card had no schedule before this answer.
   */
  previous: CardSchedule | null;
  next: CardSchedule;
  cardId: string;
  examDate: string | null;
}

export type GradingOperations = ReturnType<typeof createGradingOperations>;

export function createGradingOperations({ core, plan }: StoreParts) {
  return {
    /** Fails with "missing_card", or with "stale_card" when the card is no longer the one shown. */
    async grade(cardId: string, grade: ReviewGrade): Promise<GradeResult> {
      // Read before waiting for a turn, so this is the card as it was when the answer was given.
      // If an edit ahead in the queue raises its version from 1 to 2, the answer is refused below.
      const shown = cardCollection(core.allCards()).byId.get(cardId);
      if (!shown) throw new Error("missing_card");
      return core.inTurn(async () => {
        const time = core.now();
        // Must come before the answer is recorded, so that the day's plan still counts this card
        // as new.
        plan.planDay(time);
        const card = core.findCard(cardId);
        // A card that was deleted in the meantime has no version and ends here too.
        if (card?.version !== shown.version) throw new Error("stale_card");
        const previous = core.state.get().schedules.get(cardId) ?? null;
        const base = previous ?? newSchedule(cardId, time);
        const examDate = core.findDeck(card.deckId)?.examDate ?? null;
        const next = reviewSchedule(base, grade, time, { examDate });
        // Logs the state from before the answer. If this throws, nothing below runs and the shown
        // state stays as it was.
        const logId = await recordReview(next, grade, base.state, time);
        noteWorkTab("cards", time);
        core.showSchedule(cardId, next);
        const { introducedCardIds, reviewedCardIds } = plan.activityAt(time);
        // Only a card that was new before this answer counts as introduced; a second answer adds
        // nothing to either list.
        plan.showActivity(time, {
          introducedCardIds: base.state === "new" ? withId(introducedCardIds, cardId) : introducedCardIds,
          reviewedCardIds: withId(reviewedCardIds, cardId),
        });
        return { logId, previous, next, cardId, examDate };
      });
    },

    undoGrade: ({ logId, previous, cardId }: GradeResult): Promise<void> =>
      core.inTurn(async () => {
        await undoReview(logId, previous, cardId);
        core.showSchedule(cardId, previous);
        // Another answer of today may remain, so the log says what the card still counts for.
        const time = core.now();
        plan.showActivity(time, await readStudyActivity(startOfLocalDay(time)));
        plan.planAgain();
      }),
  };
}

/**
 * Keeps ids unique and returns the same array when there is nothing to add.
 */
function withId(ids: readonly string[], id: string): readonly string[] {
  return ids.includes(id) ? ids : [...ids, id];
}
