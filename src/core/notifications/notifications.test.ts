/*
 * Covers two steps of a notification's way to the user: what the device's permission allows, and
 * how one shows that arrives while the app is in front. The permission helpers are mostly pure,
 * while the presentation rests on two module-wide switches that the last test has to put back.
 */
import type { ShownNotification } from "@/platform/notifications";
import { notifications } from "@/platform/notifications.fake";
import {
  handleNotification,
  setFocusReminderPresentationSuppressed,
  setPrayerReminderPresentationSuppressed,
} from "./foregroundPresentation";
import {
  canAskForNotifications,
  notificationAskState,
  notificationsDeliver,
  readNotificationAskState,
} from "./notificationPermission";

// Each row holds the permission, its state, whether to ask and whether notifications arrive.
// "ephemeral" counts as granted though `granted` is false, so there is nothing left to ask.
test.each([
  [{ granted: false, canAskAgain: true }, "askable", true, false],
  [{ granted: false, canAskAgain: false }, "blocked", false, false],
  [{ granted: false, canAskAgain: true, partial: "provisional" }, "quiet", true, true],
  [{ granted: false, canAskAgain: false, partial: "provisional" }, "blocked", false, true],
  [{ granted: false, canAskAgain: true, partial: "ephemeral" }, "granted", false, true],
] as const)("%j", (fields, state, canAsk, delivers) => {
  const permission = { status: "undetermined", ...fields } as const;
  expect(notificationAskState(permission)).toBe(state);
  expect(canAskForNotifications(permission)).toBe(canAsk);
  expect(notificationsDeliver(permission)).toBe(delivers);
});

test("a device that does not answer counts as one without notifications", async () => {
  jest.useFakeTimers();
  jest.spyOn(notifications, "permission").mockReturnValue(new Promise(() => {}));
  // The read has to start before the clock moves, or its time limit would not be set yet when the
  // 5000 ms pass.
  const state = readNotificationAskState();
  await jest.advanceTimersByTimeAsync(5000);
  expect(await state).toBe("unsupported");
  jest.restoreAllMocks();
});

test("in front the timer stays silent, and what is suppressed does not show", async () => {
  const show = async (scope: string, kind = "") => {
    const notification: ShownNotification = { id: "1", at: 0, content: { title: "", data: { scope, kind } } };
    const { banner, list, sound } = await handleNotification(notification);
    return [banner, list, sound];
  };
  const all = [true, true, true];
  const none = [false, false, false];
  expect(await show("vererazu-timer", "timer-complete")).toEqual(none);
  expect(await show("vererazu-timer", "timer-status")).toEqual([false, true, false]);
  expect(await show("prayer-reminder-v1")).toEqual(all);
  expect(await show("habit-review-v1")).toEqual(all);
  setPrayerReminderPresentationSuppressed(true);
  expect(await show("prayer-reminder-v1")).toEqual(none);
  // The prayer switch touches prayers alone; habit reminders wait for the focus switch below.
  expect(await show("habit-review-v1")).toEqual(all);
  setFocusReminderPresentationSuppressed(true);
  expect(await show("habit-review-v1")).toEqual(none);
  // Left on, the switches would hide reminders from any test added after this one.
  setPrayerReminderPresentationSuppressed(false);
  setFocusReminderPresentationSuppressed(false);
});
