/*
 * Checks what the app makes of a device's notification permission: the state it is given, whether
 * asking makes sense and whether anything arrives.
 */
import { notifications } from "@/platform/notifications.fake";
import {
  canAskForNotifications,
  notificationAskState,
  notificationsDeliver,
  readNotificationAskState,
} from "./notificationPermission";

// Blocked doesn't mean silent: in the fourth row the system can't ask again, yet provisional
// notifications still arrive.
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
  // This promise never settles, so only the time limit of 5000 ms can end the read; the fake clock
  // reaches it without waiting.
  jest.spyOn(notifications, "permission").mockReturnValue(new Promise(() => {}));
  const state = readNotificationAskState();
  await jest.advanceTimersByTimeAsync(5000);
  expect(await state).toBe("unsupported");
  jest.restoreAllMocks();
});
