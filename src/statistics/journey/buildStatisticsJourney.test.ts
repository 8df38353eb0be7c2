/*
 * Tests the whole journey from raw day records to totals, milestones, records and weeks, against a
 * fixed today. Most cases give seconds for dates in March 2026 through a small helper; those that
 * need rounds, broken records or other years build their records by hand.
 */
import { buildStatisticsJourney } from "./buildStatisticsJourney";

/** A Wednesday; the week began on Saturday the 14th. */
const TODAY = "2026-03-18";

/**
 * Rounds stay 0, so these journeys reach milestones of hours and days alone. An omitted first
 * weekday falls through to the default, Saturday.
 */
function journeyOf(secondsByDate: Record<number, number>, weekStartDay?: number) {
  const days = Object.entries(secondsByDate).map(([date, seconds]) => ({
    day: `2026-03-${date.padStart(2, "0")}`,
    seconds,
    rounds: 0,
  }));
  return buildStatisticsJourney(days, TODAY, weekStartDay);
}

test("the running session joins its day; impossible records count for nothing", () => {
  const journey = buildStatisticsJourney(
    [
      { day: TODAY, seconds: 3000, rounds: 10 },
      { day: "2026-03-19", seconds: 500, rounds: 1 },
      { day: "2026-02-30", seconds: 500, rounds: 1 },
      { day: "2026-03-01", seconds: Number.NaN, rounds: 5 },
      { day: TODAY, seconds: 999.5, rounds: 2 },
      { day: TODAY, seconds: -7, rounds: -1 },
    ],
    TODAY,
  );
  // 3000 and 999.5 rounded make 4000 seconds, 10 and 2 make 12 rounds. The future day, the
  // impossible date, the NaN record with its rounds and the negative values add nothing.
  expect(journey).toMatchObject({ totalSeconds: 4000, focusDays: 1, rounds: 12, daysAway: 0 });
  expect(journey.reached.map(({ id }) => id)).toEqual(["hours:1", "rounds:10"]);
  // One day of three is a third of the way, more than 4000 of the 18000 seconds to five hours, so
  // the days come next.
  expect(journey.next).toMatchObject({ id: "days:3", remaining: 2, progress: 1 / 3 });
});

test("a milestone is dated by the day that reached it, and hours win a tie for the next", () => {
  // 3599 and 1 fill the first hour on the 2nd; 32,400 more make ten hours on the 9th, which passes
  // two targets at once.
  expect(
    journeyOf({ 1: 3599, 2: 1, 9: 32_400 }).reached.map(({ id, reachedOn }) => `${id} ${reachedOn}`),
  ).toEqual(["hours:1 2026-03-02", "hours:5 2026-03-09", "hours:10 2026-03-09", "days:3 2026-03-09"]);
  // 1200 of 3600 seconds and one day of three are both a third.
  expect(journeyOf({ 1: 1200 }).next).toMatchObject({ id: "hours:1", remaining: 2400 });
});

test("after the last target nothing is next", () => {
  const days = Array.from({ length: 1000 }, (_, index) => ({
    day: new Date(Date.UTC(2020, 0, 1 + index)).toISOString().slice(0, 10),
    seconds: 36_000,
    rounds: 10,
  }));
  expect(buildStatisticsJourney(days, TODAY)).toMatchObject({
    next: null,
    records: { longestRun: { days: 1000 } },
  });
});

test("of equal records the earliest stands", () => {
  // The weeks from 28 February and from 7 March both hold 150 seconds, and both runs last two
  // days.
  expect(journeyOf({ 1: 60, 2: 90, 9: 90, 10: 60 }).records).toMatchObject({
    bestDay: { day: "2026-03-02" },
    bestWeek: { from: "2026-02-28", seconds: 150 },
    longestRun: { days: 2, from: "2026-03-01", to: "2026-03-02" },
  });
});

// A first day or week beats nothing, and an equal one is no record. In the fourth case 40 and 40
// beat the 60 of the week before, and in the last the focus lies three days back.
test.each([
  [{ 18: 60 }, false, false, false],
  [{ 13: 60, 18: 60 }, false, false, false],
  [{ 13: 60, 18: 61 }, true, true, false],
  [{ 13: 60, 14: 40, 16: 40 }, false, true, false],
  [{ 15: 60 }, false, false, true],
])("%j: best day %s, best week %s, welcome back %s", (days, todayIsBest, weekIsBest, welcomeBack) => {
  expect(journeyOf(days)).toMatchObject({ records: { todayIsBest, weekIsBest }, welcomeBack });
});

test("the eight weeks follow the user's first weekday and end today", () => {
  const { weeks } = journeyOf({ 14: 10, 15: 20, 16: 40 }, 1);
  // The current week began on Monday the 16th of March; seven weeks before that is the 26th of
  // January.
  expect(weeks[0]).toMatchObject({ from: "2026-01-26", seconds: 0 });
  expect(weeks.slice(6)).toEqual([
    { from: "2026-03-09", to: "2026-03-15", seconds: 30, activeDays: 2, current: false },
    { from: "2026-03-16", to: TODAY, seconds: 40, activeDays: 1, current: true },
  ]);
});
