/*
 * Runs the repository's session writes against the fake database and then reads the tables by SQL,
 * because rollups, paths and refused records matter here as much as what the repository returns.
 * Each test starts with a fresh, initialized repository and leaves the databases reset. Three
 * rules run through the cases: a finished session is not written or counted again, what the user
 * decided outlives stale copies of a session, and the running totals agree with a rebuild from the
 * stored rows.
 */
import { finishedSession, testSession } from "@/intentions/records/testSession";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import type { Database } from "@/platform/sql";
import { createIntentionRepository } from "./createIntentionRepository";
import type { IntentionRepository } from "./repository";
import { rebuildRollupsInTransaction } from "./rollups";

let repository: IntentionRepository;
let database: Database;

beforeEach(async () => {
  repository = createIntentionRepository();
  await repository.initializeIntentionRepository();
  // A second way into the tables that the repository writes. It is opened after initialization, so
  // the queries of the tests find the tables in place.
  database = await openDatabase("intentions-v1.db");
});
afterEach(resetDatabases);

/**
 * Nine in the morning of 10 May 2026 in the local zone; the month index 4 stands for May.
 */
const MORNING = new Date(2026, 4, 10, 9).getTime();
const HOUR = 3_600_000;

/**
 * Reads the four rollup tables in a fixed order, so that two results can be compared with
 * `toEqual`. Categories without focus are left out, so it makes no difference whether a category
 * that lost its last seconds still has a row.
 */
async function readRollups() {
  return {
    days: await database.all("SELECT * FROM daily_rollups ORDER BY day_key"),
    categories: await database.all(
      "SELECT * FROM category_rollups WHERE focus_seconds > 0 ORDER BY category_id",
    ),
    hours: await database.all("SELECT * FROM hourly_focus_rollups ORDER BY hour"),
    lifetime: await database.all("SELECT * FROM lifetime_rollups"),
  };
}

test("what the user decided about an intention survives every write of its sessions", async () => {
  const session = testSession({ id: "second", intentionPathId: "path", startedAt: MORNING + HOUR });
  await repository.finalizeIntentionSession(finishedSession(600, { id: "path" }));
  await repository.updateStoredIntentionPathCategory("path", "work");
  await repository.markStoredIntentionPathContinued("path", "الفصل الثالث", MORNING);
  // Taken after the user's two decisions and before the later writes, this row is the yardstick
  // for the end of the test.
  const decided = await database.first("SELECT * FROM intention_paths");

  await repository.insertIntentionSession(session);
  // Ends "second" after a minute and starts "third" on the same path, so an ending and a beginning
  // both pass over the decided row.
  await repository.splitActiveIntentionSession(
    { ...session, status: "completed", actualDurationSeconds: 60, endedAt: MORNING + 2 * HOUR },
    { ...session, id: "third", startedAt: MORNING + 2 * HOUR },
  );
  await repository.finalizeIntentionSession(finishedSession(90, { id: "third", intentionPathId: "path" }));

  expect(decided).toMatchObject({ status: "ongoing", next_step: "الفصل الثالث", category_id: "work" });
  // Comparing the whole table shows a column that fell back to its default as well as a second row
  // for the same path.
  expect(await database.all("SELECT * FROM intention_paths")).toEqual([decided]);
});

test("a finished session is written and counted once", async () => {
  const finished = finishedSession(600);
  await repository.insertIntentionSession(testSession());
  await repository.finalizeIntentionSession(finished);
  const rollups = await readRollups();
  // The 900 seconds differ from the stored 600 on purpose: a second write would show in the row, a
  // second count in the totals.
  await repository.finalizeIntentionSession({ ...finished, actualDurationSeconds: 900 });
  // The first half is finished already, so the second must not appear either; the query at the end
  // finds no session "next".
  await repository.splitActiveIntentionSession(finished, testSession({ id: "next" }));
  await repository.replayRecoveredIntentionSessions([finished]);
  // A late progress report still believes that the session runs. The update applies to active
  // rows, so its 700 seconds are dropped.
  await repository.updateIntentionSessionProgress(testSession({ actualDurationSeconds: 700 }));

  expect(await readRollups()).toEqual(rollups);
  expect(rollups.lifetime).toMatchObject([{ total_focus_seconds: 600, started_focus_sessions: 1 }]);
  expect(await database.all("SELECT id, actual_duration_seconds AS seconds FROM sessions")).toEqual([
    { id: "session", seconds: 600 },
  ]);
});

test("a session whose tag was deleted meanwhile gets the one that replaces it", async () => {
  await repository.createStoredUserCategory("own", "فيزياء", "");
  const session = testSession({ categoryId: "own", classificationSource: "manual" });
  await repository.insertIntentionSession(session);
  // From here on the records below name a category that no longer exists, as a copy in memory
  // would.
  await repository.deleteStoredCategory("own");
  await repository.updateIntentionSessionText({ ...session, originalText: "كيمياء" });
  // `session` still has the active status, and its fields are spread over the finished fixture, so
  // the status has to be set again after them.
  await repository.finalizeIntentionSession(finishedSession(600, { ...session, status: "completed" }));
  await repository.replayRecoveredIntentionSessions([
    finishedSession(60, { id: "blank", originalText: "", categoryId: "own" }),
    finishedSession(60, { id: "calm", kind: "meditation", categoryId: "own" }),
  ]);
  // The replacement depends on the session: without an intention it is "focus-free", for a
  // meditation "meditation", and with a text that awaits sorting "unclassified".
  expect(await database.all("SELECT id, category_id FROM sessions ORDER BY id")).toEqual([
    { id: "blank", category_id: "focus-free" },
    { id: "calm", category_id: "meditation" },
    { id: "session", category_id: "unclassified" },
  ]);
});

test("a record that the database refuses is put away and stops neither the others nor the start", async () => {
  // The cast takes a null past the type checker, so that it is the database that turns the row
  // down.
  const damaged = finishedSession(60, { id: "damaged", kind: null as unknown as "focus" });
  const refused = await repository.replayRecoveredIntentionSessions([damaged, finishedSession(600)]);
  expect(refused).toEqual(["damaged"]);
  expect(await database.all("SELECT id FROM sessions")).toEqual([{ id: "session" }]);
  // The complete record is kept as JSON under its own key, so nothing of the refused session is
  // lost.
  expect(await database.first("SELECT value FROM metadata WHERE key LIKE 'refused-session/%'")).toEqual({
    value: JSON.stringify(damaged),
  });
});

test("a tag chosen by hand while the session ran outlives the copy that ends it", async () => {
  await repository.insertIntentionSession(testSession());
  await repository.updateStoredSessionCategory("session", null, "reading", "manual", null);
  // Both this copy and the next one date from before the choice. Neither the progress update nor
  // the final write may bring their older classification back.
  await repository.updateIntentionSessionProgress(testSession({ actualDurationSeconds: 300 }));
  await repository.finalizeIntentionSession(finishedSession(600));
  expect(await database.first("SELECT * FROM sessions")).toMatchObject({
    actual_duration_seconds: 600,
    analysis_status: "complete",
    category_id: "reading",
    classification_source: "manual",
  });
  // The 600 seconds must be counted under the category that was stored, not under the one in the
  // finishing copy.
  expect((await readRollups()).categories).toEqual([{ category_id: "reading", focus_seconds: 600 }]);
});

describe("replaying a running session", () => {
  const running = testSession({ id: "running", startedAt: MORNING + HOUR });

  test("ends the older ones where it began", async () => {
    // Starts before `running`, so the replay has to end it. Its 120 seconds go into the lifetime
    // total, while the replayed session still runs and adds nothing.
    await repository.insertIntentionSession(testSession({ id: "old", actualDurationSeconds: 120 }));
    await repository.replayRecoveredIntentionSessions([running]);
    expect(await database.all("SELECT id, status, ended_at FROM sessions ORDER BY id")).toEqual([
      { id: "old", status: "abandoned", ended_at: running.startedAt },
      { id: "running", status: "active", ended_at: null },
    ]);
    expect((await readRollups()).lifetime).toMatchObject([{ total_focus_seconds: 120 }]);
  });

  test("gives way to a newer one", async () => {
    // The stored session began an hour after the replayed one, which is therefore dropped without
    // leaving a row.
    await repository.insertIntentionSession(testSession({ id: "newer", startedAt: MORNING + 2 * HOUR }));
    await repository.replayRecoveredIntentionSessions([running]);
    expect(await database.all("SELECT id FROM sessions")).toEqual([{ id: "newer" }]);
  });

  test("keeps the copy that has come further, with the rounds of either", async () => {
    // The stored copy leads with 1500 against 900 seconds, the replayed one with two rounds
    // against one. The result takes the seconds from the first and the round count and the skipped
    // mark from the second.
    const stored = { ...running, completedFocusSeconds: 1500, actualDurationSeconds: 1500 };
    await repository.insertIntentionSession({ ...stored, completedFocusRoundCount: 1 });
    await repository.replayRecoveredIntentionSessions([
      { ...running, completedFocusSeconds: 900, completedFocusRoundCount: 2, hasSkippedFocusRound: true },
    ]);
    const { activeSession } = await repository.initializeIntentionRepository();
    expect(activeSession).toEqual({
      ...stored,
      completedFocusRoundCount: 2,
      hasSkippedFocusRound: true,
    });
  });
});

// Sends sessions through the different ways of writing, moving, deleting, importing and restoring.
// Each of them adjusts the rollups step by step, and the sum of these steps has to match what a
// rebuild finds in the rows.
test("after a mixed run the totals equal a rebuild", async () => {
  // Ten minutes before midnight: what starts an hour later belongs to the next day, so the daily
  // rollups get more than one row.
  const lateEvening = new Date(2026, 4, 10, 23, 50).getTime();
  await repository.createStoredUserCategory("own", "فيزياء", "");
  await repository.insertIntentionSession(testSession({ id: "a", startedAt: lateEvening }));
  await repository.splitActiveIntentionSession(
    finishedSession(900, {
      id: "a",
      startedAt: lateEvening,
      hasSkippedFocusRound: true,
      status: "abandoned",
    }),
    testSession({ id: "b", startedAt: lateEvening + HOUR }),
  );
  await repository.finalizeIntentionSession(
    finishedSession(1500, { id: "b", startedAt: lateEvening + HOUR }),
  );
  await repository.finalizeIntentionSession(finishedSession(0, { id: "c", completedFocusRoundCount: 0 }));
  await repository.finalizeIntentionSession(finishedSession(300, { id: "d", kind: "meditation" }));
  await repository.finalizeIntentionSession(
    finishedSession(300, { id: "e", kind: "meditation", status: "abandoned" }),
  );
  await repository.insertCalmActivity({
    id: "breath",
    completedAt: lateEvening + HOUR,
    durationSeconds: 120,
    kind: "breathing",
    title: "تنفس",
  });
  await repository.replayRecoveredIntentionSessions([
    finishedSession(700.4, { id: "f", originalText: "" }),
    testSession({ id: "g", startedAt: lateEvening + 2 * HOUR, actualDurationSeconds: 50 }),
  ]);
  // The categories change after the sessions were counted, and one of them is then deleted, so
  // seconds that are already in the rollups have to move along.
  await repository.updateStoredSessionCategory("a", null, "own", "manual", null);
  await repository.updateStoredIntentionPathCategory("b", "reading");
  await repository.updateStoredSessionCategory("b", null, "own", "manual", null);
  await repository.deleteStoredCategory("own");
  await repository.importFinalizedExternalFocusSession({
    id: "watch-1",
    cycleId: "c1",
    intention: "قراءة",
    startedAt: MORNING,
    endedAt: MORNING + 600_000,
    actualSeconds: 600,
    plannedSeconds: 1500,
    completed: false,
  });
  const backup = await repository.createIntentionBackupData();
  // The restored session names a category that does not exist, and is then given another by hand.
  await repository.restoreIntentionBackupData({
    ...backup,
    sessions: [finishedSession(1000, { id: "restored", categoryId: "gone" })],
  });
  await repository.updateStoredSessionCategory("restored", null, "work", "manual", null);

  // Has to be read before the rebuild, which replaces the very rows that are compared.
  const counted = await readRollups();
  await database.transaction(rebuildRollupsInTransaction);
  expect(counted).toEqual(await readRollups());
  // The focus comes from "a", "b", "f", the watch import and "restored", which makes five started
  // sessions. "c" has no seconds and "g" still runs, so neither counts, and the 700.4 seconds of
  // "f" enter as 700.
  expect(counted.lifetime).toEqual([
    {
      id: 1,
      total_focus_seconds: 900 + 1500 + 700 + 600 + 1000,
      calm_seconds: 420,
      completed_focus_sessions: 4,
      started_focus_sessions: 5,
    },
  ]);
});

test("a title can be given afterwards only to a session without an intention", async () => {
  await repository.finalizeIntentionSession(finishedSession(60, { id: "blank", originalText: "" }));
  await repository.finalizeIntentionSession(finishedSession(60, { id: "named" }));
  // The leading space is trimmed before the title is cut, so 240 of the 300 letters remain and
  // none of the room goes to the space.
  await repository.saveRetrospectiveSessionTitle("blank", ` ${"ن".repeat(300)}`);
  await expect(repository.saveRetrospectiveSessionTitle("blank", " ")).rejects.toThrow("Empty session title");
  await expect(repository.saveRetrospectiveSessionTitle("named", "عنوان")).rejects.toThrow("not eligible");
  const day = "2026-05-10";
  const { sessions } = await repository.getStoredStatisticsSessions({ from: day, to: day }, {}, null, null);
  expect(sessions.map(({ text }) => text)).toEqual(["رياضيات", "ن".repeat(240)]);
});
