/*
 * Checks the way from a stored schedule to a draft and back, and the faults that prevent saving.
 * The times are fixed, and the zone is taken from the device, so the results hold wherever the
 * tests run.
 */
import type { RoomSchedule } from "@/rooms/contract/schedule";
import { draftSchedule, scheduleFault, toSchedule } from "./scheduleDraft";

/**
 * Without a zone in the text, Date reads it as local time.
 */
const at = (time: string) => new Date(`2026-03-${time}`).getTime();
const now = at("02T21:00");
const here = Intl.DateTimeFormat().resolvedOptions().timeZone;

test.each<[string, RoomSchedule, number | null]>([
  ["weekly", { kind: "weekly", days: [1, 4], minutes: 1205, timeZone: here }, at("05T20:05")],
  [
    "every 90 minutes",
    { kind: "interval", everyMinutes: 90, offsetMinutes: 15, timeZone: here },
    at("03T01:45"),
  ],
  ["once", { kind: "once", startsAt: at("09T07:10") }, at("09T07:10")],
])("a schedule that is opened and saved stays as it is: %s", (_, schedule, nextAt) => {
  // In the interval case the draft shows 1:45, minute 105, and 105 % 90 gives back the offset of
  // 15.
  const draft = draftSchedule(schedule, nextAt, now);
  expect([toSchedule(draft, here), scheduleFault(draft, now)]).toEqual([schedule, null]);
});

test("a host abroad sees and saves a weekly hour by their own clock", () => {
  const schedule: RoomSchedule = { kind: "weekly", days: [1], minutes: 60, timeZone: "Asia/Karachi" };
  // The next start is Sunday at 22:00 here, so day 1 becomes 0 and minute 60 becomes 22 × 60 =
  // 1320.
  expect(draftSchedule(schedule, at("01T22:00"), now)).toMatchObject({ days: [0], minutes: 1320 });
});

test("no weekday and a time that has passed are refused, also a minute after the form was opened", () => {
  const fresh = draftSchedule(null, null, now);
  expect(toSchedule(fresh, here)).toBeNull();
  expect(scheduleFault({ ...fresh, kind: "weekly", days: [] }, now)).not.toBeNull();
  const once = { ...fresh, kind: "once" } as const;
  // At 21:00 the evening hour has passed, so the fresh draft means 20:00 on the next day; at
  // exactly that moment it is refused.
  expect([scheduleFault(once, now), scheduleFault(once, at("03T20:00"))]).toEqual([null, expect.any(String)]);
});
