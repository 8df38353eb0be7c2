/*
 * Runs the recording behind a habit card against a habits store with a fake key-value store, fake
 * haptics and a stopped clock. Each scenario opens one habit, records or undoes its day through
 * the card's operations, and then reads the line, the rewards, the haptics and the stored entry.
 * The last table needs no store: it describes habits directly, without a reward.
 */
import { appStrings } from "@/core/texts/appStrings";
import type { Habit } from "@/habits/records/habit";
import { day, testData, testHabit } from "@/habits/records/testHabits";
import { habitEntryOn } from "@/habits/rules/habitEvents";
import { HABIT_ENCOURAGEMENT_KEY } from "@/habits/store/habitEncouragementHistory";
import { openHabits, settle } from "@/habits/store/testStore";
import { moveApp } from "@/platform/appState.fake";
import { playedHaptics } from "@/platform/haptics.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { stopClock } from "@tests/clock";
import { describeHabitCard } from "./describeHabitCard";
import { createHabitCardRecording } from "./habitCardRecording";

const texts = appStrings.habits;
const TODAY = day(0);
/** With these days behind it. */
const habitAfter = (days: string, fields: Partial<Habit> & { weekdays?: number[] } = {}) =>
  testHabit(days, { createdDay: day(-days.length), ...fields });

/**
 * Does nothing until `open` replaces it, so the clean-up also works for tests that open no card.
 */
let stop = () => {};
beforeEach(() => void stopClock(`${TODAY}T09:00`));
afterEach(() => stop());

/**
 * Passing the habit through the store lets `shown` read its present state on each call, while a
 * test can keep an earlier result as a stale card.
 */
async function open(habit: Habit) {
  const habits = await openHabits(testData(habit));
  const completed: string[] = [];
  const recording = createHabitCardRecording(habits, (id) => completed.push(id));
  stop = recording.start();
  const shown = () => habits.get().data.habits[0]!;
  return {
    ...recording,
    habits,
    completed,
    shown,
    entry: () => habitEntryOn(shown(), TODAY),
    line: () => describeHabitCard(shown(), TODAY, recording.rewards.get().get(habit.id)).line,
    async record() {
      await recording.recordSuccess(shown());
      // `recordSuccess` does not wait for its celebration, so time moves on here to let the reward
      // arrive before a test looks for it.
      await jest.advanceTimersByTimeAsync(400);
    },
  };
}

// Today's success is added to each row: "ss" becomes 3 days, the 4 after the miss become 5 and
// beat the earlier run of 4, and 29 become 30. The last row has no milestone or record, hence the
// plain success haptic, and it alone reports completion.
test.each([
  ["a milestone", "ss", texts.milestoneReached(3), 3, []],
  ["a record", "ssssmssss", texts.newRecord(5), 3, []],
  ["the journey's end", "s".repeat(29), texts.encouragement.complete, 1, ["h-read"]],
])("%s has its line and its haptic", async (_, days, line, haptics, completed) => {
  const card = await open(habitAfter(days));
  await card.record();
  expect([card.line(), playedHaptics.length, card.completed]).toEqual([line, haptics, completed]);
});

test("undoing keeps the day's note and drops the reward, but never undoes what the card did not show", async () => {
  const card = await open(habitAfter("ss"));
  await card.habits.get().setEntry("h-read", TODAY, "unrecorded", "ملاحظة");
  await card.record();
  await card.undoSuccess(card.shown());
  expect(card.entry()).toMatchObject({ status: "unrecorded", note: "ملاحظة" });
  expect(card.rewards.get().size).toBe(0);

  await card.record();
  // Kept while the day is a success. Once the store says "missed", undoing finds two different
  // statuses and recording finds a day already answered, so both leave the miss in place.
  const stale = card.shown();
  await card.habits.get().setEntry("h-read", TODAY, "missed");
  await card.undoSuccess(stale);
  await card.recordSuccess(stale);
  expect([card.entry()?.status, card.line()]).toEqual(["missed", texts.missedTodayGentle]);
});

test("an extended journey is no longer called complete", async () => {
  const card = await open(habitAfter("s".repeat(29)));
  await card.record();
  await card.habits.get().extendJourney("h-read", 30);
  // The old reward is still held, yet the line follows the habit as it now stands: 30 days done
  // and 30 to go.
  expect(card.line()).toBe(texts.nextCheckpoint(30, null));
});

test("a failed save says so and celebrates nothing", async () => {
  const card = await open(habitAfter("s".repeat(29)));
  // The failed write ends `recordSuccess` before its celebration, completion callback and haptic.
  keyValueStore.failWrites = new Error("full");
  await card.record();
  expect(card.state.get()).toEqual({ notice: texts.saveFailed, working: false });
  expect([card.entry(), playedHaptics, card.completed, card.rewards.get().size]).toEqual([
    undefined,
    [],
    [],
    0,
  ]);
});

test("a reward does not outlast leaving the app, nor arrive after the tab was left", async () => {
  const card = await open(habitAfter(""));
  await card.record();
  moveApp("background");
  moveApp("active");
  expect(card.rewards.get().size).toBe(0);

  await card.undoSuccess(card.shown());
  // Not awaited yet: the tab is left while the save is under way. The success is stored all the
  // same, but `celebrate` finds the screen inactive and gives no reward.
  const saving = card.record();
  card.setScreenActive(false);
  await saving;
  expect([card.entry()?.status, card.rewards.get().size]).toEqual(["success", 0]);
});

test("the words shown are remembered, those of deleted habits forgotten, and a damaged memory begun anew", async () => {
  const memory = (id: string, recent: string[]) => ({
    id,
    journeyId: "initial",
    halfwayShown: false,
    recent,
  });
  async function celebrateWith(habits: object[]) {
    keyValueStore.entries.set(HABIT_ENCOURAGEMENT_KEY, JSON.stringify({ version: 1, habits }));
    const card = await open(habitAfter(""));
    await card.record();
    await settle();
    expect(card.rewards.get().size).toBe(1);
    return JSON.parse(keyValueStore.entries.get(HABIT_ENCOURAGEMENT_KEY)!).habits;
  }
  // "firstStep" was shown recently, so the other first word is chosen and added behind it. The
  // memory of "h-gone" is dropped because the store holds no such habit.
  expect(await celebrateWith([memory("h-read", ["firstStep"]), memory("h-gone", [])])).toEqual([
    memory("h-read", ["firstStep", "firstSquare"]),
  ]);
  expect(await celebrateWith([memory("h-read", ["unheardOf"])])).toEqual([
    // Either of the first words may come.
    memory("h-read", [expect.stringMatching(/^first/)]),
  ]);
});

// Thirty successes created 30 days back end yesterday, but created 29 days back they end today;
// that one day decides between the badge and the recorded line with its check. Under way, one
// success leaves 6 to the checkpoint at 7.
test.each([
  ["on a rest day", habitAfter("", { weekdays: [3] }), texts.nextDay("الأربعاء"), false],
  ["completed earlier", habitAfter("s".repeat(30)), texts.completedBadge, false],
  ["completed today", testHabit("s".repeat(30), { createdDay: day(-29) }), texts.recorded, true],
  [
    "missed before a rest day",
    testHabit("m", { weekdays: [1, 3] }),
    texts.setbackTodayHint("يوم الأربعاء"),
    false,
  ],
  ["under way", habitAfter("s"), texts.nextCheckpoint(6, 7), true],
])("a card %s", (_, habit, line, hasCheck) => {
  expect(describeHabitCard(habit, TODAY, undefined)).toMatchObject({ line, hasCheck });
});
