/*
 * Checks the digests, the snapshot and the answers to marks made on the watch. The fixtures build
 * on each other: the snapshot of one habit gives the digests, mark carries them, and marked is the
 * data once that mark is applied. A change to the first fixture therefore reaches nearly every
 * test.
 */
import { createHash } from "node:crypto";
import type { HabitsData } from "@/habits/records/habit";
import { habitDate } from "@/habits/records/habitDays";
import { day, testData, testHabit } from "@/habits/records/testHabits";
import { recordHabitDay, restartHabitJourney } from "@/habits/rules/habitEdits";
import {
  applyWatchHabitOperation,
  createWatchHabitsSnapshot,
  type WatchHabitOperation,
  watchHabitRevision,
} from "./watchHabitOperations";

/**
 * In these fixtures day(0) is 2026-03-02, so today is 2026-03-03.
 */
const NOW = habitDate(day(1));
const shown = testData(testHabit("s"));
const { definition, revision } = createWatchHabitsSnapshot(shown, NOW).items[0]!;
const mark: WatchHabitOperation = {
  version: 1,
  id: "habit-1",
  habitId: "h-read",
  journeyId: "initial",
  day: day(1),
  status: "success",
  definition,
  revision,
  predecessorId: null,
  recordedAt: +NOW,
};
/**
 * Laid over mark, this keeps the first mark's revision, as when two marks are made before a new
 * snapshot arrives.
 */
const second = { id: "habit-2", predecessorId: "habit-1", status: "missed" } as const;
const marked = applyWatchHabitOperation(shown, mark, NOW).data;

// The JSON is written out by hand because another order of fields or other spacing gives another
// digest, and marks would then be answered as conflicts.
test("the digests are those that the watch computes", () => {
  const sha = (text: string) => createHash("sha256").update(text).digest("hex");
  expect(definition).toBe(
    sha(
      '["h-read","initial","قراءة","","build",30,["keep",null],"2026-03-02",1,[["2026-03-02",[0,1,2,3,4,5,6]]]]',
    ),
  );
  expect(revision).toBe(sha(`["${definition}","2026-03-03",null]`));
  expect(watchHabitRevision(testHabit("x"), day(0))).toBe(
    sha(`["${definition}","2026-03-02",["missed","",1,null,[["success","",1]]]]`),
  );
});

test("the watch shows what is due, and a completed journey only on its last day", () => {
  // Thirty successes from day -29 end on day 0, which is yesterday; from day -28 they end on day
  // 1, which is today.
  const done = (id: string, from: number) => testHabit("s".repeat(30), { id, createdDay: day(from) });
  const { items } = createWatchHabitsSnapshot(
    testData(testHabit("", { weekdays: [1] }), done("h-earlier", -29), done("h-today", -28)),
    NOW,
  );
  expect(items).toMatchObject([{ id: "h-today", status: "success" }]);
});

test("a second mark may follow the first on the same snapshot, and the day's time keeps rising", () => {
  // The clock is a second behind the first mark, so the new time must come from the entry: NOW +
  // 1.
  const { data, result } = applyWatchHabitOperation(marked, { ...mark, ...second }, new Date(+NOW - 1000));
  expect(result).toEqual({ id: "habit-2", outcome: "accepted" });
  expect(data.habits[0]?.entries[1]).toMatchObject({
    status: "missed",
    watchOperationId: "habit-2",
    updatedAt: +NOW + 1,
  });
});

// The last column is laid over mark, and 300,001 ms is one past the tolerance.
test.each<[string, string, HabitsData, object]>([
  ["a second delivery", "accepted", marked, {}],
  ["a second delivery that says otherwise", "conflict", marked, { status: "missed" }],
  [
    "a mark after the phone's own",
    "conflict",
    recordHabitDay(marked, "h-read", day(1), "success", "", NOW),
    second,
  ],
  ["a mark on a day that the phone has recorded", "conflict", testData(testHabit("sm")), {}],
  ["an edited habit", "conflict", testData(testHabit("s", { title: "مشي" })), {}],
  [
    "an ended journey",
    "unavailable",
    restartHabitJourney(shown, "h-read", "initial", "j-2", day(1), NOW),
    {},
  ],
  ["a deleted habit", "unavailable", testData(), {}],
  ["a clock too far ahead", "invalid", shown, { recordedAt: +NOW + 300_001 }],
  ["tomorrow", "invalid", shown, { day: day(2) }],
  ["no predecessor field", "invalid", shown, { predecessorId: undefined }],
])("%s is %s and changes nothing", (_, outcome, data, fields) => {
  const applied = applyWatchHabitOperation(data, { ...mark, ...fields }, NOW);
  expect(applied.result.outcome).toBe(outcome);
  // The very same object is expected, so an equal copy would fail.
  expect(applied.data).toBe(data);
});
