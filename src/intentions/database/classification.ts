/*
 * Finds, stores and protects the categories of focus sessions. A session is marked as pending,
 * listed in a batch, and then receives an answer that counts only while it still waits with the
 * same text; a choice by hand needs no waiting. New sessions come before the backfill, a queue of
 * earlier ones whose progress is kept in a single job row. Whatever gives a session its category
 * also moves its counted seconds and takes it off the queue, all in one transaction, so that
 * totals and progress agree with the sessions.
 */
import { FREE_FOCUS_CATEGORY_ID, UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import {
  ADAPTIVE_BACKFILL_MAX_SESSION_COUNT,
  ADAPTIVE_BACKFILL_MIN_SESSION_COUNT,
  getAdaptiveBackfillCutoffs,
  type IntentionBackfillProgress,
  normalizeIntentionForClassification,
} from "@/intentions/records/classification";
import type {
  AnalysisStatus,
  ClassificationSource,
  IntentionSessionRecord,
} from "@/intentions/records/session";
import type { Database, SqlRunner, SqlValue } from "@/platform/sql";
import { deleteMetadata, readMetadata, writeMetadata } from "./metadata";
import { moveCategorySeconds } from "./rollups";
import { mapSession, type SessionRow } from "./sessionRows";

const CLIENT_ID_KEY = "classification-client-id-v1";
export const NEXT_ATTEMPT_KEY = "classification-next-attempt-at-v1";

/** Sessions that a category can still be found for. */
const ELIGIBLE = `kind = 'focus' AND original_text != '' AND actual_duration_seconds >= 60
  AND classification_source = 'none'
  AND analysis_status IN ('waiting', 'deferred', 'failed', 'pending', 'quota')`;

/**
 * The id breaks ties between equal start times, so that a LIMIT cuts at the same place each time.
 */
const NEWEST_FIRST = "ORDER BY started_at DESC, id DESC";

export async function getOrCreateClassificationClientId(runner: SqlRunner): Promise<string> {
  const stored = await readMetadata(runner, CLIENT_ID_KEY);
  if (stored) return stored;
  // Base 36 gives digits and lower-case letters; the slice drops the leading "0." and keeps up to
  // 12 characters.
  const made = `install-${Date.now()}-${Math.random().toString(36).slice(2, 14)}`;
  // If another caller stored an id since the first read, this insert does nothing, and the read
  // below returns that id. All callers end up with the same one.
  await runner.run("INSERT OR IGNORE INTO metadata (key, value) VALUES (?, ?)", [CLIENT_ID_KEY, made]);
  return (await readMetadata(runner, CLIENT_ID_KEY)) ?? made;
}

export async function storeClassificationNextAttemptAt(database: Database, time: number): Promise<void> {
  // Fractions are cut off, and zero or less removes the entry: 1500.7 is stored as 1500, while -5
  // deletes the key.
  const at = Math.max(0, Math.floor(time));
  await (at === 0
    ? deleteMetadata(database, NEXT_ATTEMPT_KEY)
    : writeMetadata(database, NEXT_ATTEMPT_KEY, String(at)));
}

export async function getPreviouslyClassifiedCategoryId(
  database: Database,
  text: string,
  excludedSessionId: string,
  taxonomyKey: string,
): Promise<string | null> {
  // A choice by hand is reused whatever its key; an automatic one needs the same key or none at
  // all. The comparison in ORDER BY yields 1 or 0, so choices by hand come first and then the
  // latest. Sessions under free focus or unclassified are left out, since they offer no tag to
  // reuse.
  const row = await database.first<{ category_id: string }>(
    `SELECT category_id FROM sessions
       WHERE kind = 'focus' AND normalized_original_text != '' AND normalized_original_text = ?
         AND id != ? AND category_id NOT IN (?, ?) AND analysis_status = 'complete'
         AND (classification_source = 'manual' OR (classification_source IN ('ai', 'reused')
           AND (classification_taxonomy_key = ? OR classification_taxonomy_key IS NULL)))
       ORDER BY classification_source = 'manual' DESC, classification_updated_at DESC, started_at DESC, id DESC
       LIMIT 1`,
    [
      normalizeIntentionForClassification(text),
      excludedSessionId,
      FREE_FOCUS_CATEGORY_ID,
      UNCLASSIFIED_CATEGORY_ID,
      taxonomyKey,
    ],
  );
  return row?.category_id ?? null;
}

export async function updateStoredSessionCategory(
  database: Database,
  sessionId: string,
  expectedText: string | null,
  categoryId: string,
  source: ClassificationSource,
  taxonomyKey: string | null,
): Promise<boolean> {
  return database.transaction(async (runner) => {
    // With an expected text, the row is found only while it is pending, untagged and has that same
    // text. Null skips these checks. The row is read before the update because its old category
    // and duration are needed further down.
    const session = await runner.first<SessionRow>(
      `SELECT * FROM sessions WHERE id = ? AND (? IS NULL
         OR (original_text = ? AND analysis_status = 'pending' AND classification_source = 'none'))`,
      [sessionId, expectedText, expectedText],
    );
    // Nothing has been written yet, so an unknown category or a session that no longer waits
    // leaves everything as it was.
    if (!session || !(await categoryExists(runner, categoryId))) return false;
    const now = Date.now();
    await runner.run(
      `UPDATE sessions SET category_id = ?, analysis_status = 'complete', classification_source = ?,
         classification_taxonomy_key = ?, classification_updated_at = ? WHERE id = ?`,
      [categoryId, source, taxonomyKey, now, sessionId],
    );
    // An automatic answer never overrides the category that a path already has.
    await runner.run(
      `UPDATE intention_paths SET category_id = ?, updated_at = ?
         WHERE id = ? AND (? = 'manual' OR category_id = ?)`,
      [categoryId, now, session.intention_path_id, source, UNCLASSIFIED_CATEGORY_ID],
    );
    // Only a finished focus session with some time has seconds to move. Without the first
    // condition, a tag set again would move time from a category to itself.
    if (
      session.category_id !== categoryId &&
      session.kind === "focus" &&
      session.status !== "active" &&
      session.actual_duration_seconds > 0
    ) {
      await moveCategorySeconds(runner, session.category_id, categoryId, session.actual_duration_seconds);
    }
    // Does nothing for a session that is not queued. A tag set by hand therefore also advances the
    // backfill if the session was part of it.
    await markBackfillSessionsCompleted(runner, [sessionId]);
    return true;
  });
}

export async function updateStoredSessionAnalysisStatus(
  database: Database,
  sessionId: string,
  originalText: string,
  status: AnalysisStatus,
): Promise<boolean> {
  // Takes a session out of pending only if its text is unchanged. False means that it was edited,
  // answered or removed in the meantime.
  const { changes } = await database.run(
    `UPDATE sessions SET analysis_status = ?
       WHERE id = ? AND original_text = ? AND analysis_status = 'pending'`,
    [status, sessionId, originalText],
  );
  return changes > 0;
}

/** The user's choice for the whole path: its finished sessions and the running one follow. */
export async function updateStoredIntentionPathCategory(
  database: Database,
  pathId: string,
  categoryId: string,
): Promise<boolean> {
  return database.transaction(async (runner) => {
    if (!(await categoryExists(runner, categoryId))) return false;
    const now = Date.now();
    const { changes } = await runner.run(
      "UPDATE intention_paths SET category_id = ?, updated_at = ? WHERE id = ?",
      [categoryId, now, pathId],
    );
    // No row changed, so the path does not exist, and its sessions are not touched.
    if (changes === 0) return false;
    // Has to run before the sessions are updated, because afterwards none would differ from the
    // new category. Sessions of 600 and 300 seconds in one old category give one row of 900 to
    // move.
    const moved = await runner.all<{ category_id: string; seconds: number }>(
      `SELECT category_id, SUM(actual_duration_seconds) AS seconds FROM sessions
         WHERE intention_path_id = ? AND kind = 'focus' AND status != 'active'
           AND actual_duration_seconds > 0 AND category_id != ?
         GROUP BY category_id`,
      [pathId, categoryId],
    );
    for (const { category_id, seconds } of moved) {
      await moveCategorySeconds(runner, category_id, categoryId, seconds);
    }
    // Includes the running session, whose time was left out of the sums above. Marked as manual,
    // the sessions are no longer eligible for an automatic answer.
    await runner.run(
      `UPDATE sessions SET category_id = ?, analysis_status = 'complete', classification_source = 'manual',
         classification_taxonomy_key = NULL, classification_updated_at = ? WHERE intention_path_id = ?`,
      [categoryId, now, pathId],
    );
    await markBackfillSessionsCompleted(runner, await listPathSessionIds(runner, pathId));
    return true;
  });
}

/** The user took the tag of an earlier session of the path away. */
export async function isPathKeptUntagged(database: Database, pathId: string): Promise<boolean> {
  // One such session is enough. It needs the time of the choice as well: a manual mark without it
  // does not count.
  const row = await database.first(
    `SELECT 1 FROM sessions
       WHERE intention_path_id = ? AND classification_source = 'manual' AND category_id = ?
         AND classification_updated_at IS NOT NULL LIMIT 1`,
    [pathId, UNCLASSIFIED_CATEGORY_ID],
  );
  return row !== null;
}

export async function listPathSessionIds(runner: SqlRunner, pathId: string): Promise<string[]> {
  const rows = await runner.all<{ id: string }>("SELECT id FROM sessions WHERE intention_path_id = ?", [
    pathId,
  ]);
  return rows.map((row) => row.id);
}

async function categoryExists(runner: SqlRunner, id: string): Promise<boolean> {
  return (await runner.first("SELECT 1 FROM categories WHERE id = ?", [id])) !== null;
}

export async function listPendingAnalysisSessions(
  database: Database,
  ids: readonly string[],
): Promise<IntentionSessionRecord[]> {
  if (ids.length === 0) return [];
  // The ids travel as one JSON parameter, so the statement is the same for any number of them.
  // Sessions that were answered since then drop out, and the result is newest first, not in the
  // order of the ids.
  return readSessions(
    database,
    `analysis_status = 'pending' AND id IN (SELECT value FROM json_each(?)) ${NEWEST_FIRST}`,
    [JSON.stringify(ids)],
  );
}

export async function markSessionsPending(database: Database, ids: readonly string[]): Promise<void> {
  if (ids.length === 0) return;
  // The eligibility check keeps a finished classification from going back to pending; unknown ids
  // match no row.
  await database.run(
    `UPDATE sessions SET analysis_status = 'pending'
       WHERE id IN (SELECT value FROM json_each(?)) AND ${ELIGIBLE}`,
    [JSON.stringify(ids)],
  );
}

export async function listDeferredAnalysisBatch(
  database: Database,
  activationStartedAt: number,
  realtimeLimit = 20,
  bootstrapLimit = 60,
): Promise<{ mode: "realtime" | "bootstrap"; sessions: IntentionSessionRecord[] }> {
  // Starts at the activation itself, the moment at which the backfill ends, so no session falls
  // between the two.
  const recent = await readSessions(database, `started_at >= ? ${NEWEST_FIRST} LIMIT ?`, [
    activationStartedAt,
    realtimeLimit,
  ]);
  // The backfill has its turn only when no eligible session since the activation is left.
  if (recent.length > 0) return { mode: "realtime", sessions: recent };
  const earlier = await readSessions(
    database,
    `id IN (SELECT session_id FROM classification_backfill_queue) ${NEWEST_FIRST} LIMIT ?`,
    [bootstrapLimit],
  );
  return { mode: "bootstrap", sessions: earlier };
}

/** Eligible sessions that also meet the condition. */
async function readSessions(
  runner: SqlRunner,
  condition: string,
  params: readonly SqlValue[],
): Promise<IntentionSessionRecord[]> {
  // The condition comes last because it may end in ORDER BY and LIMIT. It is joined with AND, so a
  // condition that contains OR needs its own parentheses.
  const rows = await runner.all<SessionRow>(
    `SELECT * FROM sessions WHERE ${ELIGIBLE} AND ${condition}`,
    params,
  );
  return rows.map(mapSession);
}

interface BackfillJobRow {
  activation_started_at: number;
  scope: string;
  total_count: number;
  completed_count: number;
}

export async function prepareIntentionAnalysisBackfill(
  database: Database,
  scope: string,
  activationStartedAt: number,
): Promise<IntentionBackfillProgress> {
  return database.transaction(async (runner) => {
    const job = await readBackfillJob(runner);
    // Asking again with the same scope and time keeps the queue and its progress. Any other pair
    // replaces the job and starts counting from zero.
    if (job?.activation_started_at === activationStartedAt && job.scope === scope) return toProgress(job);

    const sessions = await selectBackfill(runner, scope, activationStartedAt);
    // The queue belongs to one job only. Entries left from an earlier one would be counted as
    // completed in the new job.
    await runner.exec("DELETE FROM classification_backfill_queue");
    await runner.run(
      `INSERT OR REPLACE INTO classification_backfill_job
         (id, activation_started_at, scope, total_count, completed_count) VALUES (1, ?, ?, ?, 0)`,
      [activationStartedAt, scope, sessions.length],
    );
    // The time of queueing is filled with the start of the session, not with the current time.
    await runner.run(
      `INSERT INTO classification_backfill_queue (session_id, activation_started_at, enqueued_at)
         SELECT id, ?, started_at FROM sessions WHERE id IN (SELECT value FROM json_each(?))`,
      [activationStartedAt, JSON.stringify(sessions.map((session) => session.id))],
    );
    return { completedCount: 0, pendingCount: sessions.length, scope, totalCount: sessions.length };
  });
}

async function selectBackfill(
  runner: SqlRunner,
  scope: string,
  activation: number,
): Promise<IntentionSessionRecord[]> {
  // The start is included and the end is not, so a session exactly at the recent cutoff is read
  // once, by the recent window.
  const newest = (from: number, before: number, limit: number) =>
    readSessions(runner, `started_at >= ? AND started_at < ? ${NEWEST_FIRST} LIMIT ?`, [from, before, limit]);

  if (scope === "all-history") return newest(0, activation, ADAPTIVE_BACKFILL_MAX_SESSION_COUNT);
  // Any other scope is accepted and gives a job of zero sessions.
  if (scope !== "adaptive") return [];
  const { recentCutoff, extendedCutoff } = getAdaptiveBackfillCutoffs(activation);
  const recent = await newest(recentCutoff, activation, ADAPTIVE_BACKFILL_MAX_SESSION_COUNT);
  // Older sessions only make up the shortfall. With a minimum of 20 and 12 recent sessions, up to
  // 8 older ones are added.
  const missing = ADAPTIVE_BACKFILL_MIN_SESSION_COUNT - recent.length;
  return missing > 0 ? [...recent, ...(await newest(extendedCutoff, recentCutoff, missing))] : recent;
}

export async function getIntentionBackfillProgress(
  database: Database,
): Promise<IntentionBackfillProgress | null> {
  const job = await readBackfillJob(database);
  // Null means that no backfill has been prepared, unlike a job with nothing to do.
  return job && toProgress(job);
}

function readBackfillJob(runner: SqlRunner): Promise<BackfillJobRow | null> {
  return runner.first<BackfillJobRow>("SELECT * FROM classification_backfill_job WHERE id = 1");
}

function toProgress(job: BackfillJobRow): IntentionBackfillProgress {
  // Keeps the numbers consistent whatever the row holds: 7 completed of 5 is reported as 5
  // completed and 0 pending.
  const totalCount = Math.max(0, job.total_count);
  const completedCount = Math.min(totalCount, Math.max(0, job.completed_count));
  return { completedCount, pendingCount: totalCount - completedCount, scope: job.scope, totalCount };
}

/** Sessions that have a category now leave the queue and count as done. */
export async function markBackfillSessionsCompleted(
  runner: SqlRunner,
  sessionIds: readonly string[],
): Promise<void> {
  // Counts the rows that really left the queue, so a session tagged twice advances the progress
  // once.
  const { changes } = await runner.run(
    "DELETE FROM classification_backfill_queue WHERE session_id IN (SELECT value FROM json_each(?))",
    [JSON.stringify(sessionIds)],
  );
  if (changes === 0) return;
  await runner.run(
    `UPDATE classification_backfill_job
       SET completed_count = MIN(total_count, completed_count + ?) WHERE id = 1`,
    [changes],
  );
}

/** A category that the user chose while the session ran outlives the older copy that is written over it. */
export async function preserveStoredManualClassification(
  runner: SqlRunner,
  record: IntentionSessionRecord,
): Promise<IntentionSessionRecord> {
  const stored = await runner.first<Pick<SessionRow, "category_id" | "classification_updated_at">>(
    `SELECT category_id, classification_updated_at FROM sessions
       WHERE id = ? AND classification_source = 'manual'`,
    [record.id],
  );
  if (!stored) return record;
  // Only the classification comes from the stored row; all other fields are those of the record.
  // The key can be null because reuse does not look at the key of a manual choice.
  return {
    ...record,
    analysisStatus: "complete",
    categoryId: stored.category_id,
    classificationSource: "manual",
    classificationTaxonomyKey: null,
    classificationUpdatedAt: stored.classification_updated_at,
  };
}
