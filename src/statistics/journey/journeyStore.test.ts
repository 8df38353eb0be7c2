/*
 * Runs the journey store against a fake key-value storage to check which news a visit reports.
 * Each new store stands for one showing of the page, while the storage carries the seen state from
 * one store to the next within a test.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { createJourneyStore } from "./journeyStore";

const KEY = "@vererazu/statistics-journey-v1";

// Without the reset, the seen state of one test would make the next one's first visit a later one.
afterEach(() => keyValueStore.reset());

const storeWith = (seconds: () => number) =>
  createJourneyStore(async () => [{ day: "2020-01-01", seconds: seconds(), rounds: 0 }]);

async function visitWith(seconds: number) {
  const store = storeWith(() => seconds);
  await store.refresh();
  const { gainedSeconds, newMilestones } = store.state.get().visit!;
  return [gainedSeconds, ...newMilestones.map(({ id }) => id)];
}

test("news are told once, from a minute on, and never on the first visit", async () => {
  expect(await visitWith(17_950)).toEqual([0]);
  // The gain of 59 seconds is under the minimum, but the total has passed 18,000 seconds, which is
  // 5 hours.
  expect(await visitWith(18_009)).toEqual([0, "hours:5"]);
  expect(await visitWith(18_069)).toEqual([60]);
  expect(await visitWith(18_069)).toEqual([0]);
});

test("focus that is added while the page is open is news for the next visit", async () => {
  let seconds = 100;
  const store = storeWith(() => seconds);
  await store.refresh();
  seconds = 4000;
  await store.refresh();
  expect(store.state.get()).toMatchObject({ journey: { totalSeconds: 4000 }, visit: { gainedSeconds: 0 } });
  // The visit before saved 100 as seen, not 4000, so the gain is 3900.
  expect(await visitWith(4000)).toEqual([3900, "hours:1"]);
});

test("news outlast a visit that could not read them, and one that was left before they showed", async () => {
  await visitWith(100);
  keyValueStore.failReads = new Error("locked");
  expect(await visitWith(4000)).toEqual([0]);
  keyValueStore.failReads = null;
  const left = storeWith(() => 4000);
  // dropLoad starts a newer load before the refresh has its data, so that refresh stops before it
  // takes the visit or saves anything.
  await Promise.all([left.refresh(), left.dropLoad()]);
  expect(await visitWith(4000)).toEqual([3900, "hours:1"]);
});

test.each([
  "{",
  '{"version":2,"seenFocusSeconds":0,"seenMilestones":[]}',
  '{"version":1,"seenFocusSeconds":0,"seenMilestones":[1]}',
])("the damaged state %s begins anew", async (text) => {
  keyValueStore.entries.set(KEY, text);
  expect(await visitWith(4000)).toEqual([0]);
  expect(await visitWith(5000)).toEqual([1000]);
});
