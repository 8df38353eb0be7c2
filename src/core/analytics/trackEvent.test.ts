/*
 * Drives the real module against a fake store, fake timers and a mocked fetch. Module state
 * survives from test to test, so the order counts: the first test loads the stored queue, and the
 * later ones start from the empty queue that the one before left.
 */
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import type { AnalyticsEvent } from "./analyticsQueue";
import { ANALYTICS_STORAGE_KEY, trackEvent } from "./trackEvent";

jest.mock("@/core/settings", () => ({
  APP_VERSION: "1.2.3",
  CONTENT_API_BASE: "https://content.example/wp-json/vererazu/v1",
}));

const stored = { id: "old", name: "pace_gap_tap", at: Date.UTC(2026, 0, 4), props: {} };
/**
 * 0 stands for a request that fails without an answer; other values are the reply's status.
 */
const status = { next: 200 };
const request = jest.fn(async (_url: string, _init: { body: string }) => {
  if (status.next === 0) throw new TypeError("offline");
  return new Response(null, { status: status.next });
});
const sent = (index: number) => JSON.parse(request.mock.calls[index]![1].body);
const queued = (): AnalyticsEvent[] => JSON.parse(keyValueStore.entries.get(ANALYTICS_STORAGE_KEY)!).queue;
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);

// One run of the app: the queue lives as long as its module.
beforeAll(() => {
  globalThis.fetch = request as unknown as typeof fetch;
  // The second entry has no name, time or props, so the load must drop it; the first is valid and
  // must be sent.
  keyValueStore.entries.set(
    ANALYTICS_STORAGE_KEY,
    JSON.stringify({ version: 1, installId: "install", queue: [stored, { id: "damaged" }] }),
  );
});
beforeEach(() => {
  // One day after the stored event's time, well within the 30 days it may wait.
  jest.useFakeTimers({ now: Date.UTC(2026, 0, 5) });
  request.mockClear();
});
afterEach(() => jest.useRealTimers());

test("sends what an earlier run left and what was tracked before it was read, 10 s after the first", async () => {
  trackEvent("onboarding_goals", { goals: ["focus", "study", "focus"], name: "Layla" });
  await pass(3_000);
  trackEvent("card_scope_switch", { scope: "mine" });
  // This makes 9,999 ms since the first event. The second alone would be due at 13 s, but must not
  // move the earlier time.
  await pass(6_999);
  expect(request).not.toHaveBeenCalled();
  await pass(1);
  expect(request.mock.calls[0]![0]).toBe("https://content.example/wp-json/vererazu/v1/app-analytics/events");
  expect(sent(0)).toMatchObject({
    schemaVersion: 1,
    installId: "install",
    appVersion: "1.2.3",
    events: [
      stored,
      { name: "onboarding_goals", props: { goals: ["focus", "study"] } },
      { name: "card_scope_switch", props: { scope: "mine" } },
    ],
  });
  expect(queued()).toEqual([]);
});

test("keeps a batch through failures, tries later each time, and drops one that is refused", async () => {
  status.next = 0;
  trackEvent("pace_gap_tap");
  await pass(10_000);
  status.next = 429;
  await pass(30_000);
  expect(request).toHaveBeenCalledTimes(2);
  status.next = 400;
  // The second failure doubles the wait to 60 s, so nothing may go out 1 ms before that.
  await pass(59_999);
  expect(request).toHaveBeenCalledTimes(2);
  expect(queued()).toHaveLength(1);
  await pass(1);
  expect(request).toHaveBeenCalledTimes(3);
  expect(queued()).toEqual([]);
});

test("sends at once when the app leaves the front", async () => {
  status.next = 200;
  trackEvent("exam_sheet_view", { mode: "pace" });
  moveApp("background");
  // No time passes: leaving the front flushes without the 10 s wait, and only pending promises
  // run.
  await pass(0);
  expect(sent(0).events).toHaveLength(1);
});
