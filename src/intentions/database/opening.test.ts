/*
 * Checks what opening the database does to stored data: upgrades from an early version, repair of
 * lost parts, import of the older key-value record, sharing and reopening of the connection, and
 * what the start reports. Each test works on a fake database with the same name that the opening
 * uses, so it can prepare rows through its own handle and look at them afterwards. Preparation has
 * to come before the opening that is under test. The fakes hold state between calls, and
 * everything is reset after each test.
 */
import { appStrings } from "@/core/texts/appStrings";
import { DEFAULT_INTENTION_CATEGORIES } from "@/intentions/records/categories";
import { finishedSession, testSession } from "@/intentions/records/testSession";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { secrets, secureStoreFailure } from "@/platform/secureStore.fake";
import type { Database } from "@/platform/sql";
import { createIntentionRepository } from "./createIntentionRepository";
import { openRepository } from "./openRepository";
import { getIntentionStorageDiagnostics } from "./storageFailure";

let database: Database;
beforeEach(async () => {
  database = await openDatabase("intentions-v1.db");
});
afterEach(() => {
  resetDatabases();
  keyValueStore.reset();
  secrets.clear();
  secureStoreFailure.current = null;
});

/**
 * Months count from 0, so this is 10 May at nine in local time. That makes the expected day key
 * 2026-05-10 in every time zone.
 */
const MORNING = new Date(2026, 4, 10, 9).getTime();

/**
 * Leaves out SQLite's own objects and compares type, name and table only, so a difference in
 * columns would not show here.
 */
const schemaOf = (from: Database) =>
  from.all("SELECT type, name, tbl_name FROM sqlite_master WHERE name NOT LIKE 'sqlite_%' ORDER BY name");

/** The tables as version 5 had them, with the columns that matter to the steps after it. */
const VERSION_5 = `
  CREATE TABLE categories (id TEXT PRIMARY KEY NOT NULL, name TEXT NOT NULL COLLATE NOCASE,
    color TEXT NOT NULL, source TEXT NOT NULL, created_at INTEGER NOT NULL);
  CREATE TABLE sessions (id TEXT PRIMARY KEY NOT NULL, actual_duration_seconds INTEGER NOT NULL,
    analysis_status TEXT NOT NULL, category_id TEXT NOT NULL REFERENCES categories(id),
    completed_focus_seconds INTEGER NOT NULL, current_focus_round_seconds INTEGER NOT NULL,
    focus_round_progress_offset_seconds INTEGER NOT NULL DEFAULT 0, ended_at INTEGER,
    has_skipped_focus_round INTEGER NOT NULL, kind TEXT NOT NULL, original_text TEXT NOT NULL,
    planned_duration_seconds INTEGER NOT NULL, started_at INTEGER NOT NULL, status TEXT NOT NULL);
  CREATE TABLE sync_outbox (id INTEGER PRIMARY KEY);
  CREATE TABLE metadata (key TEXT PRIMARY KEY NOT NULL, value TEXT NOT NULL);
  INSERT INTO metadata VALUES ('async-storage-v2-migrated', '1');
  INSERT INTO categories VALUES
    ('focus-free', '${appStrings.intentions.legacyTagNames.freeFocus}', '#000000', 'default', 0),
    ('work', '${appStrings.intentions.categories.legacyWork}', '#000000', 'default', 0),
    ('programming', '${appStrings.intentions.categories.programming}', '#000000', 'default', 0),
    ('open-space', 'ركني', '#000000', 'default', 0),
    ('own', 'فيزياء', '#000000', 'manual', 5);
  INSERT INTO sessions VALUES
    ('named', 600, 'complete', 'programming', 600, 0, 0, ${MORNING + 600_000}, 0, 'focus', '  Code  X ',
      1500, ${MORNING}, 'completed'),
    ('waiting', 300, 'waiting', 'focus-free', 300, 0, 0, NULL, 1, 'focus', 'نية', 1500, ${MORNING}, 'abandoned'),
    ('blank', 60, 'complete', 'focus-free', 60, 0, 0, ${MORNING}, 0, 'focus', '', 1500, ${MORNING}, 'completed');
  PRAGMA user_version = 5;
`;

test("a database of an early version gets everything that later ones added", async () => {
  // The import flag is already set in these tables, so the rows below come from the upgrade alone
  // and not from the key-value store.
  await database.exec(VERSION_5);
  await openRepository();

  // The session under 'programming' moves to 'work', and the waiting one leaves 'focus-free' for
  // 'unclassified'. The blank one stays and gets no path, as it has no text. Normalizing trims,
  // lowers the case and joins inner spaces: '  Code  X ' becomes 'code x'.
  expect(
    await database.all(
      `SELECT id, category_id AS category, classification_source AS source, completed_focus_round_count AS rounds,
         intention_path_id AS path, local_day_key AS day, normalized_original_text AS text
         FROM sessions ORDER BY id`,
    ),
  ).toEqual([
    {
      id: "blank",
      category: "focus-free",
      source: "fallback",
      rounds: 1,
      path: null,
      day: "2026-05-10",
      text: "",
    },
    {
      id: "named",
      category: "work",
      source: "fallback",
      rounds: 1,
      path: "named",
      day: "2026-05-10",
      text: "code x",
    },
    {
      id: "waiting",
      category: "unclassified",
      source: "none",
      rounds: 0,
      path: "waiting",
      day: "2026-05-10",
      text: "نية",
    },
  ]);
  // Each session with a text becomes a path under its own id. The title is only trimmed, so the
  // two inner spaces of 'Code  X' stay, unlike in the normalized text.
  expect(
    await database.all("SELECT id, title, category_id, status FROM intention_paths ORDER BY id"),
  ).toEqual([
    { id: "named", title: "Code  X", category_id: "work", status: "undecided" },
    { id: "waiting", title: "نية", category_id: "unclassified", status: "undecided" },
  ]);
  // The totals follow the new categories: the 600 seconds recorded under 'programming' now count
  // for 'work'.
  expect(await database.all("SELECT * FROM category_rollups ORDER BY category_id")).toEqual([
    { category_id: "focus-free", focus_seconds: 60 },
    { category_id: "unclassified", focus_seconds: 300 },
    { category_id: "work", focus_seconds: 600 },
  ]);

  const categories = await database.all<{ id: string; name: string }>("SELECT id, name FROM categories");
  const names = Object.fromEntries(categories.map(({ id, name }) => [id, name]));
  const { freeFocus, work } = appStrings.intentions.categories;
  // Only the old built-in names are replaced. 'open-space' keeps its different name although its
  // source is 'default', and so does the user's own tag.
  expect(names).toMatchObject({ "focus-free": freeFocus, work, "open-space": "ركني", own: "فيزياء" });
  expect(names).not.toHaveProperty("programming");
});

test("an upgraded database has the same form as a new one, and opening it again changes nothing", async () => {
  await openRepository();
  const fresh = await schemaOf(database);
  // The new database has to go first, since the CREATE TABLE statements of version 5 would fail on
  // tables that exist.
  resetDatabases();
  database = await openDatabase("intentions-v1.db");
  await database.exec(VERSION_5);
  await openRepository();
  expect(await schemaOf(database)).toEqual(fresh);
  expect(await database.first("PRAGMA user_version")).toEqual({ user_version: 15 });

  const before = await database.all("SELECT * FROM categories");
  // A number above the current 15 has to survive: opening must not lower it, nor touch the
  // categories.
  await database.exec("PRAGMA user_version = 16");
  await openRepository();
  expect(await database.all("SELECT * FROM categories")).toEqual(before);
  expect(await database.first("PRAGMA user_version")).toEqual({ user_version: 16 });
});

test("a part that got lost comes back at the next start", async () => {
  await openRepository();
  const form = await schemaOf(database);
  // The version number stays as it is, so the schema has to be restored by what is absent and not
  // by the number alone.
  await database.exec("DROP TRIGGER categories_fts_insert; DROP TABLE deleted_default_categories");
  await openRepository();
  expect(await schemaOf(database)).toEqual(form);
});

test("totals that a repair has lost are counted again", async () => {
  await createIntentionRepository().finalizeIntentionSession(finishedSession(600));
  // The session itself stays, so its 600 seconds can be added up again from the row.
  await database.exec("DELETE FROM lifetime_rollups");
  await openRepository();
  expect(await database.first("SELECT total_focus_seconds AS seconds FROM lifetime_rollups")).toEqual({
    seconds: 600,
  });
});

test("sessions of a version that did not count rounds are counted before the totals are", async () => {
  await openRepository();
  await createIntentionRepository().finalizeIntentionSession(finishedSession(600));
  // Without the column and with the number set back to 13, the database looks like one from before
  // rounds were counted, yet it still holds the finished session.
  await database.exec(
    "ALTER TABLE sessions DROP COLUMN completed_focus_round_count; PRAGMA user_version = 13",
  );
  await openRepository();
  expect(await database.first("SELECT completed_focus_sessions FROM lifetime_rollups")).toEqual({
    completed_focus_sessions: 1,
  });
});

test("the record of the first versions is brought in once", async () => {
  // The two category names differ only in case, so the second is not written and the session that
  // used 'twin' needs another category. Without that, its reference would point to no row.
  const older = {
    version: 1,
    categories: [
      { color: "#123456", createdAt: 3, id: "own", name: "Physics", source: "manual" },
      { color: "#123456", createdAt: 4, id: "twin", name: "physics", source: "ai" },
    ],
    calmActivities: [{ completedAt: MORNING, durationSeconds: 60, id: "calm", kind: "breathing", title: "" }],
    sessions: [
      { ...finishedSession(600, { categoryId: "own", id: "done" }), analysisStatus: "complete" },
      { ...testSession({ categoryId: "twin", id: "running" }), actualDurationSeconds: 300 },
    ],
  };
  await keyValueStore.setItem("@vererazu/intentions-v1", JSON.stringify(older));
  const { activeSession } = await createIntentionRepository().initializeIntentionRepository();
  // Version 1 has no split of the duration, so the 300 seconds of the running session all belong
  // to the current round.
  expect(activeSession).toMatchObject({
    id: "running",
    completedFocusSeconds: 0,
    currentFocusRoundSeconds: 300,
  });
  // Source, round count and path are derived: a complete analysis outside free focus gives
  // 'reused', and the path takes the id of the session.
  expect(await database.first("SELECT * FROM sessions WHERE id = 'done'")).toMatchObject({
    category_id: "own",
    classification_source: "reused",
    completed_focus_round_count: 1,
    intention_path_id: "done",
  });
  // Only the finished session counts towards the total; the 300 seconds of the running one are not
  // in it.
  expect(await database.first("SELECT total_focus_seconds, calm_seconds FROM lifetime_rollups")).toEqual({
    total_focus_seconds: 600,
    calm_seconds: 60,
  });

  // The old record is still in the key-value store, so the sessions would come back if the import
  // ran a second time.
  await database.exec("DELETE FROM sessions");
  await createIntentionRepository().initializeIntentionRepository();
  expect(await database.all("SELECT * FROM sessions")).toEqual([]);
});

test("older data that cannot be read completely keeps the database shut until it can be", async () => {
  // The empty category fails its check, and one such entry is enough to refuse the whole record.
  await keyValueStore.setItem("@vererazu/intentions-v2", JSON.stringify({ version: 2, categories: [{}] }));
  const repository = createIntentionRepository();
  const failure: unknown = await repository.initializeIntentionRepository().catch((error: unknown) => error);
  // The phase joins the operation of the caller with the name of the opening step, and the code
  // comes from the error that the loading threw.
  expect(getIntentionStorageDiagnostics(failure, "initialize")).toEqual({
    phase: "initialize.legacy_import",
    code: "ERR_INTENTION_LEGACY_DATA_INVALID",
  });
  // The same repository is asked again, so a failed opening must not be kept as the lasting
  // answer. With both keys empty, the import goes on with the defaults.
  await keyValueStore.removeItem("@vererazu/intentions-v2");
  await expect(repository.initializeIntentionRepository()).resolves.toMatchObject({ activeSession: null });
});

describe("the shared connection", () => {
  // This code marks a connection as gone. The tests below use it to tell a broken connection from
  // a statement that failed.
  const closed = Object.assign(new Error("gone"), { code: "ERR_ACCESS_CLOSED_RESOURCE" });

  /** Counts the openings; the first `broken` connections fail at every read of a single row. */
  function createCountedOpening(broken: number, error: Error = closed) {
    const opening = { count: 0 };
    const open = async () => {
      opening.count += 1;
      const opened = await openRepository();
      // Only `first` is replaced, so reads of several rows still work on a broken connection. The
      // test of other failures relies on that.
      return opening.count <= broken ? { ...opened, first: () => Promise.reject(error) } : opened;
    };
    return { opening, repository: createIntentionRepository(open) };
  }

  test("is opened once for all who ask at the same time", async () => {
    const { opening, repository } = createCountedOpening(0);
    // Both calls start before the opening has finished, so they have to wait for the same one.
    await Promise.all([repository.getClassifierCategories(), repository.getCategoryById("work")]);
    expect(opening.count).toBe(1);
  });

  test("is opened anew after it broke, at the start without the user noticing", async () => {
    const { opening, repository } = createCountedOpening(1);
    await expect(repository.initializeIntentionRepository()).resolves.toMatchObject({ activeSession: null });
    // The first connection breaks and the second works. The count of 2 shows that the start tried
    // again by itself, as the caller saw no error.
    expect(opening.count).toBe(2);
  });

  test("stays in use after any other failure", async () => {
    const { opening, repository } = createCountedOpening(1, new Error("UNIQUE constraint failed"));
    await expect(repository.getCategoryById("work")).rejects.toThrow("UNIQUE");
    // This read succeeds on the connection that has just failed, and the count stays at 1: an
    // error without the closing code does not lead to a new opening.
    await repository.getClassifierCategories();
    expect(opening.count).toBe(1);
  });
});

test("the start tells the newest running session and where classification stands", async () => {
  const repository = createIntentionRepository();
  // The newer session is inserted first, so the order of insertion cannot be what selects it.
  await repository.insertIntentionSession(testSession({ id: "newer", startedAt: MORNING + 1 }));
  await repository.insertIntentionSession(testSession({ id: "older" }));
  await repository.storeClassificationNextAttemptAt(1234.5);
  const first = await repository.initializeIntentionRepository();
  // The fraction of the stored time is dropped: 1234.5 comes back as 1234.
  expect(first).toMatchObject({ classificationNextAttemptAt: 1234, classificationAuthToken: null });
  expect(first.activeSession?.id).toBe("newer");
  // The client id has to stay the same from one start to the next.
  expect((await repository.initializeIntentionRepository()).classificationClientId).toBe(
    first.classificationClientId,
  );
});

test("a token of earlier versions moves to the secure store as soon as that works", async () => {
  const repository = createIntentionRepository();
  await repository.initializeIntentionRepository();
  await database.exec("INSERT INTO metadata VALUES ('classification-auth-token-v1', 'token')");
  const readToken = async () => (await repository.initializeIntentionRepository()).classificationAuthToken;

  secureStoreFailure.current = new Error("locked");
  // While the secure store fails, the token is still handed out and its metadata row must stay, or
  // the next read would find nothing.
  expect(await readToken()).toBe("token");
  secureStoreFailure.current = null;
  expect(await readToken()).toBe("token");
  // After one working read the token is in the secure store only. The old row is deleted and not
  // left as a second copy.
  expect([...secrets.values()]).toEqual(["token"]);
  expect(await database.all("SELECT * FROM metadata WHERE value = 'token'")).toEqual([]);
});

test("a built-in tag stays away once it was deleted", async () => {
  const repository = createIntentionRepository();
  await repository.deleteStoredCategory("reading");
  // Opening runs the step for the default categories again, which must respect the deletion. One
  // row fewer than the built-in list shows that only this tag is absent.
  await openRepository();
  const rows = await database.all("SELECT id FROM categories");
  expect(rows).toHaveLength(DEFAULT_INTENTION_CATEGORIES.length - 1);
});
