/*
 * Tests the stored preferences and the store that joins them with the figures. The first part
 * writes raw records into the fake key-value store and reads them back through the parser. The
 * rest drives the store with reads that are answered by hand, in an order the test picks, to show
 * that late answers and failures do not spoil what is shown.
 */
import type { AchievementSnapshot } from "@/intentions/records/achievementInsights";
import type { StatisticsSnapshot } from "@/intentions/records/statistics";
import { keyValueStore } from "@/platform/keyValue.fake";
import {
  DEFAULT_STATISTICS_PREFERENCES as defaults,
  loadStatisticsPreferences,
} from "./statisticsPreferences";
import { createStatisticsStore } from "./statisticsStore";

// The fake store is shared by the tests of this file, so saved choices would otherwise leak into
// the next one.
afterEach(() => keyValueStore.reset());

const period = { preset: "custom", from: "2026-01-01", to: "2026-01-09" };
const chart = { chartMode: "week", showGoals: false };

// The second object lists what differs from the defaults. An empty one means that the whole record
// was dropped, as for the view "pie", the mode "year", version 4 or a period that ends before it
// begins.
test.each([
  [
    { version: 1, period, expanded: true, ...chart },
    { period, expanded: true },
  ],
  [
    { version: 2, period, expanded: false, ...chart, chartView: "tags" },
    { period, ...chart },
  ],
  [
    { version: 3, period, expanded: false, ...chart, chartView: "tags", more: 1 },
    { period, ...chart, chartView: "tags" },
  ],
  [{ version: 3, period, expanded: false, ...chart, chartView: "pie" }, {}],
  [{ version: 2, period, expanded: false, ...chart, chartMode: "year" }, {}],
  [{ version: 4, period, expanded: false, ...chart, chartView: "tags" }, {}],
  [{ version: 1, period: { ...period, to: "2025-01-01" }, expanded: true }, {}],
])("the stored preferences %j", async (stored, kept) => {
  keyValueStore.entries.set("@vererazu/statistics-view-v1", JSON.stringify(stored));
  expect(await loadStatisticsPreferences()).toEqual({ ...defaults, ...kept });
});

/** A database that answers when the test tells it to. */
function slowReads() {
  // One entry for each call of getStatistics, in the order of the calls.
  const answers: ((seconds: number | Error) => void)[] = [];
  const reads = {
    getAchievementSnapshot: async () => ({}) as AchievementSnapshot,
    getStatistics: () =>
      new Promise<StatisticsSnapshot>((resolve, reject) =>
        answers.push((seconds) =>
          seconds instanceof Error ? reject(seconds) : resolve({ seconds } as StatisticsSnapshot),
        ),
      ),
  };
  async function answer(request: number, seconds: number | Error) {
    answers[request]!(seconds);
    // The timer runs after the pending promise callbacks, so the store has dealt with the answer
    // when this returns.
    await new Promise((resolve) => setTimeout(resolve, 0));
  }
  return { reads, answer };
}

// Request 1 belongs to the first period and is overtaken by the choice of "month", so 101 is
// dropped. Request 2 is for "month" and 3 for "all"; 3 is answered first, and the late 200 must
// not replace its 300.
test("figures of an earlier period never show under a later one", async () => {
  const { reads, answer } = slowReads();
  const store = createStatisticsStore(reads);
  const shown = () => store.state.get().data?.snapshot.seconds;
  void store.refresh();
  await answer(0, 100);
  void store.refresh();
  await store.choose({ period: { preset: "month" } });
  await answer(1, 101);
  expect(shown()).toBeUndefined();
  void store.refresh();
  await store.choose({ period: { preset: "all" } });
  void store.refresh();
  await answer(3, 300);
  await answer(2, 200);
  expect(shown()).toBe(300);
});

// The second store gets the same getStatistics function, which is the key under which the last
// figures are remembered. The error is not remembered with them.
test("figures outlast a failed refresh, and show at once on the next visit", async () => {
  const { reads, answer } = slowReads();
  const store = createStatisticsStore(reads);
  void store.refresh();
  await answer(0, 100);
  void store.refresh();
  await answer(1, new Error("locked"));
  expect(store.state.get()).toMatchObject({ error: true, data: { snapshot: { seconds: 100 } } });
  expect(createStatisticsStore(reads).state.get()).toMatchObject({
    error: false,
    data: { snapshot: { seconds: 100 } },
  });
});

// The reading begins first, but the choice is made before the stored record arrives and so counts
// as the newer one.
test("a choice is not undone by the reading that it overtook", async () => {
  const store = createStatisticsStore(slowReads().reads);
  await Promise.all([store.readPreferences(), store.choose({ chartView: "tags" })]);
  expect(store.state.get()).toMatchObject({ preferencesReady: true, preferences: { chartView: "tags" } });
});
