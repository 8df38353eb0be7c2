/*
 * Checks the reading of a backup's preferences from one valid part, which each case changes in a
 * single place or two. Accepted data must come back normalised; refused data must give null and
 * exactly one named issue.
 */
import { DEFAULT_FOCUS_REMINDER_PREFERENCES } from "./focusReminder";
import { parsePreferencesBackupData } from "./preferencesBackup";
import { createVererazuSettings } from "./timerSettings";

const switches = { gentleBreakReminderEnabled: true, keepScreenAwake: false, simplifyFocusScreen: true };
/**
 * Deliberately not in final form: 200 minutes is beyond the limit, the weekdays are unsorted, and
 * the notification switch belongs to the device.
 */
const valid = {
  customVererazuSettings: createVererazuSettings("flow"),
  vererazuSettings: { ...createVererazuSettings("flow"), focusMinutes: 200 },
  experiencePreferences: { ...switches, notificationsEnabled: true },
  focusReminderPreferences: {
    ...DEFAULT_FOCUS_REMINDER_PREFERENCES,
    enabled: true,
    weekdays: [5, 0, 3],
  },
  themeMode: "dark",
};
/**
 * Overrides single members and leaves the rest of the reminder valid, so a refusal can come only
 * from the change.
 */
const reminder = (change: object) => ({
  focusReminderPreferences: { ...valid.focusReminderPreferences, ...change },
});

test("a valid part comes back normalised, without what belongs to the device", () => {
  expect(parsePreferencesBackupData(valid)).toMatchObject({
    customVererazuSettings: { modeId: "custom", focusMinutes: 50 },
    vererazuSettings: { modeId: "flow", focusMinutes: 120 },
    experiencePreferences: switches,
    focusReminderPreferences: { enabled: true, weekdays: [0, 3, 5] },
  });
  expect(parsePreferencesBackupData(valid)?.experiencePreferences).not.toHaveProperty("notificationsEnabled");
  // An empty list of weekdays is no fault, but it can't stay enabled.
  const empty = parsePreferencesBackupData({ ...valid, ...reminder({ weekdays: [] }) });
  expect(empty?.focusReminderPreferences.enabled).toBe(false);
});

// The first case has two faults, the settings and the theme; only the one checked first is named.
// The weekdays [1, 1, 3] are refused for the duplicate, unlike in the device's own storage, where
// they would be repaired.
test.each([
  [{ customVererazuSettings: createVererazuSettings("calm"), themeMode: "blue" }, "customVererazuSettings"],
  [{ vererazuSettings: null }, "vererazuSettings"],
  [{ experiencePreferences: { ...switches, weekStartDay: 4 } }, "experiencePreferences"],
  [reminder({ weekdays: [1, 1, 3] }), "focusReminderPreferences"],
  [reminder({ weekdays: [7] }), "focusReminderPreferences"],
  [reminder({ completedFocusSessions: 3 }), "focusReminderPreferences"],
  [{ themeMode: "blue" }, "themeMode"],
])("refuses %j", (change, issue) => {
  const onIssue = jest.fn();
  expect(parsePreferencesBackupData({ ...valid, ...change }, onIssue)).toBeNull();
  // Compares the full list of calls, so a second report would fail the test as well.
  expect(onIssue.mock.calls).toEqual([[issue]]);
});
