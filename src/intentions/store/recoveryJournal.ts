/*
 * Keeps a small journal of sessions in a key-value record, ordered by start time. Writing merges
 * new copies into the stored ones by id, drops all but one running session and cuts the list to
 * its limit. Reading checks each entry by itself, so one damaged session does not cost the others.
 * Removal by id lets the caller clear sessions it no longer needs here.
 */
import { asArray, asBoolean, asFields, asInteger, asOneOf, asString } from "@/core/parse";
import { createJointRecord } from "@/core/storage/jointRecord";
import { createIntentionPathId } from "@/intentions/records/path";
import {
  ANALYSIS_STATUSES,
  CLASSIFICATION_SOURCES,
  deriveCompletedRoundCount,
  type IntentionSessionRecord,
  SESSION_KINDS,
  SESSION_STATUSES,
} from "@/intentions/records/session";

const JOURNAL_LIMIT = 64;

/**
 * Copies of the latest sessions outside the database: what could not be written there is
 * replayed at the next start, and a running session goes on when the database does not open.
 * A round lands here in the same write as the timer that has moved on, so it counts exactly once.
 */
const journal = createJointRecord<IntentionSessionRecord[]>({
  key: "@vererazu/intention-session-recovery-v1",
  empty: () => [],
  isEmpty: (sessions) => sessions.length === 0,
  parse: parseIntentionSessionRecovery,
  // Writes carry version 3, whatever was read; the parser also accepts 1 and 2, so older journals
  // are converted by their next update.
  serialize: (sessions) => ({ sessions, version: 3 }),
});

export function loadRecoveredIntentionSessions(): Promise<IntentionSessionRecord[]> {
  return journal.read();
}

export async function upsertRecoveredIntentionSessions(
  records: readonly IntentionSessionRecord[],
): Promise<void> {
  await journal.update((stored) => {
    // The order matters: records come after the stored copies, so a finished session replaces its
    // own running copy.
    const sessions = uniqueById([...stored, ...records]);
    // At most one running session stays, the one with the latest start; on equal starts the
    // earlier in the list wins. Sessions with another status are left to the limit alone.
    const newestActive = sessions
      .filter((session) => session.status === "active")
      .reduce<IntentionSessionRecord | null>(
        (newest, session) => (newest && newest.startedAt >= session.startedAt ? newest : session),
        null,
      );
    return newestSessions(
      sessions.filter((session) => session.status !== "active" || session === newestActive),
    );
  });
}

export async function removeRecoveredIntentionSessions(ids: readonly string[]): Promise<void> {
  // Ids that are not in the journal are ignored, so removing twice does no harm.
  await journal.update((stored) => stored.filter((session) => !ids.includes(session.id)));
}

/** Drops what is damaged and keeps the rest. */
export function parseIntentionSessionRecovery(stored: unknown): IntentionSessionRecord[] {
  const fields = asFields(stored);
  if (asOneOf(fields?.version, [1, 2, 3]) === null) return [];
  // A rejected entry comes back as null, which turns into an empty list and so vanishes from the
  // result.
  const sessions = (asArray(fields?.sessions) ?? []).flatMap((entry) => parseSession(entry) ?? []);
  return newestSessions(uniqueById(sessions));
}

/** Of several copies the last one, in the place of the first. */
function uniqueById(sessions: readonly IntentionSessionRecord[]): IntentionSessionRecord[] {
  // A `Map` keeps a key's first position when its value is replaced: copies a1, b, a2 become a2,
  // b.
  return [...new Map(sessions.map((session) => [session.id, session])).values()];
}

function newestSessions(sessions: readonly IntentionSessionRecord[]): IntentionSessionRecord[] {
  // Sorts a copy, since `sort` would change the caller's array. The latest stand at the end, so a
  // cut from the back drops the oldest: of 70 sessions the first six go.
  return [...sessions].sort((a, b) => a.startedAt - b.startedAt).slice(-JOURNAL_LIMIT);
}

function parseSession(value: unknown): IntentionSessionRecord | null {
  const fields = asFields(value);
  if (!fields) return null;
  const count = (field: unknown) => asInteger(field, 0);
  const kind = asOneOf(fields.kind, SESSION_KINDS);
  const status = asOneOf(fields.status, SESSION_STATUSES);
  const actualDurationSeconds = count(fields.actualDurationSeconds);
  // Null marks a failed check here, and a single one rejects the entry. Empty ids are turned into
  // null for that reason, while an empty `originalText` passes. The round count is derived only
  // when the field is absent; one that is present but malformed is not repaired.
  const session = {
    actualDurationSeconds,
    analysisStatus: asOneOf(fields.analysisStatus, ANALYSIS_STATUSES),
    categoryId: asString(fields.categoryId) || null,
    classificationSource: asOneOf(fields.classificationSource, CLASSIFICATION_SOURCES),
    completedFocusRoundCount:
      fields.completedFocusRoundCount === undefined && kind && status && actualDurationSeconds !== null
        ? deriveCompletedRoundCount({ actualDurationSeconds, kind, status })
        : count(fields.completedFocusRoundCount),
    completedFocusSeconds: count(fields.completedFocusSeconds),
    currentFocusRoundSeconds: count(fields.currentFocusRoundSeconds),
    focusRoundProgressOffsetSeconds: count(fields.focusRoundProgressOffsetSeconds),
    hasSkippedFocusRound: asBoolean(fields.hasSkippedFocusRound),
    id: asString(fields.id) || null,
    kind,
    originalText: asString(fields.originalText),
    plannedDurationSeconds: asInteger(fields.plannedDurationSeconds, 1),
    startedAt: count(fields.startedAt),
    status,
  };
  // Checked apart from the rest because null is a valid value for these three, for example
  // `endedAt` of a running session.
  const { classificationTaxonomyKey, classificationUpdatedAt, endedAt } = fields;
  if (
    Object.values(session).includes(null) ||
    (classificationTaxonomyKey !== null && asString(classificationTaxonomyKey) === null) ||
    (classificationUpdatedAt !== null && count(classificationUpdatedAt) === null) ||
    (endedAt !== null && count(endedAt) === null)
  ) {
    return null;
  }
  // Checked values overwrite the raw ones, and fields unknown here survive the next write.
  const checked = { ...fields, ...session } as IntentionSessionRecord;
  return { ...checked, intentionPathId: recoverPathId(checked) };
}

/**
 * Only a focus session with a text has a path; for others a stored path id is discarded. A blank
 * id is replaced by one made from the session's id, so reading the same entry again does not
 * depend on anything else. Trimming only tests for blankness: a usable id is returned unchanged.
 */
function recoverPathId({ id, intentionPathId, kind, originalText }: IntentionSessionRecord): string | null {
  if (kind !== "focus" || !originalText.trim()) return null;
  return asString(intentionPathId)?.trim() ? intentionPathId : createIntentionPathId(id);
}
