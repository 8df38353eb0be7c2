/*
 * Measures ten habits with ten years of daily marks: loading them, recording one day, and working
 * out the groups, reviews and journeys. The habits are stored first, because both the loading
 * figure and the habits store read them back. The store must be started and loaded before a day
 * can be recorded, and its recordings are timed before the tab's figures, which work on plain data
 * without it.
 */
import type { HabitsData } from "@/habits/records/habit";
import { habitDate } from "@/habits/records/habitDays";
import { day, testData, testHabit } from "@/habits/records/testHabits";
import { recordHabitDay } from "@/habits/rules/habitEdits";
import { habitDayJourney } from "@/habits/rules/habitJourneyDays";
import { createHabitReviewIndex } from "@/habits/rules/habitReview";
import { createHabitsStore } from "@/habits/store/habitsStore";
import { createHabitStorage } from "@/habits/store/habitStorage";
import { prepareHabitTexts } from "@/habits/store/serializeHabits";
import { groupHabits } from "@/habits/tab/groupHabits";
import { median, print, time } from "./figures";

const DAYS = 3650;
const RUNS = 9;
const createdDay = "2010-01-01";
/**
 * One letter for each day, with an m at 0, 17, 34 and so on among the s, so that the history is
 * not a single unbroken run.
 */
const letters = Array.from({ length: DAYS }, (_, index) => (index % 17 === 0 ? "m" : "s")).join("");
const habits = Array.from({ length: 10 }, (_, n) =>
  testHabit(letters, { id: `h-${n}`, createdDay, target: 3990, reminderEnabled: true }),
);
const today = day(0);

const storage = createHabitStorage();
await storage.persistHabits(testData(...habits));

/**
 * Groups and reviews are worked out over all the habits, journeys only for `changed`, which is all
 * of them unless the caller names fewer.
 */
function showTab({ habits: all }: HabitsData, changed = all) {
  groupHabits(all, today);
  for (const scope of ["current", "older"] as const) createHabitReviewIndex(all, today, undefined, scope);
  for (const habit of changed) habitDayJourney(habit, today);
}

/** Only the second step is timed: the first gives it data that nothing has been worked out for. */
async function timeFresh<T>(prepare: () => T | Promise<T>, work: (prepared: T) => void): Promise<number> {
  const times: number[] = [];
  for (let run = 0; run < RUNS; run += 1) {
    const prepared = await prepare();
    const start = performance.now();
    work(prepared);
    times.push(performance.now() - start);
  }
  return median(times);
}

const ms = (value: number) => `${value.toFixed(1)} ms`;

console.log("\nTen daily habits over ten years");
print("load, with the parser (aim: 100 ms)", ms(await time(RUNS, storage.loadHabits)));

const store = createHabitsStore();
const stop = store.start();
await store.habits.get().retryLoad();
/**
 * Read only after the load, because `data` is taken from the state as it is at this moment.
 */
const { setEntry, data } = store.habits.get();
const record = () => setEntry("h-0", "2020-06-01", "success");
// The reminders are planned right after the load, long before a tap.
await store.habits.get().refreshReminders();
// As the tab does while it is being looked at.
prepareHabitTexts(data);
// A second of rest, so that work still going on after the load does not fall into the timed
// recording.
await new Promise((resolve) => setTimeout(resolve, 1000));
/**
 * Timed by hand: `time` runs its work once before it starts to count, which would hide the cost of
 * a first recording.
 */
const beforeFirst = performance.now();
await record();
print("the first day recorded after it, once (aim: 100 ms)", ms(performance.now() - beforeFirst));
print("a day recorded and published (aim: 100 ms)", ms(await time(RUNS, record)));
stop();

print("groups, reviews and journeys (aim: 50 ms)", ms(await timeFresh(storage.loadHabits, showTab)));
// Not timed: the tab is worked out once for `data`, so that the next figure is about a change to a
// tab already shown.
showTab(data);
/**
 * Every run taps on `data` itself, not on the result of the run before.
 */
const tap = () => recordHabitDay(data, "h-0", today, "success", "", habitDate(today));
// `h-0` is the first habit, so the slice of one holds just the habit that was tapped.
print(
  "the same after one tap (aim: 15 ms)",
  ms(await timeFresh(tap, (next) => showTab(next, next.habits.slice(0, 1)))),
);
