/*
 * Opens the cards database, brings its tables up to date and hands the same connection to every
 * caller. The first request starts the opening and later ones share its promise. Before anything
 * is written, the file's version is compared with the one this code knows; then the schema runs,
 * followed by the column that older files lack. If any of this fails, the connection is closed and
 * the next request starts afresh.
 */
import { addColumn } from "@/core/storage/addColumn";
import { openUserDatabase } from "@/core/storage/userDatabase";
import type { Database } from "@/platform/sql";

export const CARDS_DATABASE_NAME = "ostrel-cards-v1.db";
/**
 * The schema stamps this number on the file, and code with a lower number refuses to open it.
 * Raise it only for a change that older code can't live with.
 */
export const CARDS_DATABASE_VERSION = 1;

/**
 * Runs at every opening, so each statement must bear repetition. A column added to a CREATE TABLE
 * reaches new files only; existing ones need an `addColumn` step as well. SQLite sets foreign_keys
 * per connection and ignores it inside a transaction, so this text must not be wrapped in one. The
 * cascades depend on it: deleting a deck takes its cards, and with them their schedules, answers,
 * suggestions and audio. Drafts and the action log have no foreign key and stay. The version comes
 * last, after all tables exist.
 */
const SCHEMA = `
  PRAGMA journal_mode = WAL;
  PRAGMA foreign_keys = ON;

  CREATE TABLE IF NOT EXISTS decks (
    id TEXT PRIMARY KEY NOT NULL,
    title TEXT NOT NULL,
    exam_date TEXT,
    source TEXT NOT NULL DEFAULT 'user',
    sort_order INTEGER NOT NULL DEFAULT 0,
    created_at INTEGER NOT NULL,
    updated_at INTEGER NOT NULL,
    pack_id TEXT,
    pack_revision TEXT,
    pack_complete INTEGER,
    pack_chapters TEXT,
    chapters TEXT
  );
  CREATE TABLE IF NOT EXISTS cards (
    id TEXT PRIMARY KEY NOT NULL,
    deck_id TEXT NOT NULL REFERENCES decks(id) ON DELETE CASCADE,
    kind TEXT NOT NULL DEFAULT 'basic',
    front TEXT NOT NULL,
    back TEXT NOT NULL DEFAULT '',
    hint TEXT NOT NULL DEFAULT '',
    wyla_note TEXT NOT NULL DEFAULT '',
    version INTEGER NOT NULL DEFAULT 1,
    created_at INTEGER NOT NULL,
    updated_at INTEGER NOT NULL,
    source_kind TEXT,
    source_ref TEXT,
    source_position INTEGER,
    pack_card_id TEXT,
    pack_chapter_id TEXT,
    pack_free INTEGER,
    pack_retired INTEGER,
    pack_synced_version INTEGER,
    chapter_id TEXT,
    front_image TEXT,
    back_image TEXT
  );
  CREATE TABLE IF NOT EXISTS schedules (
    card_id TEXT PRIMARY KEY NOT NULL REFERENCES cards(id) ON DELETE CASCADE,
    state TEXT NOT NULL,
    due INTEGER NOT NULL,
    stability REAL NOT NULL,
    difficulty REAL NOT NULL,
    reps INTEGER NOT NULL,
    lapses INTEGER NOT NULL,
    last_review INTEGER
  );
  CREATE TABLE IF NOT EXISTS review_log (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    card_id TEXT NOT NULL REFERENCES cards(id) ON DELETE CASCADE,
    grade INTEGER NOT NULL,
    reviewed_at INTEGER NOT NULL,
    previous_state TEXT NOT NULL,
    day TEXT
  );
  CREATE TABLE IF NOT EXISTS drafts (
    id TEXT PRIMARY KEY NOT NULL,
    batch_id TEXT NOT NULL,
    batch_title TEXT NOT NULL,
    deck_id TEXT,
    new_deck_title TEXT,
    kind TEXT NOT NULL DEFAULT 'basic',
    front TEXT NOT NULL,
    back TEXT NOT NULL DEFAULT '',
    hint TEXT NOT NULL DEFAULT '',
    wyla_note TEXT NOT NULL DEFAULT '',
    replaces_card_id TEXT,
    base_version INTEGER,
    operation_id TEXT,
    created_at INTEGER NOT NULL,
    sort_order INTEGER NOT NULL DEFAULT 0,
    source_kind TEXT,
    source_ref TEXT,
    source_position INTEGER,
    chapter_id TEXT
  );
  CREATE TABLE IF NOT EXISTS suggestions (
    id TEXT PRIMARY KEY NOT NULL,
    card_id TEXT NOT NULL REFERENCES cards(id) ON DELETE CASCADE,
    base_version INTEGER NOT NULL,
    kind TEXT NOT NULL DEFAULT 'basic',
    front TEXT NOT NULL,
    back TEXT NOT NULL DEFAULT '',
    hint TEXT NOT NULL DEFAULT '',
    operation_id TEXT,
    created_at INTEGER NOT NULL
  );
  CREATE TABLE IF NOT EXISTS action_log (
    operation_id TEXT PRIMARY KEY NOT NULL,
    kind TEXT NOT NULL,
    created_at INTEGER NOT NULL,
    before_state TEXT,
    after_state TEXT,
    undone_at INTEGER
  );
  CREATE TABLE IF NOT EXISTS pack_audio (
    card_id TEXT PRIMARY KEY NOT NULL REFERENCES cards(id) ON DELETE CASCADE,
    front TEXT,
    back TEXT
  );

  CREATE INDEX IF NOT EXISTS cards_deck_idx ON cards(deck_id, created_at);
  CREATE INDEX IF NOT EXISTS schedules_due_idx ON schedules(due);
  CREATE INDEX IF NOT EXISTS review_log_time_idx ON review_log(reviewed_at);
  CREATE INDEX IF NOT EXISTS drafts_batch_idx ON drafts(batch_id, sort_order);
  -- These two let the deletion of a card find what hangs on it without reading the whole table.
  CREATE INDEX IF NOT EXISTS review_log_card_idx ON review_log(card_id);
  CREATE INDEX IF NOT EXISTS suggestions_card_idx ON suggestions(card_id);

  PRAGMA user_version = ${CARDS_DATABASE_VERSION};
`;

/**
 * Holds the promise and not the database, so callers that arrive during the opening wait for the
 * same one.
 */
let opening: Promise<Database> | null = null;

/** The one connection of the cards; a failed opening is tried again by the next caller. */
export function getDatabase(): Promise<Database> {
  // Without the reset, the rejected promise would be kept and every later call would fail with the
  // old error. Those already waiting still get this error.
  opening ??= openCardsDatabase().catch((error: unknown) => {
    opening = null;
    throw error;
  });
  return opening;
}

/**
 * Passes on a connection only once its tables are ready; on failure it closes what it opened.
 */
async function openCardsDatabase(): Promise<Database> {
  const database = await openUserDatabase(CARDS_DATABASE_NAME);
  try {
    await initializeCardsDatabase(database);
    return database;
  } catch (error) {
    // An error while closing is dropped, so that the caller sees why the opening failed.
    await database.close().catch(() => undefined);
    throw error;
  }
}

/**
 * Can be run again on the same file, as it is at every start.
 */
export async function initializeCardsDatabase(database: Database): Promise<void> {
  const row = await database.first<{ user_version: number }>("PRAGMA user_version");
  // Must come before the schema, which would otherwise write version 1 over a higher one. A new
  // file reports 0 and passes, as does 1; 2 is refused.
  if ((row?.user_version ?? 0) > CARDS_DATABASE_VERSION) {
    throw new Error("Cards database was created by a newer app version");
  }
  await database.exec(SCHEMA);
  // An earlier app may still open the file, so this is no new version of it.
  await addColumn(database, "review_log", "day TEXT");
}
