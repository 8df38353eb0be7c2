/*
 * Checks which planning reminders end up in the fake notification system after a synchronisation,
 * and what happens when permission, channel or scheduling fails. The clock stands at 09:00 on
 * 2025-04-24, and most plans begin that day with a reminder at 08:30, so their first occurrence is
 * already over.
 */
import { togglePlanningOccurrence } from "@/planning/model/occurrenceEdits";
import { createPlanningRecurrence as repeat } from "@/planning/model/planningRecurrence";
import { input, NOW, on, planOf } from "@/planning/model/testPlan";
import { notifications } from "@/platform/notifications.fake";
import { stopClock } from "@tests/clock";
import {
  requestPlanningReminderPermission,
  subscribePlanningRemindersTrimmed,
  synchronizePlanningReminders,
} from "./planningReminders";

const REFUSED = { granted: false, canAskAgain: true, status: "denied" } as const;
/**
 * 510 minutes are 08:30. The first of `count` days has passed at 09:00, so `daily(3)` leaves two
 * reminders to set.
 */
const daily = (count: number, title = "a") =>
  planOf(
    input(title, "2025-04-24", { recurrence: repeat("daily", [], null, null, count), reminderMinutes: 510 }),
  );
const times = () => [...notifications.planned.values()].map(({ at }) => new Date(at));

beforeEach(() => {
  jest.restoreAllMocks();
  notifications.reset();
  stopClock("2025-04-24T09:00");
});

test("a reminder rings at its hour of the day, also after the clock has moved, and is set only once", async () => {
  await synchronizePlanningReminders(daily(3));
  expect(times()).toEqual([new Date("2025-04-25T08:30"), new Date("2025-04-26T08:30")]);
  const schedule = jest.spyOn(notifications, "schedule");
  await synchronizePlanningReminders(daily(3));
  expect(schedule).not.toHaveBeenCalled();

  // One day fewer and a new title: the reminder of the 26th must go, and that of the 25th must be
  // replaced although its id and time are the same.
  const renamed = { ...daily(2), intentions: [{ ...daily(2).intentions[0]!, title: "b" }] };
  await synchronizePlanningReminders(renamed);
  expect([...notifications.planned.values()]).toMatchObject([
    { id: "planning-a-2025-04-25", content: { body: "b", data: { day: "2025-04-25", intentionId: "a" } } },
  ]);
});

test("the earliest twelve are set; a tick makes room for the thirteenth", async () => {
  let isTrimmed = false;
  const stop = subscribePlanningRemindersTrimmed((value) => (isTrimmed = value));
  const data = daily(14);
  await synchronizePlanningReminders(data);
  // Fourteen days leave thirteen reminders, from 25 April to 7 May. Twelve fit, so the last is on
  // 6 May; ticking the 25th lets 7 May in.
  expect([times().length, times().at(-1)?.getDate(), isTrimmed]).toEqual([12, 6, true]);
  await synchronizePlanningReminders(togglePlanningOccurrence(data, on(data, "2025-04-25"), NOW));
  expect([times().length, times().at(-1)?.getDate(), isTrimmed]).toEqual([12, 7, false]);
  stop();
});

test("without permission it fails only while something is due, and leaves other owners alone", async () => {
  await notifications.schedule("other", { title: "", data: {} }, { kind: "date", at: Date.now() + 1000 });
  await synchronizePlanningReminders(daily(3));
  notifications.current = REFUSED;
  await expect(synchronizePlanningReminders(daily(2))).rejects.toThrow("permission is unavailable");
  // 61 days ahead, one beyond the horizon of 60. Nothing is due, so the missing permission is no
  // failure, and the old planning reminders are still removed.
  await synchronizePlanningReminders(planOf(input("far", "2025-06-24", { reminderMinutes: 0 })));
  expect([...notifications.planned.keys()]).toEqual(["other"]);
});

test("a switched-off channel and a failed schedule are told, and the other reminders are still set", async () => {
  jest.spyOn(notifications, "channelImportance").mockResolvedValueOnce("none");
  await expect(synchronizePlanningReminders(daily(3))).rejects.toThrow("channel is disabled");
  // Only the first of two schedules is refused, so one reminder is set.
  jest.spyOn(notifications, "schedule").mockRejectedValueOnce(new Error("refused"));
  await expect(synchronizePlanningReminders(daily(3))).rejects.toThrow("refused");
  expect(times()).toHaveLength(1);
});

test("what is handed over during a synchronisation makes one more, with the last data", async () => {
  const scheduled = jest.spyOn(notifications, "scheduled");
  // The first call starts at once with six days; the other four overwrite each other while it
  // runs. The second pass uses `daily(2)`, which has one reminder left.
  await Promise.all([6, 5, 4, 3, 2].map((count) => synchronizePlanningReminders(daily(count))));
  expect([scheduled.mock.calls.length, times().length]).toEqual([2, 1]);
});

test("the system is asked only while it would ask", async () => {
  notifications.current = notifications.answer = REFUSED;
  expect(await requestPlanningReminderPermission()).toBe("denied");
  // The count stays at 1: this second request does not reach the system's question.
  notifications.current = { ...REFUSED, canAskAgain: false };
  expect([await requestPlanningReminderPermission(), notifications.timesAsked]).toEqual([
    "settings-required",
    1,
  ]);
});
