import type { Database } from "@/platform/sql";

const SCHEMA_VERSION = 6;

// No foreign key: intentions are replaced at every reorder, and a cascade would take their ticks along.
// Both tables have an index in the order in which they are read, or each page would sort them anew.
const SCHEMA = `
  CREATE TABLE IF NOT EXISTS planned_intentions (
    id TEXT PRIMARY KEY NOT NULL,
    title TEXT NOT NULL,
    notes TEXT NOT NULL,
    category_id TEXT,
    created_at INTEGER NOT NULL,
    updated_at INTEGER NOT NULL,
    archived_at INTEGER,
    scheduled_date TEXT,
    recurrence_kind TEXT NOT NULL,
    recurrence_weekdays TEXT NOT NULL,
    recurrence_end_date TEXT,
    recurrence_month_day INTEGER,
    recurrence_occurrence_count INTEGER,
    reminder_minutes INTEGER,
    focus_plan TEXT,
    sort_order INTEGER NOT NULL
  );
  CREATE INDEX IF NOT EXISTS planned_intentions_in_order ON planned_intentions (sort_order, created_at, id);
  CREATE TABLE IF NOT EXISTS planning_occurrence_states (
    intention_id TEXT NOT NULL,
    occurrence_date TEXT NOT NULL,
    status TEXT NOT NULL,
    completed_at INTEGER,
    linked_path_id TEXT,
    source_session_id TEXT,
    updated_at INTEGER NOT NULL,
    PRIMARY KEY (occurrence_date, intention_id)
  ) WITHOUT ROWID;
  PRAGMA user_version = ${SCHEMA_VERSION};
`;

export async function migratePlanningDatabase(database: Database): Promise<void> {
  const [, stored] = await Promise.all([
    database.exec("PRAGMA journal_mode = WAL"),
    database.first<{ user_version: number }>("PRAGMA user_version"),
  ]);
  if ((stored?.user_version ?? 0) >= SCHEMA_VERSION) return;
  await database.transaction((runner) => runner.exec(SCHEMA));
}
