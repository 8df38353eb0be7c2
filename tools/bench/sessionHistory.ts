/*
 * Makes up a history of 20,000 finished sessions over the 3,650 days before now, oldest first.
 * Everything but the start follows from the index alone.
 */
import { CLASSIFIER_INTENTION_CATEGORIES } from "@/intentions/records/categories";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import { finishedSession } from "@/intentions/records/testSession";

/** Ten years of heavy use. */
export const SESSION_COUNT = 20_000;
export const PATH_COUNT = 3_000;
export const DAY = 86_400_000;
/**
 * Read once on loading, so that all who import it reckon from the same moment.
 */
export const NOW = Date.now();

export function createHistory(): IntentionSessionRecord[] {
  return Array.from({ length: SESSION_COUNT }, (_, index) => {
    // Six or seven sessions in a row share a path: index 10,000 gives path 1,500.
    const path = Math.floor((index / SESSION_COUNT) * PATH_COUNT);
    // Every fourth session has no intention, which makes 5,000 of the 20,000.
    const named = index % 4 !== 0;
    return finishedSession(600 + (index % 1500), {
      id: `session-${index}`,
      categoryId: named
        ? CLASSIFIER_INTENTION_CATEGORIES[path % CLASSIFIER_INTENTION_CATEGORIES.length]!.id
        : "focus-free",
      analysisStatus: "complete",
      classificationSource: named ? "ai" : "fallback",
      intentionPathId: named ? `path-${path}` : null,
      originalText: named ? `مراجعة الفصل ${path}` : "",
      startedAt: NOW - 3650 * DAY + Math.floor((index / SESSION_COUNT) * 3650 * DAY),
    });
  });
}
