/*
 * Checks how a stored plan is read back: what is given up as a whole, what is dropped singly, and
 * when reading rejects.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { EMPTY_STUDY_STATE } from "./studyState";
import { parseStudyState, readStudyState, STUDY_PLAN_KEY } from "./studyStateRecord";

afterEach(() => keyValueStore.reset());

test("a damaged plan is put aside and stops nothing; one that cannot be read is left alone", async () => {
  keyValueStore.entries.set(STUDY_PLAN_KEY, '{"version":2}');
  expect(await readStudyState()).toBe(EMPTY_STUDY_STATE);
  expect(keyValueStore.entries.get(`${STUDY_PLAN_KEY}/damaged`)).toBe('{"version":2}');
  // A failing storage must reject. Returning the empty state here would look like a plan that was
  // never stored.
  keyValueStore.failReads = new Error("locked");
  await expect(readStudyState()).rejects.toThrow("locked");
});

test("one bad entry costs only itself", () => {
  const target = {
    day: "2026-03-02",
    signature: "s",
    newTarget: 1,
    requiredNew: 0,
    reviewCount: 0,
    advanceIds: ["a", "a", 5],
    newSeconds: 45,
    reviewSeconds: 20,
    reviewDays: 0,
  };
  // `b` exceeds the two review days and `constructor` falls below two seconds, so both targets go.
  // Minutes 0 and 301 new cards lie outside their ranges, and an empty id leaves nothing to defer.
  const parsed = parseStudyState({
    version: 1,
    targets: { a: target, b: { ...target, reviewDays: 3 }, constructor: { ...target, newSeconds: 1 } },
    preferences: { a: { minutes: 0, newPerDay: 301 } },
    deferredNew: { day: "2026-03-02", deckIds: [""] },
  });
  expect(Object.keys(parsed.targets)).toEqual(["a"]);
  expect(parsed.targets.a?.advanceIds).toEqual(["a"]);
  expect(parsed.preferences.a).toEqual({ minutes: null, chapters: null, order: "sequence", review: "mixed" });
  expect(parsed.deferredNew).toBeUndefined();
});
