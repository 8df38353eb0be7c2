import { journeyFields } from "./habit";
import { assertHabitCapacity, HabitCapacityError } from "./habitCapacity";
import { habitDate, habitDay, habitWeekday, isHabitDay, shiftHabitDay } from "./habitDays";
import { parseHabitsData } from "./parseHabitsData";
import { day, testData, testHabit } from "./testHabits";

const attempt = { status: "success", note: "", updatedAt: 1 };
const archived = (id: string) => ({ id, endedAt: 5, ...journeyFields(testHabit("s")) });

function stored(version: number, habit: object = {}, entry: object = {}, data: object = {}) {
  const entries = [{ day: day(0), ...attempt, ...entry }];
  return { version, reminderMinutes: 1200, habits: [{ ...testHabit(), entries, ...habit }], ...data };
}

test("a day key names a real day of the two centuries", () => {
  const keys = [
    "2000-01-01",
    "2024-02-29",
    "2199-12-31",
    "2023-02-29",
    "2100-02-29",
    "2026-04-31",
    "2026-13-01",
    "1999-12-31",
    "2200-01-01",
    "2026-3-2",
    20260302,
  ];
  expect(keys.filter(isHabitDay)).toEqual(keys.slice(0, 3));
});

test("counted days agree with the local calendar, across both changes of the clock", () => {
  for (let index = 0; index < 800; index += 1) {
    const date = new Date(2026, 0, 1 + index, 12);
    const key = shiftHabitDay("2026-01-01", index);
    expect([key, habitWeekday(key), habitDate(key)]).toEqual([habitDay(date), date.getDay(), date]);
  }
});

test.each<[string, number, object, object?, object?]>([
  ["earlier attempts", 4, {}, { previousAttempts: [attempt] }],
  ["a long target", 5, { target: 39_990 }],
  ["a deferred review", 5, { reviewDeferredThrough: day(3) }],
  ["a journey id", 6, { journeyId: "j-2" }],
  ["archived journeys", 6, { archivedJourneys: [archived("j-1")] }],
  ["tombstones", 7, {}, {}, { deletedHabits: [{ id: "h-gone", deletedAt: 2 }] }],
  ["a watch's mark", 8, {}, { watchOperationId: "habit-1" }],
  ["a backfilled day", 9, {}, { backfilled: true }],
  ["an own reminder", 10, { reminderMinutes: 0 }],
  ["an obstacle", 10, {}, { status: "missed", obstacle: "tired" }],
  ["a miss's own setback", 10, {}, { status: "missed", setbackApplied: { kind: "deduct", days: 500 } }],
  ["a dismissed day", 10, {}, { status: "unrecorded", reviewDismissed: true }],
])("%s: kept from version %i on, and damage before it", (_, version, habit, entry = {}, data = {}) => {
  const value = stored(version, habit, entry, data);
  const parsed = parseHabitsData(value);
  expect(parsed).toMatchObject({ ...value, version: 10 });
  expect(parseHabitsData(parsed)).toEqual(parsed);
  expect(parseHabitsData({ ...value, version: version - 1 })).toBeNull();
});

test("older data gains a target, a rule, and each miss the rule it was recorded under", () => {
  const first = parseHabitsData(stored(1, { target: 7, setback: "?" }, { status: "missed" }));
  expect(first?.habits[0]).toMatchObject({
    target: 90,
    setback: { kind: "keep" },
    entries: [{ setbackApplied: { kind: "keep" } }],
  });

  const miss = { ...attempt, status: "missed" };
  const ninth = parseHabitsData(
    stored(9, { setback: { kind: "reset", days: 5 } }, { previousAttempts: [miss] }),
  );
  expect(ninth?.habits[0]?.entries[0]?.previousAttempts).toEqual([
    { ...miss, setbackApplied: { kind: "reset" } },
  ]);
});

test("a deleted habit becomes a tombstone; unknown, empty and undefined fields vanish", () => {
  const live = { ...testHabit("s"), colour: "red", archivedJourneys: [], journeyId: undefined };
  const parsed = parseHabitsData({
    ...testData(live, testHabit("", { id: "h-old", deletedAt: 9 })),
    deletedHabits: [{ id: "h-older", deletedAt: 3 }],
  });
  expect(parsed).toStrictEqual({
    ...testData(testHabit("s")),
    deletedHabits: [
      { id: "h-older", deletedAt: 3 },
      { id: "h-old", deletedAt: 9 },
    ],
  });
});

test.each<[string, unknown]>([
  ["no record", [stored(10)]],
  ["a newer version", stored(11)],
  ["a blank title", stored(10, { title: "  " })],
  ["a target beyond the last", stored(10, { target: 40_020 })],
  ["a deduction above the target", stored(10, { setback: { kind: "deduct", days: 31 } })],
  ["null for an own reminder", stored(10, { reminderMinutes: null })],
  ["a weekday twice", stored(10, { schedules: [{ from: day(0), weekdays: [1, 1] }] })],
  ["a first schedule after the first day", stored(10, { createdDay: day(-1) })],
  [
    "schedules out of order",
    stored(10, { schedules: [0, 5, 5].map((from) => ({ from: day(from), weekdays: [1] })) }),
  ],
  [
    "abstaining with rest days",
    stored(10, { kind: "abstain", schedules: [{ from: day(0), weekdays: [1] }] }),
  ],
  ["an entry on a rest day", stored(10, { schedules: [{ from: day(0), weekdays: [2] }] })],
  ["an entry before the first day", stored(10, {}, { day: day(-1) })],
  ["a day twice", stored(10, { entries: [0, 0].map(() => ({ day: day(0), ...attempt })) })],
  ["an obstacle on a success", stored(10, {}, { obstacle: "tired" })],
  ["a dismissed success", stored(10, {}, { reviewDismissed: true })],
  ["a long note", stored(10, {}, { note: "ن".repeat(241) })],
  ["a hundred earlier attempts", stored(10, {}, { previousAttempts: Array(100).fill(attempt) })],
  ["an archived journey with the current id", stored(10, { archivedJourneys: [archived("initial")] })],
  ["an id twice", testData(testHabit(), testHabit())],
  [
    "a habit that is also a tombstone",
    stored(10, {}, {}, { deletedHabits: [{ id: "h-read", deletedAt: 1 }] }),
  ],
  ["a hole in a list", stored(10, { entries: Array(1) })],
])("refuses %s", (_, value) => {
  expect(parseHabitsData(value)).toBeNull();
});

test.each([
  [
    "attempts",
    (extra: number) =>
      [20_000, 20_000 + extra].map((days, n) => testHabit("s".repeat(days), { id: `h-${n}` })),
  ],
  [
    "archived journeys",
    (extra: number) =>
      [500, 500 + extra].map((length, n) =>
        testHabit("", {
          id: `h-${n}`,
          archivedJourneys: Array.from({ length }, (_, j) => archived(`j-${j}`)),
        }),
      ),
  ],
])("the limit of %s counts over all habits, alike for reading and writing", (_, habits) => {
  const [full, over] = [testData(...habits(0)), testData(...habits(1))];
  expect(parseHabitsData(full)).not.toBeNull();
  expect(() => assertHabitCapacity(full)).not.toThrow();
  expect(parseHabitsData(over)).toBeNull();
  expect(() => assertHabitCapacity(over)).toThrow(HabitCapacityError);
});
