/*
 * Writes the state of intention paths and reads them back together with their focus sessions. The
 * status writers take a runner and open no transaction of their own, so a caller can join them to
 * its other writes. They set status, completion time and next step together, so that no value of
 * an earlier status stays behind. Renaming opens its own transaction, because it also rewrites the
 * path's sessions. The reads count a session only where FOCUSED holds, so a stored path can have
 * an empty activity and be absent from planning.
 */
import { cutText } from "@/core/texts/cutText";
import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import { normalizeIntentionForClassification } from "@/intentions/records/classification";
import { NEXT_STEP_MAX_LENGTH, TITLE_MAX_LENGTH } from "@/intentions/records/limits";
import type {
  IntentionPath,
  IntentionPathActivity,
  IntentionPathStatus,
  PlanningIntentionPath,
} from "@/intentions/records/path";
import type { Database, SqlRunner } from "@/platform/sql";
import { getCategoryById, listCategories } from "./categories";
import { listPathSessionIds, markBackfillSessionsCompleted } from "./classification";
import { mapSession, type SessionRow } from "./sessionRows";

export interface PathRow {
  id: string;
  title: string;
  category_id: string;
  created_at: number;
  updated_at: number;
  status: IntentionPathStatus;
  completed_at: number | null;
  next_step: string | null;
}

export function mapIntentionPath(row: PathRow): IntentionPath {
  return {
    categoryId: row.category_id,
    completedAt: row.completed_at,
    createdAt: row.created_at,
    id: row.id,
    nextStep: row.next_step,
    status: row.status,
    title: row.title,
    updatedAt: row.updated_at,
  };
}

/**
 * Calling it again moves completed_at to the new time. An unknown id changes no row and raises no
 * error.
 */
export async function markStoredIntentionPathCompleted(
  runner: SqlRunner,
  pathId: string,
  at: number,
): Promise<void> {
  await runner.run(
    `UPDATE intention_paths SET status = 'completed', completed_at = ?, next_step = NULL, updated_at = ?
       WHERE id = ?`,
    [at, at, pathId],
  );
}

export async function markStoredIntentionPathContinued(
  runner: SqlRunner,
  pathId: string,
  nextStep: string | null,
  at: number,
): Promise<void> {
  // An absent, blank or emptied step is stored as NULL and not as an empty text: "  " is trimmed
  // to "", which `||` turns into null. Trimming comes before cutting, so leading spaces use up
  // none of the length.
  await runner.run(
    `UPDATE intention_paths SET status = 'ongoing', completed_at = NULL, next_step = ?, updated_at = ?
       WHERE id = ?`,
    [cutText(nextStep?.trim() ?? "", NEXT_STEP_MAX_LENGTH) || null, at, pathId],
  );
}

export function markStoredIntentionPathResumed(runner: SqlRunner, pathId: string, at: number): Promise<void> {
  return markStoredIntentionPathContinued(runner, pathId, null, at);
}

/**
 * Clearing reviewed_at is what sets this apart from a deferred review, which has the same status
 * but keeps the time of the review.
 */
export async function markStoredIntentionPathUndecided(
  runner: SqlRunner,
  pathId: string,
  at: number,
): Promise<void> {
  await runner.run(
    `UPDATE intention_paths SET status = 'undecided', completed_at = NULL, next_step = NULL,
       reviewed_at = NULL, updated_at = ? WHERE id = ?`,
    [at, pathId],
  );
}

export async function markStoredIntentionPathReviewDeferred(
  runner: SqlRunner,
  pathId: string,
  at: number,
): Promise<void> {
  // updated_at is left alone here, unlike in the other status writers: putting off a review does
  // not count as a change of the path.
  await runner.run(
    `UPDATE intention_paths SET status = 'undecided', completed_at = NULL, next_step = NULL,
       reviewed_at = ? WHERE id = ?`,
    [at, pathId],
  );
}

/**
 * The new title also becomes the text of all the path's sessions, with a manual classification
 * source. In the CASE below, SQLite reads the values from before the update, so 'manual' there
 * means the earlier source. An unclassified session with a fallback source gets NULL, one with a
 * category gets the present time.
 */
export async function renameStoredIntentionPath(
  database: Database,
  pathId: string,
  typedTitle: string,
): Promise<boolean> {
  const title = typedTitle.trim();
  // Measured after trimming: a title of exactly TITLE_MAX_LENGTH passes, and a longer one is
  // refused, not cut.
  if (!title || title.length > TITLE_MAX_LENGTH) return false;
  return database.transaction(async (runner) => {
    // Asked inside the transaction that writes, so the answer belongs to the same state as the
    // updates.
    const running = await runner.first(
      "SELECT 1 FROM sessions WHERE status = 'active' AND intention_path_id = ?",
      [pathId],
    );
    if (running) return false;
    const now = Date.now();
    const { changes } = await runner.run(
      "UPDATE intention_paths SET title = ?, updated_at = ? WHERE id = ?",
      [title, now, pathId],
    );
    // No such path: leaves before any session is touched.
    if (changes === 0) return false;
    // What never had a tag gets no time: `isPathKeptUntagged` would take it for one whose tag was taken off.
    await runner.run(
      `UPDATE sessions SET original_text = ?, normalized_original_text = ?, analysis_status = 'complete',
         classification_source = 'manual', classification_taxonomy_key = NULL,
         classification_updated_at = CASE WHEN category_id != ?
           OR (classification_source = 'manual' AND classification_updated_at IS NOT NULL) THEN ? END
       WHERE intention_path_id = ?`,
      [title, normalizeIntentionForClassification(title), UNCLASSIFIED_CATEGORY_ID, now, pathId],
    );
    // The sessions now count as analysed, so their ids are reported to the backfill within the
    // same transaction.
    await markBackfillSessionsCompleted(runner, await listPathSessionIds(runner, pathId));
    return true;
  });
}

/**
 * Has the same terms as the partial index on intention_path_id in the schema; SQLite can use that
 * index only while the query's condition implies the index's. Status is not asked, so a running
 * session with stored seconds counts too.
 */
const FOCUSED = "kind = 'focus' AND actual_duration_seconds > 0";

export async function getStoredIntentionPathActivity(
  database: Database,
  pathId: string,
): Promise<IntentionPathActivity | null> {
  const row = await database.first<PathRow>("SELECT * FROM intention_paths WHERE id = ?", [pathId]);
  const category = row && (await getCategoryById(database, row.category_id));
  if (!row || !category) return null;
  const [rows, categories] = await Promise.all([
    database.all<SessionRow>(
      `SELECT * FROM sessions WHERE intention_path_id = ? AND ${FOCUSED} ORDER BY started_at DESC, id DESC`,
      [pathId],
    ),
    listCategories(database),
  ]);
  const categoriesById = new Map(categories.map((entry) => [entry.id, entry]));
  // A session keeps its own category, which can differ from the path's; the path's category stands
  // in when the session's is not in the list.
  const sessions = rows.map((session) => ({
    ...mapSession(session),
    category: categoriesById.get(session.category_id) ?? category,
  }));
  return {
    category,
    path: mapIntentionPath(row),
    sessions,
    totalFocusSeconds: sessions.reduce((sum, session) => sum + session.actualDurationSeconds, 0),
  };
}

/**
 * The rows are returned without mapping, so the SQL aliases must match the fields of
 * PlanningIntentionPath. The inner join drops paths without focused time.
 */
export function listStoredIntentionPathsForPlanning(database: Database): Promise<PlanningIntentionPath[]> {
  return database.all<PlanningIntentionPath>(
    `SELECT p.category_id AS categoryId, p.completed_at AS completedAt, s.first AS firstFocusedAt,
       s.latest AS latestFocusedAt, p.id AS pathId, p.status, p.title,
       (SELECT id FROM sessions WHERE intention_path_id = p.id AND ${FOCUSED}
          ORDER BY started_at DESC, id DESC LIMIT 1) AS latestSessionId
     FROM (SELECT intention_path_id, MIN(started_at) AS first, MAX(started_at) AS latest FROM sessions
             WHERE ${FOCUSED} AND intention_path_id IS NOT NULL GROUP BY intention_path_id) s
     JOIN intention_paths p ON p.id = s.intention_path_id
     ORDER BY s.first, p.id`,
  );
}
