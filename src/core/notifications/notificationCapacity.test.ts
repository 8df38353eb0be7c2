/*
 * Checks how prayer reminders count against the shared pool, and in which order planning's
 * reconciler and the queued jobs run. The reconciler is module state: the second test needs none
 * registered, and the third removes its own again.
 */
import {
  countPooledLocalNotifications,
  PRAYER_NOTIFICATION_SCOPE,
  registerPlanningNotificationCapacityReconciler,
  withLocalNotificationCapacity,
  withPrayerNotificationReservation,
} from "./notificationCapacity";

// Prayers count up to their share of 10: 12 beside 50 make 50 + 10 = 60, while 3 make 53.
test.each([
  [12, 60],
  [3, 53],
])("%i prayer reminders beside 50 others count as %i", (prayers, count) => {
  const pending = [
    ...Array.from({ length: prayers }, () => ({ content: { data: { scope: PRAYER_NOTIFICATION_SCOPE } } })),
    ...Array.from({ length: 50 }, () => ({ content: {} })),
  ];
  expect(countPooledLocalNotifications(pending)).toBe(count);
});

test("without planning, prayer reminders can be removed but not added", async () => {
  const job = jest.fn(async () => "done");
  await expect(withPrayerNotificationReservation(true, job)).rejects.toThrow("unavailable");
  expect(job).not.toHaveBeenCalled();
  expect(await withPrayerNotificationReservation(false, job)).toBe("done");
});

test("planning is fitted before prayers are added and after they are removed, with nothing in between", async () => {
  const order: string[] = [];
  const step = (name: string) => async () => void order.push(name);
  const unregisterEarlier = registerPlanningNotificationCapacityReconciler(step("earlier"));
  const unregister = registerPlanningNotificationCapacityReconciler(step("fit"));
  // The earlier one has already been replaced, so its late removal must leave "fit" registered.
  unregisterEarlier();
  await Promise.all([
    withPrayerNotificationReservation(true, step("add")),
    withLocalNotificationCapacity(step("plan")),
    withPrayerNotificationReservation(false, step("remove")),
  ]);
  unregister();
  // The jobs run whole and in call order: "fit" comes before "add" in the first, and after
  // "remove" in the last.
  expect(order).toEqual(["fit", "add", "plan", "remove", "fit"]);
});
