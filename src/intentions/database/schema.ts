/*
 * Defines the tables, indexes and triggers of the sessions database and brings an opened database
 * to that form. The stored version and the presence of the parts are read side by side, and
 * together they choose the way: a current and complete database is left alone, a current one with
 * gaps is repaired in one transaction, and an older or new one is built up in steps. Those steps
 * depend on their order: tables, then the upgrade of old data, then indexes and triggers with the
 * version number. The connection settings are applied during the check for parts, before any
 * transaction starts here.
 */
import type { Database } from "@/platform/sql";
import { rebuildRollupsInTransaction } from "./rollups";
import { withIntentionStoragePhase } from "./storageFailure";
import { upgradeSchema } from "./upgradeSchema";

/**
 * Compared with the number stored in the database: 14 goes through the upgrade, 15 does not. A
 * column added to TABLES reaches existing databases only through an upgrade, so it needs a higher
 * number here.
 */
const SCHEMA_VERSION = 15;

/**
 * SQLite keeps the journal mode in the file, but foreign key checks belong to the connection and
 * have to be switched on at every start. Without them the REFERENCES clauses are not enforced, and
 * deleting a session would leave its entry in the backfill queue.
 */
const SETTINGS = "PRAGMA journal_mode = WAL; PRAGMA foreign_keys = ON";

/**
 * Every statement can run again over existing data: what is there stays, including a table's old
 * columns. CHECK (id = 1) limits a table to a single row. sessions.intention_path_id has no
 * foreign key; a trigger creates the missing path instead. categories_fts stores only the search
 * index and reads the names from categories, so it depends on the triggers to follow each change.
 */
const TABLES = `
  CREATE TABLE IF NOT EXISTS metadata (key TEXT PRIMARY KEY NOT NULL, value TEXT NOT NULL);

  CREATE TABLE IF NOT EXISTS categories (
    id TEXT PRIMARY KEY NOT NULL,
    name TEXT NOT NULL COLLATE NOCASE,
    color TEXT NOT NULL,
    source TEXT NOT NULL,
    created_at INTEGER NOT NULL
  );

  -- Built-in categories that must not come back by themselves.
  CREATE TABLE IF NOT EXISTS deleted_default_categories (
    category_id TEXT PRIMARY KEY NOT NULL,
    deleted_at INTEGER NOT NULL
  );

  CREATE TABLE IF NOT EXISTS intention_paths (
    id TEXT PRIMARY KEY NOT NULL,
    title TEXT NOT NULL,
    category_id TEXT NOT NULL REFERENCES categories(id),
    created_at INTEGER NOT NULL,
    updated_at INTEGER NOT NULL,
    status TEXT NOT NULL,
    completed_at INTEGER,
    next_step TEXT,
    reviewed_at INTEGER
  );

  CREATE TABLE IF NOT EXISTS sessions (
    id TEXT PRIMARY KEY NOT NULL,
    actual_duration_seconds INTEGER NOT NULL,
    analysis_status TEXT NOT NULL,
    category_id TEXT NOT NULL REFERENCES categories(id),
    classification_source TEXT NOT NULL DEFAULT 'fallback',
    classification_taxonomy_key TEXT,
    classification_updated_at INTEGER,
    completed_focus_round_count INTEGER NOT NULL DEFAULT 0,
    completed_focus_seconds INTEGER NOT NULL,
    current_focus_round_seconds INTEGER NOT NULL,
    focus_round_progress_offset_seconds INTEGER NOT NULL DEFAULT 0,
    ended_at INTEGER,
    has_skipped_focus_round INTEGER NOT NULL,
    intention_path_id TEXT,
    kind TEXT NOT NULL,
    local_day_key TEXT NOT NULL DEFAULT '',
    normalized_original_text TEXT NOT NULL DEFAULT '',
    original_text TEXT NOT NULL,
    planned_duration_seconds INTEGER NOT NULL,
    started_at INTEGER NOT NULL,
    status TEXT NOT NULL
  );

  CREATE TABLE IF NOT EXISTS classification_daily_usage (
    day_key TEXT PRIMARY KEY NOT NULL,
    used_count INTEGER NOT NULL DEFAULT 0
  );

  CREATE TABLE IF NOT EXISTS classification_backfill_job (
    id INTEGER PRIMARY KEY NOT NULL CHECK (id = 1),
    activation_started_at INTEGER NOT NULL,
    scope TEXT NOT NULL,
    total_count INTEGER NOT NULL DEFAULT 0,
    completed_count INTEGER NOT NULL DEFAULT 0
  );

  CREATE TABLE IF NOT EXISTS classification_backfill_queue (
    session_id TEXT PRIMARY KEY NOT NULL REFERENCES sessions(id) ON DELETE CASCADE,
    activation_started_at INTEGER NOT NULL,
    enqueued_at INTEGER NOT NULL
  );

  CREATE TABLE IF NOT EXISTS calm_activities (
    id TEXT PRIMARY KEY NOT NULL,
    completed_at INTEGER NOT NULL,
    duration_seconds INTEGER NOT NULL,
    kind TEXT NOT NULL,
    title TEXT NOT NULL
  );

  -- In the totals, "completed_focus_sessions" holds completed rounds.
  CREATE TABLE IF NOT EXISTS daily_rollups (
    day_key TEXT PRIMARY KEY NOT NULL,
    focus_seconds INTEGER NOT NULL DEFAULT 0,
    calm_seconds INTEGER NOT NULL DEFAULT 0,
    completed_focus_sessions INTEGER NOT NULL DEFAULT 0
  );

  CREATE TABLE IF NOT EXISTS category_rollups (
    category_id TEXT PRIMARY KEY NOT NULL REFERENCES categories(id),
    focus_seconds INTEGER NOT NULL DEFAULT 0
  );

  CREATE TABLE IF NOT EXISTS lifetime_rollups (
    id INTEGER PRIMARY KEY NOT NULL CHECK (id = 1),
    total_focus_seconds INTEGER NOT NULL DEFAULT 0,
    calm_seconds INTEGER NOT NULL DEFAULT 0,
    completed_focus_sessions INTEGER NOT NULL DEFAULT 0,
    started_focus_sessions INTEGER NOT NULL DEFAULT 0
  );
  INSERT OR IGNORE INTO lifetime_rollups
    (id, total_focus_seconds, calm_seconds, completed_focus_sessions) VALUES (1, 0, 0, 0);

  CREATE TABLE IF NOT EXISTS hourly_focus_rollups (
    hour INTEGER PRIMARY KEY NOT NULL CHECK (hour BETWEEN 0 AND 23),
    session_count INTEGER NOT NULL DEFAULT 0
  );

  CREATE VIRTUAL TABLE IF NOT EXISTS categories_fts
    USING fts5(name, content = 'categories', content_rowid = 'rowid', tokenize = 'unicode61');
`;

/** Only once every column is there. */
const INDEXES_AND_TRIGGERS = `
  CREATE UNIQUE INDEX IF NOT EXISTS categories_name_index ON categories (name COLLATE NOCASE);
  CREATE INDEX IF NOT EXISTS intention_paths_category_index ON intention_paths (category_id);
  CREATE INDEX IF NOT EXISTS sessions_category_usage_index ON sessions (category_id, started_at DESC);
  CREATE INDEX IF NOT EXISTS sessions_timeline_index ON sessions (kind, started_at DESC, id DESC)
    WHERE actual_duration_seconds > 0;
  CREATE INDEX IF NOT EXISTS sessions_analysis_index ON sessions (analysis_status, kind, started_at, id);
  CREATE INDEX IF NOT EXISTS sessions_active_index ON sessions (status, started_at DESC);
  CREATE INDEX IF NOT EXISTS sessions_classification_reuse_index ON sessions
    (normalized_original_text, analysis_status, classification_source, classification_updated_at DESC)
    WHERE kind = 'focus' AND normalized_original_text != '';
  CREATE INDEX IF NOT EXISTS sessions_intention_path_index ON sessions
    (intention_path_id, started_at DESC, id DESC)
    WHERE kind = 'focus' AND actual_duration_seconds > 0;
  CREATE INDEX IF NOT EXISTS sessions_free_focus_day_index ON sessions
    (local_day_key, started_at DESC, id DESC)
    WHERE kind = 'focus' AND intention_path_id IS NULL AND actual_duration_seconds > 0;
  CREATE INDEX IF NOT EXISTS classification_backfill_queue_order_index ON classification_backfill_queue
    (activation_started_at, enqueued_at DESC, session_id DESC);
  CREATE INDEX IF NOT EXISTS calm_activities_date_index ON calm_activities (completed_at DESC);
  CREATE INDEX IF NOT EXISTS category_rollups_focus_index ON category_rollups
    (focus_seconds DESC, category_id);

  CREATE TRIGGER IF NOT EXISTS categories_fts_insert AFTER INSERT ON categories BEGIN
    INSERT INTO categories_fts (rowid, name) VALUES (NEW.rowid, NEW.name);
  END;
  CREATE TRIGGER IF NOT EXISTS categories_fts_delete AFTER DELETE ON categories BEGIN
    INSERT INTO categories_fts (categories_fts, rowid, name) VALUES ('delete', OLD.rowid, OLD.name);
  END;
  CREATE TRIGGER IF NOT EXISTS categories_fts_update AFTER UPDATE OF name ON categories BEGIN
    INSERT INTO categories_fts (categories_fts, rowid, name) VALUES ('delete', OLD.rowid, OLD.name);
    INSERT INTO categories_fts (rowid, name) VALUES (NEW.rowid, NEW.name);
  END;

  -- ON CONFLICT and not OR IGNORE: the latter gives way to the conflict rule of the outer statement.
  CREATE TRIGGER IF NOT EXISTS sessions_ensure_intention_path_insert BEFORE INSERT ON sessions
    WHEN NEW.intention_path_id IS NOT NULL BEGIN
    INSERT INTO intention_paths (id, title, category_id, created_at, updated_at, status)
      VALUES (NEW.intention_path_id, NEW.original_text, NEW.category_id, NEW.started_at, NEW.started_at,
        'undecided')
      ON CONFLICT(id) DO NOTHING;
  END;
`;

/**
 * The names are read out of the SQL itself, so a new part is checked for without a second list:
 * "CREATE TABLE IF NOT EXISTS metadata" gives "metadata". This works only while each part is
 * written with exactly these words, single spaces and an unquoted name.
 */
const PARTS = [...`${TABLES}${INDEXES_AND_TRIGGERS}`.matchAll(/IF NOT EXISTS (\w+)/g)].map(
  ([, name]) => name,
);

/** To go through the whole form would hold up every start: it is looked at first. */
async function isWhole(database: Database): Promise<boolean> {
  // join() without an argument puts commas between the names, as in 'metadata','categories'. The
  // pattern lets only word characters through, so the quotes need no escaping.
  const names = PARTS.map((name) => `'${name}'`).join();
  // The answer to the settings is skipped, but their failure still rejects. Only the last query
  // turns a failure into null: when lifetime_rollups itself is missing, that must lead to the
  // repair and not stop the start.
  const [, found, totals] = await Promise.all([
    database.exec(SETTINGS),
    database.first<{ count: number }>(`SELECT COUNT(*) AS count FROM sqlite_master WHERE name IN (${names})`),
    // A repair may have lost this row, to which all later focus is only added.
    database.first("SELECT 1 FROM lifetime_rollups WHERE id = 1").catch(() => null),
  ]);
  // One missing index is enough to make the count fall short. Only names are compared; a part with
  // a different definition or a missing column is not noticed here.
  return found?.count === PARTS.length && totals !== null;
}

/** Brings a new database, or one of any earlier version, to the current form. */
export async function createSchema(database: Database): Promise<void> {
  // Asked at once: nearly every database has the current form, and the start waits for each answer.
  const [version, hasWholeForm] = await Promise.all([
    withIntentionStoragePhase("schema_version", async () => {
      // SQLite keeps this number in the database file and gives 0 for a new one, which therefore
      // takes the path of an older version.
      const row = await database.first<{ user_version: number }>("PRAGMA user_version");
      return row?.user_version ?? 0;
    }),
    withIntentionStoragePhase("schema_tables", () => isWhole(database)),
  ]);
  // A database with a higher number is also treated as current, and its number is not lowered.
  if (version >= SCHEMA_VERSION) {
    if (hasWholeForm) return;
    // Parts and totals are repaired in one transaction, so a failure leaves the gap as it was and
    // the next start finds it again.
    return withIntentionStoragePhase("schema_tables", () =>
      database.transaction(async (runner) => {
        await runner.exec(`${TABLES} ${INDEXES_AND_TRIGGERS}`);
        // A totals table that was just created is empty, and later sessions would only be added to
        // zero. The rebuild fills it from the stored sessions and calm activities.
        await rebuildRollupsInTransaction(runner);
      }),
    );
  }
  const isNew = await withIntentionStoragePhase("schema_tables", async () => {
    // Has to be asked before TABLES runs, which would create the table and make every database
    // look old.
    const sessions = await database.first("SELECT 1 FROM sqlite_master WHERE name = 'sessions'");
    // Committed before the upgrade begins. If a first start breaks off after this point, the next
    // one finds the sessions table with version 0, so upgradeSchema can also be called with 0 and
    // complete tables.
    await database.transaction((runner) => runner.exec(TABLES));
    return sessions === null;
  });
  // A new database already got its columns from TABLES and has no rows to convert.
  if (!isNew) await upgradeSchema(database, version);
  // The number is rolled back along with the indexes and triggers if one of them fails, so it
  // cannot claim a form that was not reached.
  await database.transaction(async (runner) => {
    // An index or trigger that already has the name keeps its old definition; a changed one must
    // be dropped first or get a new name. From here on, inserting a session with an unknown path
    // id creates that path, titled with the session's text.
    await runner.exec(INDEXES_AND_TRIGGERS);
    // Last, so that an interrupted upgrade is taken up again.
    await runner.exec(`PRAGMA user_version = ${SCHEMA_VERSION}`);
  });
}
