/*
 * Tests how the stored closure state is read and written, using a fake key-value store. The
 * parsing tests spoil one part of a valid record and pass a fixed time; the last test goes through
 * saving and loading.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { EMPTY_INTENTION_CLOSURE_STATE } from "./closureState";
import {
  loadIntentionClosureState,
  parseIntentionClosureState,
  saveIntentionClosureState,
} from "./closureStorage";

/**
 * Months count from 0, so this is 10 May 2026, midnight local time.
 */
const NOW = new Date(2026, 4, 10).getTime();
const review = { closedAt: NOW - 1000, intention: "قراءة", pathId: "path", sessionId: "session" };
const continuation = {
  intention: "رياضيات",
  nextStep: "الفصل الثالث",
  pathId: "other",
  savedAt: 5,
  sourceSessionId: "source",
};
const stored = { continuation, pendingReview: review, version: 2 };

afterEach(() => keyValueStore.reset());

// The first is 8 days old against a limit of 7, the second lies 120 seconds ahead where 60 are
// tolerated, and the third is blank after trimming.
test.each([
  ["an old question", { ...review, closedAt: NOW - 8 * 86_400_000 }],
  ["one from the future", { ...review, closedAt: NOW + 120_000 }],
  ["one without a text", { ...review, intention: "  " }],
])("drops %s and keeps the intention to continue", (_, pendingReview) => {
  expect(parseIntentionClosureState({ ...stored, pendingReview }, NOW)).toEqual({
    continuation,
    pendingReview: null,
  });
});

test("drops a damaged continuation alone, and a record of another version whole", () => {
  // A next step may be null or a string, so the number 3 spoils its half.
  const damaged = { ...stored, continuation: { ...continuation, nextStep: 3 } };
  expect(parseIntentionClosureState(damaged, NOW)).toEqual({ continuation: null, pendingReview: review });
  expect(parseIntentionClosureState({ ...stored, version: 3 }, NOW)).toEqual(EMPTY_INTENTION_CLOSURE_STATE);
});

test("leaves no record behind when nothing is open", async () => {
  // Loading judges a review by the real clock, not by NOW, so none is saved here.
  await saveIntentionClosureState({ continuation, pendingReview: null });
  expect(await loadIntentionClosureState()).toEqual({ continuation, pendingReview: null });
  await saveIntentionClosureState(EMPTY_INTENTION_CLOSURE_STATE);
  expect(keyValueStore.entries.size).toBe(0);
});
