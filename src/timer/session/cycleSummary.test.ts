/*
 * Checks what the parser keeps, repairs or refuses, with a fixed time as its clock, and then how a
 * load, saves and a clear that overlap leave the storage. The last test goes through a memory
 * store and the real clock.
 */
import { createMemoryKeyValueStore } from "@/platform/keyValue.fake";
import {
  clearCycleCompletionSummary,
  loadCycleCompletionSummary,
  parseCycleCompletionSummary,
  saveCycleCompletionSummary,
} from "./cycleSummary";

const NOW = Date.parse("2026-03-05T10:00:00Z");
const HOUR = 3_600_000;
const summary = { completedAt: NOW, focusSeconds: 6000, intention: "اقرأ", rounds: 4 };
/**
 * The changes are spread last, so a case can replace the version or a required field of an
 * otherwise valid text.
 */
const parse = (changes: object) =>
  parseCycleCompletionSummary(JSON.stringify({ version: 3, ...summary, ...changes }), NOW);

test("keeps what is sound of a stored summary", () => {
  const review = { intention: "اقرأ", pathId: "", sessionId: "s", closedAt: NOW };
  const stored = {
    rounds: 12,
    focusSeconds: 59.6,
    title: `  ${"ن".repeat(300)}`,
    cycleSeed: 0,
    outcome: "great",
    pendingOutcome: "progressed",
    continuationSaved: "yes",
    review,
  };
  // Rounds fall from 12 to the limit of 8, 59.6 seconds become 60 and 300 letters become 240. The
  // seed 0, the unknown outcome, the "yes" and the review with an empty path are dropped without
  // costing the summary.
  expect(parse(stored)).toEqual({
    ...summary,
    version: 3,
    rounds: 8,
    focusSeconds: 60,
    title: "ن".repeat(240),
    pendingOutcome: "progressed",
  });
  expect(parse({ review: { ...review, pathId: "p" } })?.review).toEqual({ ...review, pathId: "p" });
  // A version 2 text without thought keys gets an empty list; the version 3 text above must not
  // get one.
  expect(parse({ version: 2 })?.suggestedThoughtKeys).toEqual([]);
});

// 25 hours exceed the one day allowed, and two minutes ahead exceed the one minute of tolerance.
test.each([
  ["from yesterday", { completedAt: NOW - 25 * HOUR }],
  ["from a clock that ran ahead", { completedAt: NOW + 120_000 }],
  ["of a later version", { version: 4 }],
  ["without its length", { focusSeconds: null }],
])("a summary %s is none", (_, changes) => expect(parse(changes)).toBeNull());

test("the last save wins, also when an earlier one failed, and clearing away a stale one spares it", async () => {
  const storage = createMemoryKeyValueStore();
  // Loading reads the real clock, so this summary needs the present time to be accepted.
  const fresh = { ...summary, completedAt: Date.now() };
  storage.entries.set("@vererazu/pending-cycle-completion-v1", JSON.stringify(summary));
  // Not awaited on purpose: the removal of the stale text has to meet the writes that follow.
  const stale = loadCycleCompletionSummary(storage);
  jest.spyOn(storage, "setItem").mockRejectedValueOnce(new Error("Full"));
  const first = saveCycleCompletionSummary({ ...fresh, rounds: 1 }, storage);
  await Promise.resolve();
  const cleared = clearCycleCompletionSummary(storage);
  const last = saveCycleCompletionSummary(fresh, storage);
  await expect(first).rejects.toThrow("Full");
  expect(await stale).toBeNull();
  await Promise.all([cleared, last]);
  expect(await loadCycleCompletionSummary(storage)).toEqual({ ...fresh, version: 3 });
});
