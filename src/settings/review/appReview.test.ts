/*
 * Checks the request for a store review from the rules up to the hook that waits for a good
 * moment. The first tests feed plain values to the rules and the parser. The next run
 * `createAppReview` against fakes of storage, links and store, where each new instance stands for
 * a new run of the app. The last one drives `useAutomaticAppReview` with a stopped clock.
 */
import { act, renderHook } from "@testing-library/react-native";
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { openedLinks } from "@/platform/links.fake";
import { storeReview } from "@/platform/storeReview.fake";
import { stopClock } from "@tests/clock";
import { createAppReview } from "./appReview";
import { summarizeAppReviewEngagement } from "./appReviewEngagement";
import { shouldRequestAppReview } from "./appReviewRules";
import { appReviewRecord, parseStoredAppReviewState } from "./appReviewState";
import { useAutomaticAppReview } from "./useAutomaticAppReview";

jest.mock("@/core/settings", () => ({ STORE_LISTING_URL: "https://store.test/app?id=1" }));

const DAY = 86_400_000;
/**
 * Far enough from zero that an attempt 400 days back still has a positive time.
 */
const now = 1000 * DAY;
/**
 * The position in the list becomes the day, so each entry is a day of its own.
 */
const days = (...entries: [seconds: number, rounds: number][]) =>
  summarizeAppReviewEngagement(entries.map(([seconds, rounds], day) => ({ day, seconds, rounds })));
/**
 * Two times 900 seconds is 1800, exactly the half hour that the first case needs.
 */
const twoDays = days([900, 1], [900, 1]);
/**
 * Five days and 9000 seconds. Against the default attempt with 2 days and 1800 seconds that is 3
 * days and 7200 seconds more, just enough to be asked again.
 */
const fiveDays = days([1800, 1], [1800, 1], [1800, 1], [1800, 1], [1800, 1]);
const attempt = (daysAgo: number, more = {}) => ({
  appVersion: "1.0.0",
  attemptedAt: now - daysAgo * DAY,
  focusDayCount: 2,
  totalFocusSeconds: 1800,
  ...more,
});

// The fakes are shared by the whole file, so a failing write or a missing store would otherwise
// reach the next test.
beforeEach(() => {
  keyValueStore.reset();
  Object.assign(storeReview, { isAvailable: true, requests: 0 });
  moveApp("active");
});

// Most refusals miss one limit narrowly. With 1801 seconds at the last attempt, for example, 9000
// leaves 7199, one second short of two hours.
test.each([
  ["two days with half an hour in all", twoDays, [], true],
  ["a second short of it", days([900, 1], [899, 1]), [], false],
  ["one busy day", days([3600, 5]), [], false],
  ["a second day without a completed round", days([1800, 2], [900, 0]), [], false],
  ["a second day with a round and no time", days([1800, 2], [0, 1]), [], false],
  ["120 days, 3 days of focus and 2 hours after the last", fiveDays, [attempt(120)], true],
  ["119 days after it", fiveDays, [attempt(119)], false],
  ["too few days since", fiveDays, [attempt(200, { focusDayCount: 3 })], false],
  ["too little time since", fiveDays, [attempt(200, { totalFocusSeconds: 1801 })], false],
  ["asked in this version", fiveDays, [attempt(400, { appVersion: "2.0.0" })], false],
  ["asked twice within a year", fiveDays, [attempt(364), attempt(150)], false],
  ["the earlier of the two a year old", fiveDays, [attempt(365), attempt(150)], true],
  ["a clock that was set back", fiveDays, [attempt(-5)], false],
])("%s", (_, engagement, attempts, isAsked) => {
  const state = { attempts, manualReviewOpenedAt: null };
  expect(shouldRequestAppReview({ appVersion: "2.0.0", engagement, now, state })).toBe(isAsked);
});

test("a damaged attempt is dropped, and the others are kept in their order", () => {
  const stored = {
    attempts: [attempt(1), attempt(2, { appVersion: " " }), null, attempt(3)],
    manualReviewOpenedAt: -1,
  };
  // The blank version and the null are gone, the oldest attempt comes first, and the negative time
  // is read as never opened.
  expect(parseStoredAppReviewState(stored)).toEqual({
    attempts: [attempt(3), attempt(1)],
    manualReviewOpenedAt: null,
  });
});

test("the store is asked once in a run even when the attempt cannot be stored", async () => {
  const review = createAppReview("1.0.0");
  keyValueStore.failWrites = new Error("full");
  // The first two calls overlap and share one request. The third starts after they have ended, and
  // there only the flag kept in memory can stop it, since nothing was stored.
  await Promise.all([review.considerAppReviewAsync(twoDays), review.considerAppReviewAsync(twoDays)]);
  await review.considerAppReviewAsync(twoDays);
  expect(storeReview.requests).toBe(1);
});

test("no attempt is used up where there is no store, or when the moment passes during a wait", async () => {
  const review = createAppReview("1.0.0");
  // The mock says yes twice and then returns undefined. The third look, after the store has said
  // it is available, therefore ends the request before an attempt is recorded.
  await review.considerAppReviewAsync(twoDays, jest.fn().mockReturnValueOnce(true).mockReturnValueOnce(true));
  storeReview.isAvailable = false;
  await review.considerAppReviewAsync(twoDays);
  expect(storeReview.requests).toBe(0);
  expect((await appReviewRecord.read()).attempts).toEqual([]);
});

test("whoever opened the store's reviews is not asked in any later run", async () => {
  expect(await createAppReview("1.0.0").openManualAppReviewAsync()).toBe(true);
  expect(openedLinks).toEqual(["https://store.test/app?id=1&showAllReviews=true"]);
  // A new instance has no memory of the visit, and `fiveDays` would be enough to ask, so the
  // refusal has to come from the stored record.
  await createAppReview("2.0.0").considerAppReviewAsync(fiveDays);
  expect(storeReview.requests).toBe(0);
});

test("an opportunity waits for a calm moment, and leaving the app or new focus drops it", async () => {
  const clock = stopClock("2026-03-02T09:00");
  const looks = jest.fn(async () => twoDays);
  type Moment = [opportunitySignal: number, state: "calm" | "busy" | "discard"];
  const { rerender, result } = renderHook(
    ([opportunitySignal, state]: Moment) =>
      useAutomaticAppReview({
        // A new function on every render, so the test also shows that a changed callback does not
        // start the wait anew.
        getEngagement: () => looks(),
        isPresentationAllowed: state === "calm",
        opportunitySignal,
        shouldDiscardOpportunity: state === "discard",
      }),
    { initialProps: [1, "calm"] },
  );
  // Leaving after two seconds is early enough that nothing has been looked up, and coming back
  // does not revive the opportunity.
  await clock.advance(2000);
  act(() => moveApp("background"));
  act(() => moveApp("active"));
  await clock.advance(5000);
  rerender([2, "discard"]);
  rerender([2, "calm"]);
  await clock.advance(5000);
  // Being busy only holds the opportunity back: a minute passes without a look, and the same
  // signal still counts once it is calm.
  rerender([3, "busy"]);
  await clock.advance(60_000);
  expect(looks).not.toHaveBeenCalled();

  rerender([3, "calm"]);
  await clock.advance(2000);
  // Rendering again with the same values must not restart the wait. The look comes between 2000
  // and 2500 ms of calm, and the hook's result falls from true to false with it.
  rerender([3, "calm"]);
  expect(result.current).toBe(true);
  await clock.advance(500);
  expect(looks).toHaveBeenCalledTimes(1);
  expect(result.current).toBe(false);
});
