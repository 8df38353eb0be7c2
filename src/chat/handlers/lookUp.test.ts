/*
 * Tests lookups, the context shown for a message, the statistics and the run of focus days. The
 * first three fill the stores through their own actions or through `ask`, then compare the
 * answers; the last calls `currentFocusRun` directly with made-up days.
 */
import { addDays } from "@/core/time/days";
import { plainIntentionInput } from "@/planning/model/plannedIntention";
import { currentFocusRun } from "./summarizeStatistics";
import { ask, lookUp, shown, stores, TODAY } from "./testCommands";

const textsOf = (items: { text: string }[]) => items.map(({ text }) => text);
const plan = (title: string, day: string | null) =>
  stores.planning.get().createIntention(plainIntentionInput(title, day));

test("a lookup finds words whatever their marks, the best first, and counts what it leaves out", async () => {
  for (let index = 0; index < 13; index += 1) await plan(`مراجعة ${index}`, null);
  await plan("مُراجعة الأحياء", "2026-09-01");
  await plan("المشي إلى المقهى", null);
  // The 13 numbered titles and the marked one match, the walk to the café doesn't: 14 in total,
  // cut to 12 items. The marked title comes first because it alone also holds the third word.
  const found = await lookUp({ domain: "planning", query: "مراجعه مراجعة الاحياء" });
  expect([found.total, found.items.length]).toEqual([14, 12]);
  expect(found.items[0]).toMatchObject({ text: "مُراجعة الأحياء", occurrenceDate: "2026-09-01" });

  // In turn: another spelling of the last letter still finds the café; one letter is too short to
  // be a word, so nothing matches; an empty query counts all 15; an id wins over the query beside
  // it.
  const totals = [
    { query: "المقهي" },
    { query: "م" },
    { query: "" },
    { query: "مراجعة", id: found.items[0].id },
  ];
  const answers = await Promise.all(totals.map((lookup) => lookUp({ domain: "planning", ...lookup })));
  expect(answers.map(({ total }) => total)).toEqual([1, 0, 15, 1]);
});

test("the context holds the week that the words name, with the named intention first", async () => {
  for (let index = 0; index < 17; index += 1) await plan(`درس ${index}`, TODAY);
  await plan("كتابة التقرير", null);
  await plan("سفر", "2026-04-07");
  const planned = async (words: string) => textsOf((await shown(words)).app.planning);
  expect((await planned("انقل التقرير")).slice(0, 2)).toEqual(["كتابة التقرير", "درس 0"]);
  // The date leaves out the 17 plans of TODAY. The trip six days after it is still in, and the
  // plan without a day follows.
  expect(await planned("ماذا عندي بعد 2026-04-01")).toEqual(["سفر", "كتابة التقرير"]);
  // There is no 30 February, so this names no week, and 16 of the 19 plans come back.
  expect(await planned("2026-02-30")).toHaveLength(16);
});

test("the week's figures come from the records, and a part that can't be read says so", async () => {
  const intentions = stores.intentions.get();
  intentions.beginSession({ intentionText: "قراءة", plannedDurationSeconds: 1500 });
  jest.setSystemTime(Date.now() + 1_500_000);
  // 1470 seconds are 24.5 minutes, which the figures below show as 25.
  intentions.recordActiveSessionProgress(1470);
  intentions.finishActiveSession("completed", 1470);
  await ask("habit.create", { text: "المشي" });
  expect(await lookUp({ domain: "stats", query: " Week " })).toMatchObject({
    period: "week",
    focus: { from: "2026-02-28", focusMinutes: 25, days: [{ day: TODAY, minutes: 25, sessions: 1 }] },
    lifetime: { focusMinutes: 25, currentRunDays: 1, bestDay: { day: TODAY, minutes: 25 } },
    habits: [{ text: "المشي", targetDays: 30, thisWeek: { done: 0 } }],
  });

  // Only this one read fails, so the lifetime figures must still come. The given date also wins
  // over the word "month".
  jest.spyOn(stores.intentions.get(), "getStatistics").mockRejectedValue(new Error("disk"));
  expect(await lookUp({ domain: "stats", query: "month", date: TODAY })).toMatchObject({
    period: TODAY,
    focus: { unavailable: "error" },
    lifetime: { focusDays: 1 },
  });
});

// A gap three days ago ends the first run at 3. A today still without focus doesn't break a run
// that reaches yesterday, but a missing yesterday does. The longest run is cut at 3660.
test.each([
  [[0, 1, 2, 4], 3],
  [[1, 2], 2],
  [[2, 3], 0],
  [Array.from({ length: 4000 }, (_, ago) => ago), 3660],
])("the current run of focus days (%#)", (daysAgo, run) => {
  const days = daysAgo.map((ago) => ({ day: addDays(TODAY, -ago), seconds: 60 }));
  // Each row also gets an entry of 0 seconds three days ago. In the first row it sits in the gap
  // and must not join the days on either side.
  expect(currentFocusRun([...days, { day: addDays(TODAY, -3), seconds: 0 }], TODAY)).toBe(run);
});
