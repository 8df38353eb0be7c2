/*
 * Checks the numbers derived from a habit's entries: credit and completion, streaks, week counts,
 * milestones, obstacles and what a success today achieves. Habits are written as strings with one
 * letter a day, starting at `day(0)`, a Monday. `s` is a success, `m` a miss, `x` a success
 * followed by a miss on the same day, and `-` and `u` give no credit. `archive` turns further
 * habits into ended journeys, for the figures that span more than the current one.
 */
import { type Habit, type HabitSetback, journeyFields } from "@/habits/records/habit";
import { day, testHabit } from "@/habits/records/testHabits";
import { habitCheckInMoments } from "./habitCheckInMoments";
import {
  habitBackfilledSteps,
  habitMilestones,
  habitProgressState,
  sortHabitsByCompletion,
} from "./habitProgress";
import { habitLifetimeDays, habitStats, mostCommonHabitObstacle } from "./habitStats";

const s = (count: number) => "s".repeat(count);
const RESET = { kind: "reset" } as const;
/**
 * Meant to be spread into a habit or its fields. The journeys keep their own days, so they can
 * overlap with the current one.
 */
const archive = (...journeys: Habit[]) => ({
  archivedJourneys: journeys.map((journey, n) => ({ id: `j-${n}`, endedAt: 1, ...journeyFields(journey) })),
});

// The last two columns are the credit and the number of the completing day. `sssx` with a
// deduction of 2 earns 4 and keeps 2; `ssms` with a deduction of 3 stops at 0 and ends on 1. After
// 31 successes the credit is 31, but the completing day stays 29, the thirtieth. A miss can undo
// completion: 30 less 1 plus 1 reaches 30 again on day 31.
test.each<[string, HabitSetback, number, number?]>([
  ["ssm-us", { kind: "keep" }, 3],
  ["ssms", RESET, 1],
  ["ssms", { kind: "deduct", days: 3 }, 1],
  ["sssx", { kind: "deduct", days: 2 }, 2],
  [s(31), RESET, 31, 29],
  [`${s(30)}m`, RESET, 0],
  [`${s(30)}ms`, { kind: "deduct", days: 1 }, 30, 31],
])(
  "%s under %j leaves a credit of %i, however the entries are stored",
  (days, setback, progress, completed = undefined) => {
    const habit = testHabit(days, { setback });
    // The rule has changed since: each miss keeps the one it was recorded under.
    const later = {
      ...habit,
      setback: { kind: "deduct", days: 9 } as const,
      entries: habit.entries.toReversed(),
    };
    // `day(40)` lies after each row's last letter, so all entries count. A row without a
    // completing day expects undefined.
    const expected = { progress, completedDay: completed && day(completed) };
    expect(habitProgressState(habit, day(40))).toEqual(expected);
    expect(habitProgressState(later, day(40))).toEqual(expected);
  },
);

// Due days are 0, 2 and 4, and the number is today. In `s-s` with today on 4, the next due day
// after the last success is today itself, so the streak of 2 lives; in `s-s-u` with today on 5
// that due day has passed, and it is 0.
test.each([
  ["rest days don't break a streak", "s-s-s", 5, { current: 3, best: 3, hasUnknown: false }],
  ["an open due day does", "s---s", 4, { current: 1, best: 1, hasUnknown: true }],
  ["it lives through today's open day", "s-s", 4, { current: 2, weekDue: 3, weekSuccess: 2 }],
  ["but not past it", "s-s-u", 5, { current: 0, best: 2, hasUnknown: true }],
  ["a miss ends it, also after a success that day", "s-x", 2, { current: 0, best: 2, total: 2 }],
  ["later days are not seen", "s-s-s", 2, { current: 2, total: 2, weekSuccess: 2 }],
])("Monday, Wednesday, Friday: %s", (_, days, today, expected) => {
  expect(habitStats(testHabit(days, { weekdays: [1, 3, 5] }), day(today))).toMatchObject(expected);
});

test("the week follows its first day, and archived journeys count for the best and the lifetime", () => {
  const habit = testHabit(s(7), archive(testHabit(s(10)), testHabit("ssxs")));
  // `day(6)` is a Sunday. A week from Monday holds all seven successes, one from Saturday just
  // days 5 and 6.
  expect([habitStats(habit, day(6), 1).weekSuccess, habitStats(habit, day(6), 6).weekSuccess]).toEqual([
    7, 2,
  ]);
  // The current journey has a run of 7, so the 10 comes from the archive.
  expect(habitStats(habit, day(20)).best).toBe(10);
  // All three began on the same day, and a day counts once.
  expect(habitLifetimeDays(habit, day(20))).toBe(10);
});

// The target itself is not among the milestones, even at 95 successes of 90, and 30 is not listed
// either.
test.each([
  [90, 65, [60]],
  [90, 95, [60]],
  [60, 29, []],
  [30, 30, []],
])("target %i at %i has the milestones %j", (target, days, expected) => {
  expect(habitMilestones(testHabit(s(days), { target }), day(100))).toEqual(expected);
});

test("backfilled steps go with the credit that a setback takes", () => {
  // Steps 0 to 2 are backfilled. The miss takes step 2 away and the last success earns it anew
  // without being backfilled, which leaves 0 and 1.
  const { entries, ...habit } = testHabit("sssms", { setback: { kind: "deduct", days: 1 } });
  const filled = entries.map((entry, index) => (index < 3 ? { ...entry, backfilled: true as const } : entry));
  expect([...habitBackfilledSteps({ ...habit, entries: filled }, day(9))]).toEqual([0, 1]);
});

test("completed habits go last, each group in its order", () => {
  // `h-0` and `h-2` reach the target of 30. They move behind `h-1` and `h-3`, and neither pair
  // changes its inner order.
  const habits = [s(30), "s", s(31), ""].map((days, n) => testHabit(days, { id: `h-${n}` }));
  expect(sortHabitsByCompletion(habits, day(40)).map(({ id }) => id)).toEqual(["h-1", "h-3", "h-0", "h-2"]);
});

test("the most common obstacle counts archived misses too, and the earlier of equals wins", () => {
  // One miss a day, the n-th with the n-th obstacle.
  const missing = (...obstacles: ("time" | "tired")[]) => {
    const habit = testHabit("m".repeat(obstacles.length));
    return { ...habit, entries: habit.entries.map((entry, n) => ({ ...entry, obstacle: obstacles[n] })) };
  };
  // A miss without an obstacle names none, so there is no winner.
  expect(mostCommonHabitObstacle(testHabit("sm"))).toBeUndefined();
  expect(mostCommonHabitObstacle(missing("time", "time", "tired"))).toBe("time");
  // The archived miss makes it two against two, and the tie goes to the obstacle that stands first
  // in `HABIT_OBSTACLES`.
  expect(mostCommonHabitObstacle({ ...missing("time", "time", "tired"), ...archive(missing("tired")) })).toBe(
    "tired",
  );
});

describe("what today's success achieves", () => {
  // Today is the day after the last letter, so the success in question extends the final run.
  // After `ssssmss-ssss` it makes 5 and beats 4. After `ssssmsssss` the run had already passed 4
  // the day before, so nothing new is reached. In `ssmss` a run of 3 beats 2 and still reports no
  // record, while 4 over an archived 3 does.
  test.each<[string, object, object]>([
    ["ss", {}, { milestone: 3, record: undefined }],
    [s(29), {}, { milestone: undefined }],
    [s(29), { target: 60 }, { milestone: 30 }],
    ["ssssmss-ssss", {}, { record: 5 }],
    ["ssssmsssss", {}, { record: undefined }],
    ["ssmss", {}, { record: undefined }],
    ["sss", archive(testHabit("sss")), { record: 4 }],
  ])("after %s", (days, fields, expected) => {
    expect(habitCheckInMoments(testHabit(days, fields), day(days.length), [])).toMatchObject(expected);
  });

  test("the day is complete when every other habit that counts is done, and there is one", () => {
    const habit = testHabit();
    const other = (days: string, fields = {}) => testHabit(days, { id: "h-other", ...fields });
    const completes = (...others: Habit[]) =>
      habitCheckInMoments(habit, day(0), [habit, ...others]).dayComplete;
    // Its thirty days start at `day(-30)`, so it was completed before today.
    const finished = other(s(30), { createdDay: day(-30) });
    // False with no other habit, with none but a completed one, and with one that is still open.
    expect([completes(), completes(finished), completes(other("s"), other(""))]).toEqual([
      false,
      false,
      false,
    ]);
    // Today is a Monday, so the habit due on weekday 3 doesn't stand in the way, nor does the
    // completed one.
    expect(completes(other("s"), finished, other("", { weekdays: [3] }))).toBe(true);
  });
});
