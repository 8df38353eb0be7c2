/*
 * Checks how sessions get their categories, by calling the repository on top of the fake database.
 * Each test starts from a newly initialized repository, and the databases are reset afterwards.
 * The tests follow a session from the choice of the backfill, through the batches and the answers,
 * to the tag of its path and the time counted for it. Sessions are placed in time relative to one
 * fixed moment, which also serves as the activation time.
 */
import { finishedSession, testSession } from "@/intentions/records/testSession";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import type { Database } from "@/platform/sql";
import { createIntentionRepository } from "./createIntentionRepository";
import type { IntentionRepository } from "./repository";

let repository: IntentionRepository;
let database: Database;
beforeEach(async () => {
  repository = createIntentionRepository();
  await repository.initializeIntentionRepository();
  // The name has to be the one that the repository opens, so that the raw queries of the last test
  // see its rows.
  database = await openDatabase("intentions-v1.db");
});
afterEach(resetDatabases);

const DAY = 86_400_000;
/**
 * Months count from zero, so 4 is May; the hour is local time.
 */
const NOW = new Date(2026, 4, 10, 9).getTime();

/** One waiting session for each number of days before now. */
async function addSessions(daysBefore: readonly number[]) {
  for (const [index, days] of daysBefore.entries()) {
    // The index keeps ids apart when ages are equal. The list [3, 2, -1] gives "3-0", "2-1" and
    // "-1-2"; a negative age lies after now.
    const id = `${days}-${index}`;
    // Sixty seconds is the shortest duration that is still eligible for classification.
    await repository.finalizeIntentionSession(finishedSession(60, { id, startedAt: NOW - days * DAY }));
  }
}

const times = (count: number, days: number) => Array.from({ length: count }, () => days);

// In the first case 12 recent sessions are filled up with 8 of the older 15 to reach 20. In the
// second, 25 recent ones are enough, so no older one is added. A hundred days is too old for the
// adaptive scope, the whole history stops at 60, and the last scope takes none.
test.each([
  ["adaptive", [...times(12, 5), ...times(15, 40)], 20],
  ["adaptive", [...times(25, 5), ...times(15, 40)], 25],
  ["adaptive", times(5, 100), 0],
  ["all-history", times(70, 200), 60],
  ["new-only", times(5, 5), 0],
])("the backfill %s of sessions %j days old takes %i", async (scope, days, totalCount) => {
  await addSessions(days);
  // This session starts a day after the activation, so it must not raise any of the expected
  // counts.
  await addSessions([-1]);
  expect(await repository.prepareIntentionAnalysisBackfill(scope, NOW)).toEqual({
    completedCount: 0,
    pendingCount: totalCount,
    scope,
    totalCount,
  });
});

test("the latest sessions are classified first, then the backfill, until each has a tag", async () => {
  await addSessions([3, 2, -1]);
  await repository.prepareIntentionAnalysisBackfill("adaptive", NOW);
  const realtime = await repository.listDeferredAnalysisBatch(NOW);
  expect([realtime.mode, realtime.sessions.map(({ id }) => id)]).toEqual(["realtime", ["-1-2"]]);
  // Once tagged, the session is no longer eligible. The realtime list is then empty, and the next
  // batch comes from the queue, newest first.
  await repository.updateStoredSessionCategory("-1-2", null, "work", "ai", "key");

  const bootstrap = await repository.listDeferredAnalysisBatch(NOW);
  expect([bootstrap.mode, bootstrap.sessions.map(({ id }) => id)]).toEqual(["bootstrap", ["2-1", "3-0"]]);
  await repository.updateStoredSessionCategory("2-1", null, "work", "ai", "key");
  // The same scope and time find the existing job, so its progress is returned instead of a new
  // start. The realtime session was never queued and does not count; only "2-1" does.
  expect(await repository.prepareIntentionAnalysisBackfill("adaptive", NOW)).toMatchObject({
    completedCount: 1,
    pendingCount: 1,
  });
});

test("an automatic answer counts only while the session still waits for it", async () => {
  await repository.insertIntentionSession(testSession({ actualDurationSeconds: 60 }));
  const answer = (text: string) =>
    repository.updateStoredSessionCategory("session", text, "work", "ai", "key");
  // Refused because the session has not been marked as pending yet.
  expect(await answer("رياضيات")).toBe(false);
  await repository.markSessionsPending(["session", "gone"]);
  expect((await repository.listPendingAnalysisSessions(["session"])).map(({ id }) => id)).toEqual([
    "session",
  ]);
  // An answer to another text than the stored one is refused, and the session goes on waiting, as
  // the accepted answer below shows.
  expect(await answer("نص قديم")).toBe(false);
  expect(await repository.updateStoredSessionCategory("session", "رياضيات", "gone", "ai", "key")).toBe(false);
  expect(await answer("رياضيات")).toBe(true);
  // The first answer completed the session, so the same answer is refused the second time.
  expect(await answer("رياضيات")).toBe(false);
});

test("a tag of a path is set once by an answer and again only by hand", async () => {
  await repository.finalizeIntentionSession(finishedSession(60));
  const pathCategory = async () => (await repository.getStoredIntentionPathActivity("session"))?.category.id;
  await repository.updateStoredSessionCategory("session", null, "work", "ai", null);
  expect(await pathCategory()).toBe("work");
  // Without an expected text the session itself takes the new tag, but its path already has one
  // and keeps it.
  await repository.updateStoredSessionCategory("session", null, "reading", "ai", null);
  expect(await pathCategory()).toBe("work");
  await repository.updateStoredSessionCategory("session", null, "reading", "manual", null);
  expect(await pathCategory()).toBe("reading");
});

test("the tag of the same intention is used again: one chosen by hand first, others for the same tags", async () => {
  const add = async (
    id: string,
    category: string,
    source: "ai" | "manual",
    key: string | null,
    text = "Math",
  ) => {
    await repository.finalizeIntentionSession(finishedSession(60, { id, originalText: text }));
    await repository.updateStoredSessionCategory(id, null, category, source, key);
  };
  // Spaces and full-width letters have to match the stored "Math", which shows that texts are
  // compared in normalized form.
  const reuse = (key: string) => repository.getPreviouslyClassifiedCategoryId("  ｍａｔｈ ", "new", key);
  await add("a", "work", "ai", "old tags");
  expect(await reuse("tags")).toBeNull();
  await add("b", "reading", "ai", "tags");
  expect(await reuse("tags")).toBe("reading");
  await add("c", "creative-work", "manual", null);
  await add("d", "work", "ai", "tags");
  // The choice by hand wins although "d" was tagged later, and it holds for any key.
  expect(await reuse("other tags")).toBe("creative-work");
  // Being left unclassified by hand is not a tag to pass on to other sessions.
  await add("e", "unclassified", "manual", null, "غير ذلك");
  expect(await repository.getPreviouslyClassifiedCategoryId("غير ذلك", "new", "tags")).toBeNull();
});

test("the tag chosen for a path moves all its sessions and their time", async () => {
  await repository.finalizeIntentionSession(finishedSession(60, { id: "first" }));
  await repository.insertIntentionSession(testSession({ intentionPathId: "first", startedAt: NOW + 1 }));
  expect(await repository.updateStoredIntentionPathCategory("first", "work")).toBe(true);
  expect(await repository.updateStoredIntentionPathCategory("first", "gone")).toBe(false);
  expect(await repository.updateStoredIntentionPathCategory("gone", "work")).toBe(false);
  expect(await database.all("SELECT DISTINCT category_id, classification_source FROM sessions")).toEqual([
    { category_id: "work", classification_source: "manual" },
  ]);
  // Leaving out rows of zero seconds shows where time is counted now: the 60 seconds were moved,
  // not counted twice.
  expect(await database.all("SELECT * FROM category_rollups WHERE focus_seconds > 0")).toEqual([
    { category_id: "work", focus_seconds: 60 },
  ]);
});
