/*
 * Upgrades an existing database by running the blocks whose version limit lies above the stored
 * version, from top to bottom. Columns are added before the statements that fill them, and the
 * rollups are rebuilt last, from sessions that are already filled. The largest step walks through
 * the sessions page by page and derives their day, comparable text and path in code, since SQL
 * alone cannot call those functions.
 */
import { addColumn } from "@/core/storage/addColumn";
import { toLocalDayKey } from "@/core/time/days";
import { FREE_FOCUS_CATEGORY_ID } from "@/intentions/records/categories";
import { normalizeIntentionForClassification } from "@/intentions/records/classification";
import { createIntentionPathId } from "@/intentions/records/path";
import type { Database, SqlRunner } from "@/platform/sql";
import { rebuildRollupsInTransaction } from "./rollups";
import type { SessionRow } from "./sessionRows";

const PAGE_SIZE = 250;

/**
 * Brings the tables of an earlier version to the current form. Each step can run again after
 * an interruption: it adds only what is missing and computes the same values anew.
 */
export async function upgradeSchema(database: Database, version: number): Promise<void> {
  // For FTS5 this insert is a command, not a row: it builds the search index anew from its content
  // table.
  if (version < 2) await database.exec("INSERT INTO categories_fts (categories_fts) VALUES ('rebuild')");
  if (
    version < 14 &&
    (await addColumn(database, "sessions", "completed_focus_round_count INTEGER NOT NULL DEFAULT 0"))
  ) {
    // The condition yields 1 or 0: a completed focus session of 1500 seconds counts as one round,
    // an abandoned one as none.
    await database.exec(`UPDATE sessions SET completed_focus_round_count =
      kind = 'focus' AND status = 'completed' AND actual_duration_seconds > 0`);
  }
  if (version < 4) {
    await addColumn(database, "sessions", "focus_round_progress_offset_seconds INTEGER NOT NULL DEFAULT 0");
  }
  if (version < 5) {
    await addColumn(database, "lifetime_rollups", "started_focus_sessions INTEGER NOT NULL DEFAULT 0");
  }
  if (version < 6) {
    await addColumn(database, "sessions", "classification_source TEXT NOT NULL DEFAULT 'fallback'");
    await addColumn(database, "sessions", "classification_taxonomy_key TEXT");
    await addColumn(database, "sessions", "classification_updated_at INTEGER");
    // The order of the cases matters: an unfinished analysis gives 'none' whatever the category
    // is. After that, a category other than free focus counts as 'reused', and the rest as
    // 'fallback'. A session without an end takes its start as the time of the update.
    await database.run(
      `UPDATE sessions SET classification_taxonomy_key = NULL,
         classification_updated_at = COALESCE(ended_at, started_at),
         classification_source = CASE WHEN analysis_status != 'complete' THEN 'none'
           WHEN category_id != ? THEN 'reused' ELSE 'fallback' END`,
      [FREE_FOCUS_CATEGORY_ID],
    );
  }
  if (version < 7) await database.exec("DROP TABLE IF EXISTS sync_outbox");
  if (version < 10) {
    await addColumn(database, "sessions", "normalized_original_text TEXT NOT NULL DEFAULT ''");
    await addColumn(database, "sessions", "intention_path_id TEXT");
    await addColumn(database, "sessions", "local_day_key TEXT NOT NULL DEFAULT ''");
    // Needs the three columns added just above, and fills them for sessions of any kind.
    await deriveSessionColumns(database);
    // Its first form compared the text as it was written.
    await database.exec("DROP INDEX IF EXISTS sessions_classification_reuse_index");
  }
  if (version < 11) {
    await database.exec(`
      UPDATE intention_paths SET status = 'undecided', completed_at = NULL
        WHERE status = 'ongoing' AND next_step IS NULL;
      DROP TRIGGER IF EXISTS sessions_ensure_intention_path_insert;
    `);
  }
  if (version < 12) await addColumn(database, "intention_paths", "reviewed_at INTEGER");
  if (version < 14) await database.transaction(rebuildRollupsInTransaction);
}

type OlderSession = Pick<
  SessionRow,
  "id" | "original_text" | "kind" | "started_at" | "ended_at" | "category_id" | "intention_path_id"
> & { rowid: number };

/** Gives every session its day, its comparable text and, where it has a text, its path. */
async function deriveSessionColumns(database: Database): Promise<void> {
  // Paging goes by rowid, which the updates leave alone, so no session is skipped or met twice.
  // With 600 sessions the pages hold 250, 250 and 100, and a fourth, empty one ends the loop.
  let cursor = 0;
  for (;;) {
    const page = await database.all<OlderSession>(
      `SELECT rowid, id, original_text, kind, started_at, ended_at, category_id, intention_path_id
         FROM sessions WHERE rowid > ? ORDER BY rowid LIMIT ${PAGE_SIZE}`,
      [cursor],
    );
    if (page.length === 0) return;
    // One transaction for each page keeps it short. After an interruption the walk starts from the
    // beginning again, and finished pages get the same values.
    await database.transaction(async (runner) => {
      for (const session of page) await deriveColumns(runner, session);
    });
    cursor = page.at(-1)!.rowid;
  }
}

async function deriveColumns(runner: SqlRunner, session: OlderSession): Promise<void> {
  const title = session.original_text.trim();
  // An id that is already there is kept, so sessions sharing a path stay together. Blank texts and
  // other kinds get null, even over an earlier id.
  const pathId =
    session.kind === "focus" && title
      ? (session.intention_path_id ?? createIntentionPathId(session.id))
      : null;
  // The path is inserted before the session points to it. If it exists, it is ignored and keeps
  // its title and status; otherwise the session met first, by rowid, names it.
  if (pathId !== null) {
    await runner.run(
      `INSERT OR IGNORE INTO intention_paths (id, title, category_id, created_at, updated_at, status)
         VALUES (?, ?, ?, ?, ?, 'undecided')`,
      [pathId, title, session.category_id, session.started_at, session.ended_at ?? session.started_at],
    );
  }
  // The day comes from the start, so a session from 23:50 to 00:20 belongs to the day on which it
  // began.
  await runner.run(
    `UPDATE sessions SET intention_path_id = ?, local_day_key = ?, normalized_original_text = ? WHERE id = ?`,
    [
      pathId,
      toLocalDayKey(session.started_at),
      normalizeIntentionForClassification(session.original_text),
      session.id,
    ],
  );
}
