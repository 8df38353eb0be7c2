/*
 * Checks `nextDelivery` for daily and weekly triggers against a fixed `now`, with times ahead,
 * just reached and past.
 */
import { nextDelivery } from "./notificationTimes";

/**
 * Without a zone the text is read as local time, the same clock by which `nextDelivery` builds its
 * days.
 */
const at = (text: string) => new Date(text).getTime();

// In Cairo the clock goes forward in the night to Friday, 25 April 2025.
test.each([
  ["later today", "2025-04-24T08:00", { kind: "daily", hour: 9, minute: 30 }, "2025-04-24T09:30"],
  [
    "this very minute counts as past",
    "2025-04-24T09:30",
    { kind: "daily", hour: 9, minute: 30 },
    "2025-04-25T09:30",
  ],
  [
    "same weekday, hour past",
    "2025-04-24T10:00",
    { kind: "weekly", weekday: 4, hour: 9, minute: 0 },
    "2025-05-01T09:00",
  ],
  ["Sunday is 0", "2025-04-24T10:00", { kind: "weekly", weekday: 0, hour: 9, minute: 0 }, "2025-04-27T09:00"],
] as const)("%s", (_name, now, trigger, expected) => {
  expect(nextDelivery(trigger, at(now))).toBe(at(expected));
});
