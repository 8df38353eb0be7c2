/*
 * Drives whole stores through their published operations, with fakes for storage, notifications
 * and app activity and a stopped clock. Opening the habits again on the same entries shows what
 * was really stored, apart from what the first store still holds in memory. The tests go from the
 * order of changes through failed loads, repair and the change of day to two stores that share one
 * set of data.
 */
import { day, testData, testHabit } from "@/habits/records/testHabits";
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { notifications } from "@/platform/notifications.fake";
import { stopClock } from "@tests/clock";
import { createHabitsStore } from "./habitsStore";
import { HABITS_STORAGE_KEY, habitsPieceKey, hasSavedHabitActivity } from "./habitStorage";
import { openHabits, settle } from "./testStore";

/**
 * The tests count on this being the id that testHabit gives when none is passed.
 */
const ID = "h-read";
const recordedDays = (habits: Awaited<ReturnType<typeof openHabits>>) =>
  habits.get().data.habits[0]?.entries.map((entry) => entry.day);

let clock: ReturnType<typeof stopClock>;
// The clock stands on day 3, so the tests can record days 0 to 3 without reaching into the future.
beforeEach(() => void (clock = stopClock(`${day(3)}T09:00`)));

test("changes are stored in order before anybody sees them, and a failed one stops none", async () => {
  const habits = await openHabits(testData(testHabit(), testHabit("s", { id: "h-other" })));
  const { setEntry, createBackup, data } = habits.get();
  // Only the first write fails, so day 0 is lost while days 1 and 2 must still be stored.
  jest.spyOn(keyValueStore, "multiSet").mockRejectedValueOnce(new Error("full"));
  const writes = Promise.allSettled([0, 1, 2].map((index) => setEntry(ID, day(index), "success")));
  // Each call raises busy before it waits for its turn, but the data stays as it was until a write
  // has succeeded.
  expect(habits.get()).toMatchObject({ busy: true, data });

  // The backup queues behind the three changes, so it already holds the two that succeed.
  expect((await createBackup()).habits[0]?.entries).toHaveLength(2);
  expect((await writes).map(({ status }) => status)).toEqual(["rejected", "fulfilled", "fulfilled"]);
  expect(habits.get().busy).toBe(false);
  // The same object, not merely an equal one: a change to one habit leaves the others' identity
  // alone.
  expect(habits.get().data.habits[1]).toBe(data.habits[1]);
  expect(recordedDays(await openHabits())).toEqual([day(1), day(2)]);
});

test("a day asked for before a restart has run does not land in the new journey", async () => {
  const { restartJourney, setEntry } = (await openHabits(testData(testHabit()))).get();
  // Not awaited, so the next call still sees the journey "initial" and asks for that one. By the
  // time its turn comes, the restart has put a new journey in its place.
  void restartJourney(ID, "initial", day(3));
  await expect(setEntry(ID, day(3), "success")).rejects.toThrow("Habit journey changed");
});

test("what changes nothing, or could not be read again, is not written", async () => {
  const { deleteHabit, restoreBackup, setReminderTime } = (await openHabits(testData(testHabit()))).get();
  const before = new Map(keyValueStore.entries);
  await deleteHabit("h-unknown");
  await expect(restoreBackup({ version: 11 })).rejects.toThrow("Invalid habit backup");
  // The update itself accepts 1440, one past the last minute of a day. The refusal comes while the
  // data is prepared for the save, before any piece is written.
  await expect(setReminderTime(1440)).rejects.toThrow("Invalid habit data");
  expect(keyValueStore.entries).toEqual(before);
});

test("after a failed load nothing is written or backed up until a retry succeeds", async () => {
  await openHabits(testData(testHabit("s")));
  keyValueStore.failReads = new Error("locked");
  const habits = await openHabits();
  expect(habits.get()).toMatchObject({ ready: false, loadFailed: true });
  await expect(habits.get().deleteHabit(ID)).rejects.toThrow("Habit storage is not ready");
  await expect(habits.get().createBackup()).rejects.toThrow("Habit storage is not ready");

  keyValueStore.failReads = null;
  await habits.get().retryLoad();
  expect(habits.get()).toMatchObject({ ready: true, loadFailed: false, data: testData(testHabit("s")) });
});

// The last column lists, habit by habit, the first letters of the statuses that survive: "sms" is
// success, missed, success. The cut end costs the second habit its last day, the unreadable status
// costs it one day, and the stray quote costs the whole first habit.
test.each<[string, (entries: Map<string, string>, piece: string) => void, (string[] | undefined)[]]>([
  ["a head", (entries) => entries.set(HABITS_STORAGE_KEY, '{"lay'), [["sss"], ["sms"]]],
  ["an end", (entries, piece) => entries.set(piece, entries.get(piece)!.slice(0, -30)), [["sss"], ["sm"]]],
  [
    "a day",
    (entries, piece) => entries.set(piece, entries.get(piece)!.replace("missed", "?")),
    [["sss"], ["ss"]],
  ],
  ["a habit", (entries, piece) => entries.set(piece, entries.get(piece)!.replace("قراءة", '"')), [["sms"]]],
])(
  "without %s the repair keeps every sound day, and puts the damaged text aside",
  async (_, damage, kept) => {
    const { entries } = keyValueStore;
    await openHabits(testData(testHabit("sss"), testHabit("sms", { id: "h-other" })));
    damage(entries, habitsPieceKey(1, 0));
    const damaged = entries.get(habitsPieceKey(1, 0));
    const habits = await openHabits();
    expect(habits.get()).toMatchObject({ ready: false, isDamaged: true });

    await habits.get().repair();
    const letters = habits
      .get()
      .data.habits.map((habit) => [habit.entries.map(({ status }) => status[0]).join("")]);
    expect([habits.get().ready, letters]).toEqual([true, kept]);
    // Looks through the values rather than for a key, since only the survival of the text matters
    // here.
    expect([...entries.values()]).toContain(damaged);
    // A repaired store must also take changes again, and what it then holds must match what a new
    // one reads.
    await habits.get().setEntry("h-other", day(3), "success");
    expect((await openHabits()).get().data).toEqual(habits.get().data);
  },
);

test("a newer app's habits offer no repair", async () => {
  await openHabits(testData(testHabit("s")));
  // A higher layout raises a plain error instead of DamagedHabitsError, which is why isDamaged
  // stays false.
  keyValueStore.entries.set(HABITS_STORAGE_KEY, '{"layout":2}');
  expect((await openHabits()).get()).toMatchObject({ loadFailed: true, isDamaged: false });
});

test("today moves on in front, or at the return, and the reminders with it", async () => {
  const habits = await openHabits(testData(testHabit("", { reminderEnabled: true })));
  clock.setTime(`${day(4)}T00:00`);
  // One round of the day check, just enough to notice midnight.
  await clock.advance(30_000);
  expect(habits.get()).toMatchObject({ today: day(4), reminderState: "ready" });
  expect(notifications.planned.has(`habit-review-v1-${day(10)}-1200`)).toBe(true);

  moveApp("background");
  clock.setTime(`${day(5)}T08:00`);
  notifications.failSchedule = new Error("no alarms");
  // The timer fires twice more, but it does not look at the day unless the app is active.
  await clock.advance(60_000);
  expect(habits.get().today).toBe(day(4));
  moveApp("active");
  await settle();
  expect(habits.get()).toMatchObject({ today: day(5), reminderState: "error" });
});

describe("two stores on the same data", () => {
  test("each records on top of the other's days", async () => {
    const first = await openHabits(testData(testHabit()));
    const second = await openHabits();
    // All four are asked for at once, in turns between the stores. Each must pick up the other's
    // last write before its own, or a later write would drop the earlier days.
    await Promise.all(
      [first, second, first, second].map((habits, index) => habits.get().setEntry(ID, day(index), "success")),
    );
    expect(recordedDays(await openHabits())).toEqual([0, 1, 2, 3].map(day));
  });

  test("a load waits for a write whose head is still to come, also for a store that has stopped", async () => {
    await openHabits(testData(testHabit()));
    const old = createHabitsStore();
    const stop = old.start();
    await settle();
    // Taken before the spy is set, so that the delayed write can still reach the real one.
    const { setItem } = keyValueStore;
    jest.spyOn(keyValueStore, "setItem").mockImplementationOnce(async (key, value) => {
      await new Promise((resolve) => setTimeout(resolve, 100));
      await setItem(key, value);
    });
    void old.habits.get().setEntry(ID, day(0), "success");
    await settle();
    // The pieces are stored and the head is still 100 ms away. Stopping ends the publishing, not
    // the write, which keeps the lock until it is done.
    stop();

    const retried = await openHabits();
    const hasHabits = hasSavedHabitActivity();
    await clock.advance(100);
    expect([recordedDays(retried), await hasHabits]).toEqual([[day(0)], true]);
    expect(recordedDays(await openHabits())).toEqual([day(0)]);
  });

  test("data of a newer app is not written over, however often it is tried", async () => {
    const habits = await openHabits(testData(testHabit()));
    const newer = '{"version":11}';
    keyValueStore.entries.set(habitsPieceKey(2, 0), newer);
    keyValueStore.entries.set(
      HABITS_STORAGE_KEY,
      JSON.stringify({ layout: 1, generation: 2, pieces: 1, length: newer.length }),
    );
    const before = new Map(keyValueStore.entries);
    // The second try matters: had the refused load taken over the foreign head, the store would
    // find nothing newer this time and write over it.
    for (const index of [0, 1])
      await expect(habits.get().setEntry(ID, day(index), "success")).rejects.toThrow(
        "preserve the original data",
      );
    expect(keyValueStore.entries).toEqual(before);
  });
});
