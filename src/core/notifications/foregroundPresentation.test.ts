/*
 * Sends sample notifications through handleNotification and compares banner, list and sound with
 * what the scope, the kind and the two suppression switches call for. Both switches are module
 * state that outlives a test, so the end turns them off again.
 */
import type { ShownNotification } from "@/platform/notifications";
import {
  handleNotification,
  onReminderHeldBack,
  setFocusReminderPresentationSuppressed,
  setPrayerReminderPresentationSuppressed,
} from "./foregroundPresentation";

test("in front the timer stays silent, and what is suppressed does not show", async () => {
  const show = async (scope: string, kind = "") => {
    const notification: ShownNotification = { id: "1", at: 0, content: { title: "", data: { scope, kind } } };
    const { banner, list, sound } = await handleNotification(notification);
    return [banner, list, sound];
  };
  const all = [true, true, true];
  const none = [false, false, false];
  expect(await show("vererazu-timer", "timer-complete")).toEqual(none);
  // A status notice still goes to the list, without banner or sound; "timer-complete" stays out of
  // the list too.
  expect(await show("vererazu-timer", "timer-status")).toEqual([false, true, false]);
  expect(await show("prayer-reminder-v1")).toEqual(all);
  expect(await show("habit-review-v1")).toEqual(all);
  setPrayerReminderPresentationSuppressed(true);
  expect(await show("prayer-reminder-v1")).toEqual(none);
  expect(await show("habit-review-v1")).toEqual(all);
  const heldBack: unknown[] = [];
  const stop = onReminderHeldBack(({ content }) => heldBack.push(content.data.scope));
  setFocusReminderPresentationSuppressed(true);
  expect(await show("habit-review-v1")).toEqual(none);
  // Planning is not quiet in focus, so it shows in full and never reaches the listener: one entry
  // is held back, not two.
  expect(await show("planning-intention-reminder")).toEqual(all);
  expect(heldBack).toEqual(["habit-review-v1"]);
  stop();
  setPrayerReminderPresentationSuppressed(false);
  setFocusReminderPresentationSuppressed(false);
});
