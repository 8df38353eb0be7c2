/*
 * Checks how paths and suggestions behave through the repository's own calls: status changes,
 * renaming, tags, the list for planning and recent texts. Most tests first store finished
 * sessions, since a path comes into being with its first session and takes over that session's id.
 * The database is reset after each test, so the same ids can be used again.
 */
import { finishedSession, testSession } from "@/intentions/records/testSession";
import { resetDatabases } from "@/platform/database.fake";
import { createIntentionRepository } from "./createIntentionRepository";
import type { IntentionRepository } from "./repository";
import { parseDismissedIntentionSuggestions } from "./suggestions";

let repository: IntentionRepository;
beforeEach(() => {
  repository = createIntentionRepository();
});
afterEach(() => {
  resetDatabases();
  jest.restoreAllMocks();
});

const NOW = new Date(2026, 4, 10, 9).getTime();

test("a path follows the user's decisions", async () => {
  await repository.finalizeIntentionSession(finishedSession(60));
  const path = async () => (await repository.getStoredIntentionPathActivity("session"))?.path;
  // The outer spaces go first and then the text is cut: 130 letters become 120.
  await repository.markStoredIntentionPathContinued("session", `  ${"خ".repeat(130)}`, 10);
  expect(await path()).toMatchObject({ status: "ongoing", nextStep: "خ".repeat(120), updatedAt: 10 });
  await repository.markStoredIntentionPathCompleted("session", 20);
  // Completing a path clears its next step, and resuming it below does not bring the step back.
  expect(await path()).toMatchObject({ status: "completed", nextStep: null, completedAt: 20 });
  await repository.markStoredIntentionPathResumed("session", 30);
  expect(await path()).toMatchObject({ status: "ongoing", nextStep: null, completedAt: null });
  await repository.markStoredIntentionPathReviewDeferred("session", 40);
  // Deferring at 40 changes the status but leaves the time of the last update at 30.
  expect(await path()).toMatchObject({ status: "undecided", updatedAt: 30 });
});

test("a renamed path takes its sessions along, but never while one runs", async () => {
  await repository.finalizeIntentionSession(finishedSession(60));
  // The backfill has to be prepared before the renaming, so that the session is counted in its
  // progress further down.
  await repository.prepareIntentionAnalysisBackfill("all-history", NOW + 1);
  expect(await repository.renameStoredIntentionPath("session", " ")).toBe(false);
  // A title of 241 characters is refused as a whole and not shortened, unlike a next step.
  expect(await repository.renameStoredIntentionPath("session", "ن".repeat(241))).toBe(false);
  expect(await repository.renameStoredIntentionPath("session", " جبر ")).toBe(true);
  // Renaming also rewrites the text of the session and marks it as 'manual', although its category
  // is still unclassified.
  expect(await repository.getStoredIntentionPathActivity("session")).toMatchObject({
    path: { title: "جبر" },
    sessions: [{ originalText: "جبر", classificationSource: "manual", category: { id: "unclassified" } }],
    totalFocusSeconds: 60,
  });
  // The renamed session counts as done in the backfill.
  expect(await repository.getIntentionBackfillProgress()).toMatchObject({ completedCount: 1 });

  // This session is still running on the same path, which is enough to block the next renaming.
  await repository.insertIntentionSession(testSession({ id: "next", intentionPathId: "session" }));
  expect(await repository.renameStoredIntentionPath("session", "هندسة")).toBe(false);
});

test("only a path whose tag was taken off is kept untagged, whatever it is renamed to", async () => {
  await repository.finalizeIntentionSession(finishedSession(60));
  // Renaming alone leaves the path untagged with a manual source. That must not be mistaken for a
  // tag that the user took off.
  for (const title of ["جبر", "هندسة"]) await repository.renameStoredIntentionPath("session", title);
  expect(await repository.isPathKeptUntagged("session")).toBe(false);
  await repository.updateStoredIntentionPathCategory("session", "unclassified");
  await repository.renameStoredIntentionPath("session", "جبر");
  expect(await repository.isPathKeptUntagged("session")).toBe(true);
});

test("planning hears of every path that was focused on", async () => {
  const pathId = "first";
  await repository.finalizeIntentionSession(finishedSession(60, { id: "first", startedAt: NOW }));
  await repository.finalizeIntentionSession(
    finishedSession(60, { id: "b", intentionPathId: pathId, startedAt: NOW + 5 }),
  );
  // Both later sessions start at the same moment and 'a' is stored last, yet 'b' is expected as
  // the latest: the higher id decides a tie, not the order of writing.
  await repository.finalizeIntentionSession(
    finishedSession(60, { id: "a", intentionPathId: pathId, startedAt: NOW + 5 }),
  );
  // A session without any focused seconds must not bring its path into the list.
  await repository.finalizeIntentionSession(finishedSession(0, { id: "unused" }));
  expect(await repository.listStoredIntentionPathsForPlanning()).toEqual([
    {
      categoryId: "unclassified",
      completedAt: null,
      firstFocusedAt: NOW,
      latestFocusedAt: NOW + 5,
      latestSessionId: "b",
      pathId,
      status: "undecided",
      title: "رياضيات",
    },
  ]);
});

test("recent intentions are offered once each, and a dismissed one again when it is used again", async () => {
  const use = (originalText: string, startedAt: number) =>
    repository.finalizeIntentionSession(finishedSession(60, { id: `${startedAt}`, originalText, startedAt }));
  await use("math", NOW);
  await use("قراءة", NOW + 1);
  await use("Math", NOW + 2);
  await use("", NOW + 3);
  // 'math' and 'Math' count as one intention, shown in its latest spelling and placed by its
  // latest use. The empty text is left out.
  expect(await repository.listRecentIntentionTexts()).toEqual(["Math", "قراءة"]);
  // Even a limit of 0 gives one suggestion.
  expect(await repository.listRecentIntentionTexts(0)).toEqual(["Math"]);

  // The dismissal falls after the uses up to NOW + 3 and before the one at NOW + 5, so only that
  // last use brings the intention back.
  jest.spyOn(Date, "now").mockReturnValue(NOW + 4);
  await repository.dismissRecentIntentionSuggestion(" MATH ");
  expect(await repository.listRecentIntentionTexts()).toEqual(["قراءة"]);
  await use("math", NOW + 5);
  expect(await repository.listRecentIntentionTexts()).toEqual(["math", "قراءة"]);
});

test("a damaged list of dismissals keeps what can be read", () => {
  const entries = [
    { dismissedAt: -1, key: "a" },
    { dismissedAt: 2.7, key: " B " },
    { dismissedAt: 3, key: "b" },
    5,
  ];
  // The negative time and the bare number are dropped, 2.7 is cut to 2, and ' B ' becomes 'b'. Of
  // two entries with the same key the first one stays, even though the second has a later time.
  expect(parseDismissedIntentionSuggestions(JSON.stringify(entries))).toEqual([{ dismissedAt: 2, key: "b" }]);
  expect(parseDismissedIntentionSuggestions("{")).toEqual([]);
});
