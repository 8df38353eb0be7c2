/*
 * Stores what the user's study leaves behind or asks for: how long cards took, and the preferences
 * of a deck. Both go through the day plan's updateStudy, and neither lets a failure reach the
 * caller as an error.
 */
import { deckChapters } from "@/cards/content/chapters";
import type { StudyPreferences } from "@/cards/scheduling/studyState";
import { addStudyTiming, isNewPerDay, isStudyMinutes, LOOSE_CHAPTER } from "@/cards/scheduling/studyState";
import type { StoreParts } from "./storeParts";

export type StudyOperations = ReturnType<typeof createStudyOperations>;

export function createStudyOperations({ core, plan }: StoreParts) {
  // Throws unless the deck exists and the preferences fit it.
  function check(deckId: string, preferences: StudyPreferences): void {
    const deck = core.requireDeck(deckId);
    const { minutes, chapters, order, review, newPerDay } = preferences;
    const isValid =
      (minutes === null || isStudyMinutes(minutes)) &&
      ["sequence", "chapters"].includes(order) &&
      ["mixed", "sequence"].includes(review) &&
      (newPerDay === undefined || isNewPerDay(newPerDay));
    if (!isValid) throw new Error("invalid_study_preferences");
    // Null names no chapters, so there is nothing to compare; an empty list is refused below.
    if (chapters === null) return;
    const known = new Set([LOOSE_CHAPTER, ...deckChapters(deck).map((chapter) => chapter.id)]);
    if (chapters.length === 0 || !chapters.every((id) => known.has(id))) {
      throw new Error("invalid_study_chapters");
    }
  }

  return {
    /** How long a card was looked at before it was graded. */
    recordStudyTiming(isNew: boolean, milliseconds: number): void {
      // A lost timing is no reason to disturb the grading, so a failure is swallowed.
      plan.updateStudy((study) => addStudyTiming(study, isNew, milliseconds)).catch(() => undefined);
    },

    /** False when they don't fit the deck or could not be stored. */
    async setStudyPreferences(deckId: string, preferences: StudyPreferences): Promise<boolean> {
      try {
        // The check runs within the update, against the decks of that moment; what it throws
        // becomes false below.
        await plan.updateStudy((study) => {
          check(deckId, preferences);
          // Without its target the deck gets a new one for today.
          const { [deckId]: _outdated, ...targets } = study.targets;
          return { ...study, targets, preferences: { ...study.preferences, [deckId]: preferences } };
        });
        return true;
      } catch {
        return false;
      }
    },
  };
}
