/*
 * Tests the habit commands against the real habits store, with the notification permission set
 * through a fake. Commands go through ask or askAll, and the outcome is read from the store, often
 * after a restart that shows whether it was saved. Refused commands are checked for leaving the
 * habit untouched, and undo for restoring it in full.
 */
import { describeAction } from "@/chat/receipts/describeAction";
import { MAX_HABITS } from "@/habits/records/habitCapacity";
import { testData, testHabit } from "@/habits/records/testHabits";
import { createHabitStorage } from "@/habits/store/habitStorage";
import { notifications } from "@/platform/notifications.fake";
import { describeHabit } from "./habitHandlers";
import { ask, askAll, INVALID, restart, stores, TODAY, undo } from "./testCommands";

/**
 * Reads the store at each call, so the result is also current after a command or a restart.
 */
const all = () => stores.habits.get().data.habits;
const habit = () => all()[0]!;

test("one plan adds two habits, and each receipt tells whether its reminder will come", async () => {
  notifications.current = { granted: false, canAskAgain: false, status: "denied" };
  const results = await askAll([
    { kind: "habit.create", args: { text: "القراءة", target: 45 } },
    { kind: "habit.create", args: { text: "المشي", enabled: true, time: 420 } },
  ]);
  // A refused permission does not undo the habit; it is added, and the detail alone tells that no
  // reminder will come.
  expect(results).toEqual([{ status: "done" }, { status: "done", detail: "reminder_failed" }]);
  // The target asked for was 45, and the habit holds 30.
  expect(all().map(describeHabit)).toMatchObject([{ target: 30 }, { text: "المشي", time: 420 }]);
});

test("a habit's first reminder asks for the permission, and a later edit does not ask again", async () => {
  notifications.current = { granted: false, canAskAgain: true, status: "undetermined" };
  const { detail } = await ask("habit.create", { text: "المشي", enabled: true });
  expect([detail, notifications.timesAsked]).toEqual(["reminder_scheduled", 1]);
  // Asking would still be possible, so the count staying at 1 shows that the edit held back by
  // itself.
  notifications.current = { granted: false, canAskAgain: true, status: "denied" };
  await ask("habit.update", { id: habit().id, time: 420 });
  expect(notifications.timesAsked).toBe(1);
});

test("an edit keeps what it does not name, and is undone after a restart and a check-in", async () => {
  await ask("habit.create", {
    text: "القراءة",
    criteria: "صفحة",
    days: [1, 3],
    setback: "deduct",
    setbackDays: 2,
  });
  const before = describeHabit(habit());
  const result = await ask("habit.update", { id: before.id, enabled: true, setback: "keep" });
  expect(result.detail).toBe("reminder_scheduled");
  // Spreading the old description proves that text, criteria and days survived. The setback is
  // replaced as a whole, so its two days are gone.
  expect(describeHabit(habit())).toEqual({ ...before, reminderEnabled: true, setback: { kind: "keep" } });
  await restart();
  // An entry made after the edit must neither make the undo stale nor be taken for a part of it.
  await stores.habits.get().setEntry(before.id, TODAY, "success");
  expect([await undo(), describeHabit(habit())]).toEqual(["done", before]);

  // Nothing could take the time away again.
  await ask("habit.update", { id: before.id, time: 600 });
  expect(await undo()).toBe("stale");
});

test("what a habit can't take changes nothing", async () => {
  // Days count from Sunday as 0. The dates 2026-03-01 and 2026-03-03 fall on days 0 and 2, so both
  // would be due and are refused for their position in time alone.
  await ask("habit.create", { text: "القراءة", days: [0, 2] });
  const before = habit();
  const { id } = before;
  // The new text alone would be acceptable; as it comes with a target the habit can't take,
  // neither is applied.
  expect((await ask("habit.update", { id, target: 60, text: "غيرها" })).detail).toBe("unsupported");
  expect(await ask("habit.update", { id, kind: "abstain" })).toEqual(INVALID);
  // A rest day, a due day that is yet to come, and one before its first.
  for (const date of [TODAY, "2026-03-03", "2026-03-01"]) {
    expect(await ask("habit.checkin", { id, date, value: "done" })).toEqual(INVALID);
  }
  expect(all()).toEqual([before]);
});

test("a check-in leaves the user's note, and a deletion's receipt has the name", async () => {
  await ask("habit.create", { text: "القراءة" });
  const { id } = habit();
  await stores.habits.get().setEntry(id, TODAY, "missed", "كنت مسافرًا");
  // Sends no note, so the one written by the user has to be carried over to the new status.
  await ask("habit.checkin", { id, date: TODAY, value: "done" });
  expect(habit().entries).toMatchObject([{ status: "success", note: "كنت مسافرًا" }]);
  await ask("habit.delete", { id });
  // The habit is already deleted, so its name can't come from the current list.
  expect(describeAction({ kind: "habit.delete", args: { id } })).toContain("«القراءة»");
});

test("one plan records two days of a habit", async () => {
  await ask("habit.create", { text: "القراءة" });
  // Moves the clock on by hand so that both dates can be checked in, and the restart lets the app
  // start on the later day.
  jest.setSystemTime(new Date("2026-03-03T09:00"));
  await restart();
  const days = [TODAY, "2026-03-03"];
  await askAll(
    days.map((date) => ({ kind: "habit.checkin", args: { id: habit().id, date, value: "done" } })),
  );
  expect(habit().entries.map(({ day }) => day)).toEqual(days);
});

test("a full list says so", async () => {
  const full = Array.from({ length: MAX_HABITS }, (_, index) => testHabit("", { id: `h-${index}` }));
  // Written straight to storage, which fills the list without a command for each habit; the
  // restart then loads it.
  await createHabitStorage().persistHabits(testData(...full));
  await restart();
  expect(await ask("habit.create", { text: "أخرى" })).toEqual({
    status: "unavailable",
    detail: "habit_capacity",
  });
});
