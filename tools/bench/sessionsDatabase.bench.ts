/*
 * Times the sessions repository on a database file with ten years of sessions, and beside it the
 * same SQL on plain SQLite. The repository works through a wrapper that notes each statement in
 * one shared list. After each run the list is played back on a copy of the file, so the difference
 * between the two figures is what the layers above SQLite cost. The restore must come first and be
 * flushed to the file, since the copy is made from it.
 */
import SQLite from "better-sqlite3";
import { copyFileSync, mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { createIntentionRepository } from "@/intentions/database/createIntentionRepository";
import { openRepository } from "@/intentions/database/openRepository";
import type { IntentionRepository } from "@/intentions/database/repository";
import { finishedSession } from "@/intentions/records/testSession";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import type { Database, SqlParams, SqlRunner } from "@/platform/sql";
import { median, print } from "./figures";
import { createHistory, DAY, NOW, PATH_COUNT, SESSION_COUNT } from "./sessionHistory";

/**
 * Null parameters mark SQL that went through `exec`; a statement run without values has an empty
 * list instead.
 */
type Statement = [sql: string, params: SqlParams | null];

/** Notes every statement, so that the same can be run on plain SQLite. */
function record(runner: SqlRunner, statements: Statement[]): SqlRunner {
  const note = (sql: string, params: SqlParams | null) => void statements.push([sql, params]);
  return {
    // The comma notes the statement first and then returns the runner's own result.
    exec: (sql) => (note(sql, null), runner.exec(sql)),
    run: (sql, params = []) => (note(sql, params), runner.run(sql, params)),
    first: (sql, params = []) => (note(sql, params), runner.first(sql, params)),
    all: (sql, params = []) => (note(sql, params), runner.all(sql, params)),
  };
}

async function openRecorded(statements: Statement[]): Promise<Database> {
  const database = await openRepository();
  return {
    ...record(database, statements),
    close: database.close,
    // The start and the end of a transaction do not pass through the runner, so they are noted by
    // hand around the work. If the work fails, the error goes on to the caller and no COMMIT is
    // noted.
    async transaction(work) {
      statements.push(["BEGIN IMMEDIATE", null]);
      const result = await database.transaction((runner) => work(record(runner, statements)));
      statements.push(["COMMIT", null]);
      return result;
    },
  };
}

function runPlain(file: SQLite.Database, prepared: Map<string, SQLite.Statement>, list: Statement[]) {
  for (const [sql, params] of list) {
    // `exec` takes SQL that cannot be prepared as one statement, such as several in a row.
    if (params === null) {
      file.exec(sql);
      continue;
    }
    // Statements are kept by their text across all measurements, so the plain side prepares each
    // only once.
    const statement = prepared.get(sql) ?? file.prepare(sql);
    prepared.set(sql, statement);
    // better-sqlite3 refuses `all` on a statement that returns no rows, so `reader` decides
    // between the two calls.
    if (statement.reader) statement.all(...params);
    else statement.run(...params);
  }
}

/** What takes seconds is told well enough by a few runs. */
const RUNS = { least: 3, most: 41, enoughMs: 3000 };

const folder = mkdtempSync(join(tmpdir(), "ostrel-bench-"));
const path = join(folder, "sessions.db");
try {
  const file = await openDatabase("intentions-v1.db", path);
  const statements: Statement[] = [];
  const repository = createIntentionRepository(() => openRecorded(statements));
  await repository.initializeIntentionRepository();
  const start = performance.now();
  await repository.restoreIntentionBackupData({
    calmActivities: [],
    categories: [],
    defaultCategoryOverrides: [],
    paths: [],
    sessions: createHistory(),
    version: 6,
  });
  console.log(`\nSessions database with ${SESSION_COUNT} sessions and ${PATH_COUNT} intentions`);
  print("restoring it from a backup", `${Math.round(performance.now() - start)} ms`);
  // Recent writes may still be in the log beside the database. This moves them into the main file,
  // the only one that is copied.
  await file.exec("PRAGMA wal_checkpoint(TRUNCATE)");
  copyFileSync(path, `${path}.plain`);
  const plain = new SQLite(`${path}.plain`);
  // SQLite sets foreign keys for each connection, so the copy has to turn them on itself.
  plain.exec("PRAGMA journal_mode = WAL; PRAGMA foreign_keys = ON");
  const prepared = new Map<string, SQLite.Statement>();

  async function measure(
    name: string,
    operation: (store: IntentionRepository, run: number) => Promise<unknown>,
  ) {
    const times: number[] = [];
    const plainTimes: number[] = [];
    const end = performance.now() + RUNS.enoughMs;
    // Three runs are made in any case, and up to 41 while the three seconds last. If a run and its
    // playback take 1.5 s, it stops after three; at 10 ms it makes all 41.
    for (let run = 0; run < RUNS.least || (run < RUNS.most && performance.now() < end); run += 1) {
      // The list is emptied in place, because the wrappers hold on to this very array.
      statements.length = 0;
      const before = performance.now();
      await operation(repository, run);
      const between = performance.now();
      // Playing back after each run keeps the copy in step with the repository's database, so the
      // next statements meet the same rows on both sides.
      runPlain(plain, prepared, statements);
      times.push(between - before);
      plainTimes.push(performance.now() - between);
    }
    print(name, `${median(times).toFixed(2)} ms`);
    print("  the same statements on plain SQLite", `${median(plainTimes).toFixed(2)} ms`);
  }

  await measure("start-up snapshot", (store) => store.initializeIntentionRepository());
  // Unlike the measurement before, this makes a new repository each time, so the opening counts
  // too.
  await measure("opening and snapshot", () =>
    createIntentionRepository(() => openRecorded(statements)).initializeIntentionRepository(),
  );
  // The run's number goes into the id, so each run writes a session of its own.
  await measure("writing a finished session", (store, run) =>
    store.finalizeIntentionSession(finishedSession(1500, { id: `new-${run}`, startedAt: NOW })),
  );
  // Gives the UTC date of a day so many days ago, cut from the ISO text to its first ten
  // characters.
  const day = (ago: number) => new Date(NOW - ago * DAY).toISOString().slice(0, 10);
  await measure("statistics of a year", (store) =>
    store.getStoredStatistics({ preset: "custom", from: day(366), to: day(1) }, null, 0),
  );
  await measure("statistics of all ten years", (store) =>
    store.getStoredStatistics({ preset: "all" }, null, 0),
  );
  await measure("first page of the session list", (store) =>
    store.getStoredStatisticsSessions({ from: day(3650), to: day(1) }, {}, null, null),
  );
  await measure("an export of all sessions", (store) =>
    store.getStoredStatisticsExport({ from: day(3650), to: day(1) }, {}, null),
  );
  await measure("a whole backup", (store) => store.createIntentionBackupData());
  await measure("recent intentions", (store) => store.listRecentIntentionTexts());
  await measure("intentions for planning", (store) => store.listStoredIntentionPathsForPlanning());
  plain.close();
} finally {
  // The databases are let go before their folder is deleted, also when a measurement has thrown.
  resetDatabases();
  rmSync(folder, { recursive: true, force: true });
}
