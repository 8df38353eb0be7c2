/*
 * Checks the reminder plan and its synchronization together against the in-memory notifications
 * fake, with the clock stopped at nine on a Monday morning. Habits are built from day letters, so
 * an expected slot can be written as a day index and a minute of the day. The fake is one object
 * shared by the tests, which change its permission, support and planned notifications directly.
 */
import type { Habit } from "@/habits/records/habit";
import { day, testData, testHabit } from "@/habits/records/testHabits";
import { notifications } from "@/platform/notifications.fake";
import { stopClock } from "@tests/clock";
import { habitReminderPlan, habitReminderWeekdays } from "./habitReminderPlan";
import {
  HABIT_NOTIFICATION_SCOPE as SCOPE,
  requestHabitReminderPermission,
  synchronizeHabitReminders,
} from "./habitReminders";

const REFUSED = { granted: false, canAskAgain: true, status: "denied" } as const;
const reminding = (days = "", fields = {}) => testHabit(days, { reminderEnabled: true, ...fields });
const daily = testData(reminding());
const own = () => [...notifications.planned.keys()].filter((id) => id.startsWith(SCOPE));

/**
 * The ids start from other-0 on every call, so count is the total of foreign notifications
 * afterwards, not a number added to those of an earlier call.
 */
async function fillPool(count: number) {
  for (let n = 0; n < count; n += 1) {
    await notifications.schedule(
      `other-${n}`,
      { title: "", data: {} },
      { kind: "date", at: Date.now() + 1000 },
    );
  }
}

// The time has no zone and is therefore local. At 09:00 a slot at 480 (08:00) has passed today,
// while 600 and 1200 are still ahead.
beforeEach(() => void stopClock(`${day(0)}T09:00`));
// Restoring the mocks undoes only the spies; values assigned to the fake itself need its own
// reset.
afterEach(() => {
  notifications.reset();
  jest.restoreAllMocks();
});

// Each row gives the habits and the first three slots as day index and minute; 1200 is 20:00, the
// shared time of the test data.
test.each<[string, Habit[], [number, number][]]>([
  [
    "habits of one minute share one; a passed minute is left out",
    [reminding(), reminding("s"), reminding("", { reminderMinutes: 480 })],
    [
      [0, 1200],
      [1, 480],
      [1, 1200],
    ],
  ],
  [
    "a recorded day needs none, an undone one does",
    [reminding("m"), reminding("u", { reminderMinutes: 600 })],
    [
      [0, 600],
      [1, 600],
      [1, 1200],
    ],
  ],
  [
    "rest days are left out",
    [reminding("", { weekdays: [3] })],
    [
      [2, 1200],
      [9, 1200],
      [16, 1200],
    ],
  ],
])("the plan: %s", (_, habits, first) => {
  // Seven slots fill the whole share. With one weekday a week they reach six weeks ahead, which
  // the plan's horizon has to cover.
  const plan = habitReminderPlan(testData(...habits));
  expect(plan).toHaveLength(7);
  expect(plan.slice(0, 3).map((slot) => [slot.day, slot.minutes])).toEqual(
    first.map(([index, minutes]) => [day(index), minutes]),
  );
});

// Thirty successes from day -30 to day -1 meet the target of 30, and the other habit has its
// reminder off. At 21:00 the shared time has passed, so Monday stands for the next Monday and is
// still listed.
test("a completed journey and a silent habit are never reminded of", () => {
  const quiet = [testHabit(), reminding("s".repeat(30), { createdDay: day(-30) })];
  expect(habitReminderPlan(testData(...quiet))).toEqual([]);
  const habits = [...quiet, reminding("", { weekdays: [3, 1] })];
  expect(habitReminderWeekdays(testData(...habits), new Date(`${day(0)}T21:00`))).toEqual([1, 3]);
});

// The hour holds because each slot sets the local hour on its own date; adding 24 hours to the
// slot before would shift it after a clock change.
test("the reminder keeps its hour when the clock goes forward", () => {
  const plan = habitReminderPlan(daily, new Date("2026-04-22T09:00"));
  expect(plan.map(({ scheduledAt }) => new Date(scheduledAt).getHours())).toEqual(Array(7).fill(20));
});

// The first run plans days 0 to 6. A success on day 0 moves the plan to days 1 to 7, so only day 7
// is new, and the foreign notification survives even when the habits are gone.
test("only what has changed is scheduled again", async () => {
  await fillPool(1);
  await synchronizeHabitReminders(daily);
  const schedule = jest.spyOn(notifications, "schedule");
  expect(await synchronizeHabitReminders(testData(reminding("s")))).toBe("ready");
  expect(schedule.mock.calls.map(([id]) => id)).toEqual([`${SCOPE}-${day(7)}-1200`]);
  expect(own()).toEqual([1, 2, 3, 4, 5, 6, 7].map((index) => `${SCOPE}-${day(index)}-1200`));
  expect([await synchronizeHabitReminders(testData()), notifications.planned.size]).toEqual(["off", 1]);
});

test.each<[string, () => void]>([
  ["refused", () => (notifications.current = REFUSED)],
  [
    "switched off for its channel",
    () => jest.spyOn(notifications, "channelImportance").mockResolvedValue("none"),
  ],
])("%s, none stays scheduled", async (_, refuse) => {
  await synchronizeHabitReminders(daily);
  refuse();
  expect([await synchronizeHabitReminders(daily), own()]).toEqual(["denied", []]);
});

// With 57 foreign notifications the seven reminders still fit; one more and they do not. The
// capacity check comes before any change, so the earlier reminders stay as they were. An empty
// plan skips the check.
test("a full pool refuses a plan and touches nothing, but lets the last reminders go", async () => {
  await fillPool(57);
  expect(await synchronizeHabitReminders(daily)).toBe("ready");
  const planned = own();
  await fillPool(58);
  await expect(synchronizeHabitReminders(testData(reminding("s")))).rejects.toThrow(
    "capacity is temporarily unavailable",
  );
  expect(own()).toEqual(planned);
  await fillPool(70);
  expect([await synchronizeHabitReminders(testData()), own()]).toEqual(["off", []]);
});

test("the user is asked only when that is possible", async () => {
  notifications.current = REFUSED;
  Object.assign(notifications, { supported: false });
  expect([await requestHabitReminderPermission(), await synchronizeHabitReminders(daily)]).toEqual([
    false,
    "denied",
  ]);
  notifications.supported = true;
  // The first call asks and is granted; the second finds the permission in place. The unsupported
  // call above returned before asking, so the count is one.
  expect([await requestHabitReminderPermission(), await requestHabitReminderPermission()]).toEqual([
    true,
    true,
  ]);
  expect(notifications.timesAsked).toBe(1);
});
