/*
 * Stores sessions while they run and when they end, and adds a finished one to the rollups in the
 * same transaction. A row is open to change while its status is active; finalizing, splitting and
 * replaying look at the stored status first, which is what keeps a session from being counted
 * twice. The writes of whole records meet in `writeSession`, which replaces a category that no
 * longer exists. Replaying brings back copies from the journal after a restart and settles which
 * session may go on running.
 */
import { cutText } from "@/core/texts/cutText";
import { fallbackCategoryId } from "@/intentions/records/categories";
import { TITLE_MAX_LENGTH } from "@/intentions/records/limits";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import type { Database, SqlRunner } from "@/platform/sql";
import { preserveStoredManualClassification } from "./classification";
import { writeMetadata } from "./metadata";
import { addFinalizedSessionToRollups } from "./rollups";
import { mapSession, type SessionRow, toSessionRow, writeSessions } from "./sessionRows";
import { isRefusedRecordError } from "./storageFailure";

/**
 * Does not look for a finished row with the same id and leaves the rollups alone, so it is meant
 * for sessions that are starting.
 */
export async function insertIntentionSession(
  database: Database,
  record: IntentionSessionRecord,
): Promise<void> {
  await database.transaction((runner) => writeSession(runner, record));
}

export async function updateIntentionSessionProgress(
  database: Database,
  record: IntentionSessionRecord,
): Promise<void> {
  const row = toSessionRow(record);
  // Touches the counters and the analysis status, not text, path or category, so a progress report
  // cannot undo a choice made meanwhile. The status stays as stored once it is complete or the
  // category was chosen by hand. For a finished or unknown session the statement changes nothing.
  await database.run(
    `UPDATE sessions SET actual_duration_seconds = ?, completed_focus_round_count = ?,
       completed_focus_seconds = ?, current_focus_round_seconds = ?,
       focus_round_progress_offset_seconds = ?, has_skipped_focus_round = ?,
       analysis_status = CASE WHEN classification_source = 'manual' OR analysis_status = 'complete'
         THEN analysis_status ELSE ? END
     WHERE id = ? AND status = 'active'`,
    [
      row.actual_duration_seconds,
      row.completed_focus_round_count,
      row.completed_focus_seconds,
      row.current_focus_round_seconds,
      row.focus_round_progress_offset_seconds,
      row.has_skipped_focus_round,
      row.analysis_status,
      row.id,
    ],
  );
}

export async function updateIntentionSessionText(
  database: Database,
  record: IntentionSessionRecord,
): Promise<void> {
  await database.transaction(async (runner) => {
    if (await isFinished(runner, record.id)) return;
    const row = toSessionRow(await withKnownCategory(runner, record));
    if (row.intention_path_id !== null) {
      // A new path starts undecided with the category of its session. For a known one just the
      // title and the time of change are replaced; status and category are what the user may have
      // decided and have to stay.
      await runner.run(
        `INSERT INTO intention_paths (id, title, category_id, created_at, updated_at, status)
           VALUES (?, ?, ?, ?, ?, 'undecided')
         ON CONFLICT(id) DO UPDATE SET title = excluded.title, updated_at = excluded.updated_at`,
        [row.intention_path_id, row.original_text, row.category_id, row.started_at, Date.now()],
      );
    }
    await runner.run(
      `UPDATE sessions SET original_text = ?, normalized_original_text = ?, intention_path_id = ?,
         category_id = ?, analysis_status = ?, classification_source = ?, classification_taxonomy_key = ?,
         classification_updated_at = ? WHERE id = ?`,
      [
        row.original_text,
        row.normalized_original_text,
        row.intention_path_id,
        row.category_id,
        row.analysis_status,
        row.classification_source,
        row.classification_taxonomy_key,
        row.classification_updated_at,
        row.id,
      ],
    );
  });
}

export async function finalizeIntentionSession(
  database: Database,
  record: IntentionSessionRecord,
): Promise<void> {
  await database.transaction(async (runner) => {
    // The check and the write share a transaction, so the first ending wins and a repeated call
    // changes nothing. A session without a row counts as unfinished and is written here for the
    // first time.
    if (!(await isFinished(runner, record.id))) await writeFinishedSession(runner, record);
  });
}

export async function splitActiveIntentionSession(
  database: Database,
  finalized: IntentionSessionRecord,
  next: IntentionSessionRecord,
): Promise<void> {
  await database.transaction(async (runner) => {
    // Leaves `next` unwritten too. When a split is repeated, the following session may have moved
    // on already, and writing it again would set it back to its start.
    if (await isFinished(runner, finalized.id)) return;
    await writeFinishedSession(runner, finalized);
    await writeSession(runner, next);
  });
}

export async function replayRecoveredIntentionSessions(
  database: Database,
  records: readonly IntentionSessionRecord[],
): Promise<string[]> {
  // Replaying in order of start lets a later running session end the earlier ones. The copy is
  // needed because `sort` works in place and the list belongs to the caller.
  const oldestFirst = [...records].sort((a, b) => a.startedAt - b.startedAt);
  const refused: string[] = [];
  await database.transaction(async (runner) => {
    for (const record of oldestFirst) {
      // Gives each record its own point of return, so that one the database refuses can be undone
      // without losing those before it.
      await runner.exec("SAVEPOINT replayed_record");
      try {
        await replaySession(runner, record);
      } catch (error) {
        // Any other failure concerns more than this record and ends the whole replay.
        if (!isRefusedRecordError(error)) throw error;
        // Has to come before the metadata is written, or the note about the refusal would be
        // undone as well. The savepoint itself survives a rollback to it, which is why the release
        // below serves both outcomes.
        await runner.exec("ROLLBACK TO replayed_record");
        await writeMetadata(runner, `refused-session/v1/${record.id}`, JSON.stringify(record));
        refused.push(record.id);
      }
      await runner.exec("RELEASE replayed_record");
    }
  });
  return refused;
}

async function replaySession(runner: SqlRunner, record: IntentionSessionRecord): Promise<void> {
  const stored = await readSession(runner, record.id);
  // A stored ending is final, whatever the recovered copy says; its seconds are in the rollups
  // already.
  if (stored && stored.status !== "active") return;
  if (record.status !== "active") return writeFinishedSession(runner, record);

  const others = await runner.all<SessionRow>(
    "SELECT * FROM sessions WHERE status = 'active' AND id != ? ORDER BY started_at",
    [record.id],
  );
  // A session that began later is already running, so this one is dropped without a write. Equal
  // starts do not count as later: there the other one is ended below.
  if (others.some((other) => other.started_at > record.startedAt)) return;
  // The older sessions end as abandoned where the record begins. They keep the seconds they had
  // stored and are counted with them, so afterwards the record is the one session that runs.
  for (const other of others) {
    const endedAt = Math.max(other.started_at, record.startedAt);
    await writeFinishedSession(runner, { ...mapSession(other), status: "abandoned", endedAt });
  }
  await writeSession(
    runner,
    await preserveStoredManualClassification(runner, stored ? furtherAdvanced(stored, record) : record),
  );
}

/** Of two copies of a running session the one with more focus, with the rounds of either. */
function furtherAdvanced(
  stored: IntentionSessionRecord,
  record: IntentionSessionRecord,
): IntentionSessionRecord {
  // Here the lower round count is the right one. Merging would bring the reopened round back, and
  // it would be counted again when it ends.
  if (reopensLastRound(stored, record)) return record;
  // The total duration decides when the completed focus is equal. With 1500 stored and 900 in the
  // record the difference is 600 and the stored copy wins; a full tie goes to the record.
  const ahead =
    stored.completedFocusSeconds - record.completedFocusSeconds ||
    stored.actualDurationSeconds - record.actualDurationSeconds;
  return {
    ...(ahead > 0 ? stored : record),
    completedFocusRoundCount: Math.max(stored.completedFocusRoundCount, record.completedFocusRoundCount),
    hasSkippedFocusRound: stored.hasSkippedFocusRound || record.hasSkippedFocusRound,
  };
}

/** The one step back that a session takes: its last round runs again, with all its seconds, and will be counted anew. */
function reopensLastRound(stored: IntentionSessionRecord, record: IntentionSessionRecord): boolean {
  // Say two rounds with 3000 seconds are stored. A record with one round, 1500 completed and 1500
  // in the current round reaches 3000 again and counts as reopened. With 1200 in the current round
  // it reaches 2700 and is merely an older copy.
  return (
    record.completedFocusRoundCount === stored.completedFocusRoundCount - 1 &&
    record.completedFocusSeconds + record.currentFocusRoundSeconds >= stored.completedFocusSeconds &&
    record.completedFocusSeconds < stored.completedFocusSeconds
  );
}

async function readSession(runner: SqlRunner, id: string): Promise<IntentionSessionRecord | null> {
  const row = await runner.first<SessionRow>("SELECT * FROM sessions WHERE id = ?", [id]);
  return row && mapSession(row);
}

async function isFinished(runner: SqlRunner, id: string): Promise<boolean> {
  // A session without a row is not finished, so callers may go on and write it.
  const row = await runner.first("SELECT 1 FROM sessions WHERE id = ? AND status != 'active'", [id]);
  return row !== null;
}

/** Writes a session that is not counted yet and counts it. */
export async function writeFinishedSession(runner: SqlRunner, record: IntentionSessionRecord): Promise<void> {
  // A category chosen by hand is put back into the record before the write, since the copy that
  // ends a session may be older than the choice. Callers have to make sure that the session is not
  // counted yet.
  const written = await writeSession(runner, await preserveStoredManualClassification(runner, record));
  // Counts what was written rather than what came in, so the rollups use the category and the
  // seconds that the row has.
  await addFinalizedSessionToRollups(runner, written);
}

/** Answers the record as it was stored. */
async function writeSession(
  runner: SqlRunner,
  record: IntentionSessionRecord,
): Promise<IntentionSessionRecord> {
  const written = await withKnownCategory(runner, record);
  await writeSessions(runner, [written]);
  // The way through the row and back gives callers the values as the columns hold them, so that a
  // fraction of a second cannot make the totals differ from the table.
  return mapSession(toSessionRow(written));
}

/** The category can have been deleted while the session, or its copy in the journal, still named it. */
async function withKnownCategory(
  runner: SqlRunner,
  record: IntentionSessionRecord,
): Promise<IntentionSessionRecord> {
  // A category that exists leaves the record untouched, including a classification made by hand.
  if (await runner.first("SELECT 1 FROM categories WHERE id = ?", [record.categoryId])) return record;
  return {
    ...record,
    categoryId: fallbackCategoryId(record),
    classificationSource: "fallback",
    classificationTaxonomyKey: null,
    classificationUpdatedAt: Date.now(),
  };
}

/** Where the title is kept that a session without an intention got afterwards. */
export const SESSION_TITLE_KEY_PREFIX = "session-display-title/v1/";

export async function saveRetrospectiveSessionTitle(
  database: Database,
  sessionId: string,
  title: string,
): Promise<void> {
  // An empty title and one of mere spaces both end up empty here and are refused.
  const stored = cutText(title.trim(), TITLE_MAX_LENGTH);
  if (!stored) throw new Error("Empty session title");
  // Selecting from `sessions` makes the check and the write one statement: a session that has a
  // text, has no focus or does not exist yields no row to insert. A running session qualifies, and
  // a second title replaces the first. The session's own text stays blank.
  const { changes } = await database.run(
    `INSERT OR REPLACE INTO metadata (key, value) SELECT ? || id, ? FROM sessions
       WHERE id = ? AND TRIM(original_text) = '' AND actual_duration_seconds > 0`,
    [SESSION_TITLE_KEY_PREFIX, stored, sessionId],
  );
  if (changes !== 1) throw new Error("Session is not eligible for a retrospective title");
}

export async function getMostRecentFocusIntentionText(database: Database): Promise<string | null> {
  // Sessions that still run count too, and the id settles equal starts. The answer is an empty
  // string when the latest focus had no intention, and null when there was no focus at all.
  const row = await database.first<{ original_text: string }>(
    `SELECT original_text FROM sessions WHERE kind = 'focus' AND actual_duration_seconds > 0
       ORDER BY started_at DESC, id DESC LIMIT 1`,
  );
  return row?.original_text ?? null;
}
