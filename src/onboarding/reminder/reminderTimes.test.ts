/*
 * Checks which reminder time is suggested at a given hour, and which three are offered with it in
 * rising order.
 */
import { reminderTimeChoices, suggestedReminderTime } from "./reminderTimes";

/**
 * Minutes since midnight as a clock time, the hour without a leading zero: 870 gives "14:30".
 */
const clock = (minutes: number) => `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, "0")}`;

test.each([
  ["07:44", "20:00", "8:00 16:00 20:00"],
  ["07:45", "8:00", "8:00 16:00 20:00"],
  ["14:00", "14:00", "8:00 14:00 16:00"],
  ["14:15", "14:30", "14:30 16:00 20:00"],
  ["15:00", "15:00", "8:00 15:00 20:00"],
  ["22:14", "22:00", "16:00 20:00 22:00"],
  ["22:15", "20:00", "8:00 16:00 20:00"],
])("at %s it suggests %s among %s", (now, suggestion, choices) => {
  // Without an offset the string is read as local time, so the result does not hang on the
  // machine's time zone.
  const suggested = suggestedReminderTime(new Date(`2026-03-02T${now}`));
  expect([clock(suggested), reminderTimeChoices(suggested).map(clock).join(" ")]).toEqual([
    suggestion,
    choices,
  ]);
});
