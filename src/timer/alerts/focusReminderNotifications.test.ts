/*
 * Checks that the weekly focus reminders are replaced as a whole, that a failure leaves none
 * behind, and how permission and channel state turn into an answer. The tests work on one shared
 * fake whose planned map shows what the device would hold, so it is reset before each test and
 * spies are restored after it.
 */
import { notifications } from "@/platform/notifications.fake";
import {
  cancelFocusReminderNotificationsAsync,
  getFocusReminderPermissionAsync,
  replaceFocusReminderNotificationsAsync,
  requestFocusReminderPermissionAsync,
} from "./focusReminderNotifications";

const EVENING = 18 * 60 + 30;

beforeEach(() => notifications.reset());
afterEach(() => jest.restoreAllMocks());

test("a new schedule replaces the old one whole", async () => {
  await replaceFocusReminderNotificationsAsync({ weekdays: [0, 6], timeMinutes: 600 });
  await replaceFocusReminderNotificationsAsync({ weekdays: [1], timeMinutes: EVENING });
  // Weekdays 0 and 6 of the first schedule are gone, and 1110 minutes have become 18:30.
  expect([...notifications.planned.values()].map(({ trigger }) => trigger)).toMatchObject([
    { kind: "weekly", weekday: 1, hour: 18, minute: 30 },
  ]);
  await expect(
    replaceFocusReminderNotificationsAsync({ weekdays: [], timeMinutes: EVENING }),
  ).rejects.toThrow("Invalid focus reminder schedule.");
  // The empty week was refused before anything was removed, so the earlier reminder still stands.
  expect(notifications.planned.size).toBe(1);
  // Deliberately not awaited: the cancel has to queue behind this replacement. Run side by side,
  // reminders could be planned after the removal and survive it.
  void replaceFocusReminderNotificationsAsync({ weekdays: [2, 3], timeMinutes: EVENING });
  await cancelFocusReminderNotificationsAsync();
  expect(notifications.planned.size).toBe(0);
});

test("a week that can't be scheduled in full is not scheduled at all", async () => {
  // Kept before the spy takes its place, so that the mock can still plan the reminders that
  // succeed.
  const schedule = notifications.schedule;
  jest.spyOn(notifications, "schedule").mockImplementation(async (id, content, trigger) => {
    if (id.endsWith("-1")) throw new Error("full");
    // The others may still be on their way when one has failed.
    await new Promise((resolve) => setTimeout(resolve, 5));
    return schedule(id, content, trigger);
  });
  const replaced = replaceFocusReminderNotificationsAsync({ weekdays: [1, 2, 3], timeMinutes: EVENING });
  await expect(replaced).rejects.toThrow("full");
  // Weekday 1 fails at once while 2 and 3 land 5 ms later. A clean-up that did not wait for them
  // would run too early and leave two reminders.
  expect(notifications.planned.size).toBe(0);
});

const refused = { granted: false, canAskAgain: true, status: "denied" } as const;

test.each([
  ["allowed at the question", refused, { ...refused, granted: true }, "granted"],
  ["refused once more", refused, refused, "denied"],
  ["refused for good", { ...refused, canAskAgain: false }, refused, "settings-required"],
])("permission %s", async (_case, current, answer, expected) => {
  Object.assign(notifications, { current, answer });
  expect(await requestFocusReminderPermissionAsync()).toBe(expected);
  // A refusal for good must lead to the settings without a question being put.
  expect(notifications.timesAsked).toBe(current.canAskAgain ? 1 : 0);
});

test("a channel that the user switched off needs the settings", async () => {
  jest.spyOn(notifications, "channelImportance").mockResolvedValue("none");
  expect(await requestFocusReminderPermissionAsync()).toBe("settings-required");
  expect(await getFocusReminderPermissionAsync()).toBe(false);
});
