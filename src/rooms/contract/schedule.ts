/*
 * Reads a room's plan and its schedule, which comes in three kinds with different fields.
 */
import { fail, fieldsOf, integer, list, record, rooted, text, time } from "./readers";

export type RoomPlan = ReturnType<typeof parsePlan>;
export const parsePlan = rooted(
  "plan",
  record({ breakMinutes: integer(1, 60), focusMinutes: integer(1, 180), rounds: integer(1, 12) }),
);

export const timeZone = text(64);
/** 0 is Sunday. */
export const weekdays = list(7, integer(0, 6));
/**
 * The last minute of a day is 23 * 60 + 59 = 1439.
 */
export const minuteOfDay = integer(0, 1439);

export type RoomSchedule =
  | { kind: "once"; startsAt: number }
  | { kind: "interval"; everyMinutes: number; offsetMinutes: number; timeZone: string }
  | { kind: "weekly"; days: number[]; minutes: number; timeZone: string };

export function parseSchedule(value: unknown, path = "schedule"): RoomSchedule {
  const fields = fieldsOf(value, path);
  const { kind } = fields;
  if (kind === "once") return { kind, ...record({ startsAt: time })(fields, path) };
  if (kind === "weekly") {
    return { kind, ...record({ days: weekdays, minutes: minuteOfDay, timeZone })(fields, path) };
  }
  // This is a plain failure and not an unknown word, so no repairing reader round the schedule can
  // mend it.
  if (kind !== "interval") fail(`${path}.kind`);
  const everyMinutes = integer(1, 1440)(fields.everyMinutes, `${path}.everyMinutes`);
  // The offset must be less than the interval: with 60 minutes it goes from 0 to 59. That is why
  // this reader is built only once the interval is known.
  const readRest = record({ offsetMinutes: integer(0, everyMinutes - 1), timeZone });
  return { kind, everyMinutes, ...readRest(fields, path) };
}
