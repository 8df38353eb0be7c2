/*
 * Builds session records for tests, either running or finished. The finished one starts from the
 * running one, and in both the caller's fields are applied last, so a test can override even
 * derived values.
 */
import type { IntentionSessionRecord } from "./session";

/** A running focus session for tests, with what the test is about. */
export function testSession(fields: Partial<IntentionSessionRecord> = {}): IntentionSessionRecord {
  // Id and text are read up front because other defaults depend on them: the path takes the
  // session's id, and the category follows the text.
  const id = fields.id ?? "session";
  // An empty text is kept, since only null and undefined take the default; it leads to
  // "focus-free" and no path.
  const originalText = fields.originalText ?? "رياضيات";
  return {
    actualDurationSeconds: 0,
    analysisStatus: "waiting",
    categoryId: originalText ? "unclassified" : "focus-free",
    classificationSource: "none",
    classificationTaxonomyKey: null,
    classificationUpdatedAt: null,
    completedFocusRoundCount: 0,
    completedFocusSeconds: 0,
    currentFocusRoundSeconds: 0,
    endedAt: null,
    focusRoundProgressOffsetSeconds: 0,
    hasSkippedFocusRound: false,
    id,
    intentionPathId: originalText && fields.kind !== "meditation" ? id : null,
    kind: "focus",
    originalText,
    plannedDurationSeconds: 1500,
    startedAt: new Date(2026, 4, 10, 9).getTime(),
    status: "active",
    ...fields,
  };
}

/** The same after a completed round of that many seconds. */
export function finishedSession(
  seconds: number,
  fields: Partial<IntentionSessionRecord> = {},
): IntentionSessionRecord {
  // The start may come from the caller, so the end is derived from the built session: 1500 seconds
  // end 1,500,000 ms after it.
  const session = testSession(fields);
  // The fields are spread again, since the finished values would otherwise overwrite what the
  // caller set, such as a status of "abandoned".
  return {
    ...session,
    actualDurationSeconds: seconds,
    completedFocusRoundCount: 1,
    completedFocusSeconds: seconds,
    endedAt: session.startedAt + seconds * 1000,
    status: "completed",
    ...fields,
  };
}
