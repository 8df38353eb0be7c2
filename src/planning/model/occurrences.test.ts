/*
 * Checks which days a recurrence falls on and what the listings make of them. It covers the count
 * and end limits, short months, dismissed days, days left open in the past, and the cap on the
 * length of a listing.
 */
import { deletePlanningOccurrence, togglePlanningOccurrence } from "./occurrenceEdits";
import {
  listPastOpenOccurrences,
  listPlanningOccurrences,
  listUnscheduledPlanningOccurrences,
} from "./occurrences";
import { createPlanningRecurrence as repeat } from "./planningRecurrence";
import { getDayOfOrdinal } from "./seriesDays";
import { calendarOf, input, NOW, on, planOf } from "./testPlan";

// A start that does not fit the rhythm only bounds it: the 4th of March is a Tuesday, so the
// Monday and Wednesday series begins on the 5th. The 31st becomes the last day of a shorter month
// and returns in the next long one. Where an end date and a count are both given, the earlier
// limit wins.
test.each([
  ["2025-03-04", repeat("weekly", [1, 3], null, null, 3), ["03-05", "03-10", "03-12"]],
  ["2025-01-31", repeat("monthly", [], null, 31, 4), ["01-31", "02-28", "03-31", "04-30"]],
  ["2025-01-20", repeat("monthly", [], null, 10, 3), ["02-10", "03-10", "04-10"]],
  ["2025-01-05", repeat("monthly", [], "2025-02-20", 20), ["01-20", "02-20"]],
  ["2025-03-03", repeat("daily", [], "2025-03-05", null, 5), ["03-03", "03-04", "03-05"]],
  // Cairo's clock goes forward and back in these nights.
  ["2025-04-24", repeat("daily", [], null, null, 3), ["04-24", "04-25", "04-26"]],
  ["2025-10-24", repeat("weekly", [5], null, null, 2), ["10-24", "10-31"]],
])("from %s, %j falls on %j", (start, recurrence, days) => {
  const data = planOf(input("a", start, { recurrence }));
  expect(calendarOf(data)).toEqual(days.map((day) => `${day} a`));
  // Counting from 1, the ordinal lookup must name the same days as the listing, since edits use it
  // to move ticks.
  expect(days.map((_, index) => getDayOfOrdinal(data.intentions[0]!, index + 1)?.slice(5))).toEqual(days);
});

test("a dismissed day keeps its place in the count, and completed ones end their day", () => {
  let data = planOf(
    input("a", "2025-03-01", { recurrence: repeat("daily", [], null, null, 3) }),
    input("b", "2025-03-01"),
    input("c", null),
  );
  data = deletePlanningOccurrence(data, on(data, "2025-03-02"), "single", NOW);
  data = togglePlanningOccurrence(data, on(data, "2025-03-01"), NOW);
  // The dismissed 2nd uses up one of three, so the series ends on the 3rd and not on the 4th.
  expect(calendarOf(data)).toEqual(["03-01 b", "03-01 a ✓", "03-03 a"]);
  expect(listUnscheduledPlanningOccurrences(data)).toMatchObject([{ title: "c", occurrenceDate: null }]);
});

test("past days bring up what they left open, of a series its latest day, and none that has today again", () => {
  let data = planOf(
    input("done", "2025-03-09"),
    input("daily", "2025-03-01", { recurrence: repeat("daily") }),
    input("ended", "2025-03-01", { recurrence: repeat("daily", [], "2025-03-09") }),
    input("once", "2025-03-08"),
    input("old", "2025-03-07"),
  );
  data = togglePlanningOccurrence(data, on(data, "2025-03-09"), NOW);
  // Deleted or moved for this one day, it still is a series of today.
  data = deletePlanningOccurrence(data, on(data, "2025-03-10"), "single", NOW);
  // Two days back from the 10th are the 8th and 9th, so "old" on the 7th is out. "ended" comes
  // only with the 9th, and "daily" not at all, because it recurs on the 10th.
  const past = listPastOpenOccurrences(data, "2025-03-10", 2);
  expect(past.map(({ title, occurrenceDate }) => `${occurrenceDate?.slice(5)} ${title}`)).toEqual([
    "03-08 once",
    "03-09 ended",
  ]);
});

test("a listing covers at most 370 days", () => {
  const data = planOf(input("a", "2020-01-01", { recurrence: repeat("daily") }));
  // The range spans five years, but the listing stops after 370 days with one occurrence each.
  expect(listPlanningOccurrences(data, "2025-01-01", "2030-01-01")).toHaveLength(370);
  expect(listPlanningOccurrences(data, "2025-01-02", "2025-01-01")).toEqual([]);
});
