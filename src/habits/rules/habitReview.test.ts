/*
 * Checks the review of past due days against hand-written habits with known answers, and against a
 * plain day-by-day walk over generated ones. In the habit strings each letter is one day from
 * `day(0)` on: `s`, `m` and `x` answer a day, while `-` and `u` leave it open. `review` drains an
 * index by skipping each item it hands out, and that drained list must equal both the sorted queue
 * and the walk. Putting the review off is tested apart, since it changes the prompt and not the
 * days.
 */
import { EVERY_WEEKDAY, type Habit, type HabitEntry, hasAttempt } from "@/habits/records/habit";
import { dayNumber } from "@/habits/records/habitDays";
import { isHabitDue, scheduledCount } from "@/habits/records/habitSchedule";
import { day, testData, testHabit } from "@/habits/records/testHabits";
import { habitEntryOn } from "./habitEvents";
import { habitProgressState, lastResetDay } from "./habitProgress";
import {
  createHabitReviewIndex,
  deferHabitReview,
  habitReviewKey,
  type HabitReviewItem,
  habitReviewQueue,
  type HabitReviewScope,
} from "./habitReview";

const RESET = { setback: { kind: "reset" } } as const;

/** Every day that the review offers, in its order, with what it says remains. */
function review(habits: Habit[], today: string, scope: HabitReviewScope, skipped = new Set<string>()) {
  // The undefined habit id takes in every live habit passed.
  const index = createHabitReviewIndex(habits, today, undefined, scope);
  const items: HabitReviewItem[] = [];
  const remaining: number[] = [];
  // Ends because each item's key joins `skipped` before the next call; an index that ignored the
  // set would loop here forever. A set passed in by the caller is changed.
  for (let next = index.next(skipped); next.item; next = index.next(skipped)) {
    items.push(next.item);
    remaining.push(next.remaining);
    skipped.add(habitReviewKey(next.item));
  }
  return { count: index.count, items, remaining };
}

test.each<[string, object, "current" | "older", number[]]>([
  ["", {}, "current", []],
  ["s-umx-", {}, "current", [5, 2, 1]],
  ["s------", { weekdays: [1, 3] }, "current", [2]],
  ["-s-m--", RESET, "current", [5, 4]],
  ["-s-m--", RESET, "older", [2, 0]],
  ["-s-m--", {}, "older", []],
  [`-${"s".repeat(30)}---`, {}, "current", [0]],
  ["--", { deletedAt: 1 }, "current", []],
])("%s %j leaves in the %s scope the days %j", (days, fields, scope, open) => {
  // Today is the day after the last letter, so each letter describes a past day. For `s-umx-`
  // today is `day(6)`, and days 5, 2 and 1 are open, newest first.
  const { items } = review([testHabit(days, fields)], day(days.length), scope);
  expect(items.map((item) => item.day)).toEqual(open.map(day));
});

test("putting the review off quiets the prompt until another day is open, and hides no day", () => {
  // Days 0 and 1 are open and today is `day(2)`, so the review is put off through `day(1)`.
  const { habits } = deferHabitReview(testData(testHabit("--")), day(2));
  expect(createHabitReviewIndex(habits, day(2))).toMatchObject({ count: 2, prompt: false });
  // By `day(3)` the unanswered `day(2)` lies after the deferral and raises the prompt again.
  expect(createHabitReviewIndex(habits, day(3)).prompt).toBe(true);
  // Deferring with an earlier today would give `day(0)`; the later `day(1)` has to stay.
  expect(deferHabitReview(testData(...habits), day(1)).habits[0]?.reviewDeferredThrough).toBe(day(1));
  expect(() => deferHabitReview(testData(), "tomorrow")).toThrow("Invalid review date");
});

/** Several schedules over a hundred days, which hold a change of the clock. */
function generatedHabits(seed: number): Habit[] {
  let state = seed;
  // The same seed gives the same habits in each run. The seed must not be 0, which would stay 0,
  // and the product stays far below 2^53, so the arithmetic is exact.
  const random = (below: number) => (state = (state * 48_271) % 2_147_483_647) % below;
  // The ids are out of order on purpose of the tie rule: days shared by two habits must come out
  // sorted by id.
  return ["h-b", "h-a", "h-c"].map((id) => {
    // Eight times in nine the pick is from the first ten letters, which hold no miss, so `x` and
    // `m` stay rare and runs can grow long enough to complete a habit.
    const letters = Array.from(
      { length: 100 },
      () => "ssssss---ux-m"[random(random(9) === 0 ? 13 : 10)],
    ).join("");
    const habit = testHabit(letters, { id, ...(random(2) === 0 && RESET) });
    // The ranges don't overlap, so the four start days ascend. The last can be as late as
    // `day(109)`, past the final letter.
    const schedules = [0, 1 + random(30), 35 + random(30), 70 + random(40)].map((from) => {
      // At least 1, so the mask is never empty.
      const mask = 1 + random(127);
      return { from: day(from), weekdays: EVERY_WEEKDAY.filter((weekday) => mask & (1 << weekday)) };
    });
    return {
      ...habit,
      schedules,
      entries: habit.entries.filter((entry) => isHabitDue({ ...habit, schedules }, entry.day)).toReversed(),
    };
  });
}

const isAnsweredOnce = (entry?: HabitEntry) => hasAttempt(entry, "success") || hasAttempt(entry, "missed");

/** The same days, found by asking of each one. */
function walk(habit: Habit, today: string, scope: HabitReviewScope): HabitReviewItem[] {
  // 220 days reach well past the latest today of these tests, `day(110)`. Without a reset the
  // empty string sorts before each day key, so "current" takes all days and "older" none.
  const end = habitProgressState(habit, today).completedDay ?? today;
  const reset = lastResetDay(habit, today) ?? "";
  return Array.from({ length: 220 }, (_, index) => day(index))
    .filter((key) => key < end && (scope === "older" ? key <= reset : key > reset))
    .filter((key) => isHabitDue(habit, key) && !isAnsweredOnce(habitEntryOn(habit, key)))
    .map((key) => ({ habitId: habit.id, day: key }));
}

test("counting agrees with walking, on generated habits", () => {
  let compared = 0;
  for (let seed = 1; seed <= 25; seed += 1) {
    const habits = generatedHabits(seed);
    const today = day(60 + 2 * seed);
    // 110 days, from `day(seed - 3)` through `day(seed + 106)`. For seeds 1 and 2 the range begins
    // before `day(0)`.
    const walked = Array.from({ length: 110 }, (_, index) => day(index - 3 + seed)).filter((key) =>
      isHabitDue(habits[0]!, key),
    );
    expect(scheduledCount(habits[0]!, dayNumber(day(seed - 3)), dayNumber(day(seed + 106)))).toBe(
      walked.length,
    );

    for (const scope of ["current", "older"] as const) {
      const open = habits.flatMap((habit) => walk(habit, today, scope));
      open.sort((a, b) => b.day.localeCompare(a.day) || a.habitId.localeCompare(b.habitId));
      expect(habitReviewQueue(habits, today, undefined, scope)).toEqual(open);
      // Neither key is an open day: today is not past yet, and no habit has the other id. Skipping
      // them must not lower `remaining`.
      const notWaiting = new Set([`h-a:${today}`, `h-unknown:${day(1)}`]);
      expect(review(habits, today, scope, notWaiting)).toEqual({
        count: open.length,
        items: open,
        remaining: open.map((_, index) => open.length - index),
      });
      compared += open.length;
    }
  }
  // Guards against a generator that leaves nothing open, with which the comparisons above would
  // pass on empty lists.
  expect(compared).toBeGreaterThan(500);
});
