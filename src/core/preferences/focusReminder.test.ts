/*
 * Feeds the reminder rules plain values and fixed local dates, so no storage or clock is involved.
 * The cases cover repairing a stored record, moving from counting rounds to the user's decision,
 * and finding the next due moment.
 */
import {
  DEFAULT_FOCUS_REMINDER_PREFERENCES as defaults,
  enableFocusReminder,
  getNextFocusReminderOccurrence,
  parseStoredFocusReminderPreferences,
  recordFocusReminderCompletion,
  shouldOfferFocusReminder,
} from "./focusReminder";

// Repair works member by member: 1082 is no multiple of 15, so the time falls back to 1080, while
// the usable weekdays 1 and 3 survive. With only weekday 9 no day remains, which also turns the
// reminder off.
test.each([
  ["null", defaults],
  ["[]", defaults],
  ["abc", defaults],
  [
    '{"weekdays":[3,1,3,7,2.5,"1"],"enabled":true,"timeMinutes":1082}',
    { ...defaults, weekdays: [1, 3], enabled: true, timeMinutes: 1080 },
  ],
  ['{"weekdays":[9],"enabled":true,"timeMinutes":1425}', { ...defaults, timeMinutes: 1425 }],
  ['{"completedFocusSessions":5.7}', { ...defaults, completedFocusSessions: 2 }],
  ['{"completedFocusSessions":-3}', defaults],
])("reads %s", (text, record) => expect(parseStoredFocusReminderPreferences(text)).toEqual(record));

test("is offered after two rounds until the user decides", () => {
  const one = recordFocusReminderCompletion(defaults);
  const two = recordFocusReminderCompletion(one);
  expect([one, two].map(shouldOfferFocusReminder)).toEqual([false, true]);
  // Identity matters here, since callers compare references to see whether there is anything to
  // store.
  expect(recordFocusReminderCompletion(two)).toBe(two);
  const enabled = enableFocusReminder(two, { weekdays: [6, 6, 0], timeMinutes: 495 })!;
  expect(enabled).toMatchObject({ weekdays: [0, 6], timeMinutes: 495, enabled: true });
  expect(shouldOfferFocusReminder(enabled)).toBe(false);
  // 500 leaves a remainder of 5 when divided by 15.
  expect(enableFocusReminder(two, { weekdays: [1], timeMinutes: 500 })).toBeNull();
});

// 7 January 2026 is a Wednesday, weekday 3.
test.each([
  ["later today", [3], new Date(2026, 0, 7, 17, 59), new Date(2026, 0, 7, 18)],
  ["this very moment", [3], new Date(2026, 0, 7, 18), new Date(2026, 0, 14, 18)],
  ["the nearest of several days", [2, 5], new Date(2026, 0, 7, 18), new Date(2026, 0, 9, 18)],
  // The clock goes forward on 24 April 2026.
  ["after a change of the clock", [5], new Date(2026, 3, 23, 20), new Date(2026, 3, 24, 18)],
])("comes next when due %s", (_case, weekdays, now, next) => {
  expect(getNextFocusReminderOccurrence({ weekdays, timeMinutes: 1080 }, now)).toEqual(next);
});
