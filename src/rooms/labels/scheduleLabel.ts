import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { sessionDurationMs } from "@/rooms/client/roomClock";
import type { RoomPlan, RoomSchedule } from "@/rooms/contract/schedule";
import { clockLabel, sessionWhenLabel } from "./sessionWhenLabel";

type WeeklySchedule = Extract<RoomSchedule, { kind: "weekly" }>;

const WEEKDAYS = ["Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"];

/** The schedule, as long as anything is to come of it: the day of a session that is over would read like a coming one. */
export function standingSchedule(
  { schedule, plan }: { schedule: RoomSchedule | null; plan: RoomPlan },
  now: number,
): RoomSchedule | null {
  const isOver = schedule?.kind === "once" && schedule.startsAt + sessionDurationMs(plan) <= now;
  return isOver ? null : schedule;
}

export function scheduleLabel(schedule: RoomSchedule, nextAt: number | null, now: number): string {
  if (schedule.kind === "once") return texts.scheduleOnce(sessionWhenLabel(schedule.startsAt, now));
  if (schedule.kind === "interval") return repeatingLabel(schedule.everyMinutes, nextAt);
  const { days, minutes } = weeklyHere(schedule, nextAt);
  return texts.scheduleWeekly(daysLabel(days), texts.time(Math.floor(minutes / 60), minutes % 60));
}

/** A weekly hour by the device's own clock, as far as the next start tells it. */
export function weeklyHere(
  { days, minutes, timeZone }: Pick<WeeklySchedule, "days" | "minutes" | "timeZone">,
  nextAt: number | null,
) {
  const shift = nextAt === null ? null : daysAheadOf(timeZone, nextAt);
  if (nextAt === null || shift === null) return { days, minutes };
  return { days: days.map((day) => (day + shift) % 7), minutes: minutesOfDay(nextAt) };
}

export function minutesOfDay(at: number): number {
  const date = new Date(at);
  return date.getHours() * 60 + date.getMinutes();
}

function daysLabel(days: readonly number[]): string {
  const distinct = [...new Set(days)].sort((a, b) => a - b);
  if (distinct.length === 7) return texts.everyDay;
  if (distinct.join("") === "01234") return texts.studyWeek;
  return distinct.map((day) => texts.daysShort[day]).join(texts.listSeparator);
}

function repeatingLabel(everyMinutes: number, nextAt: number | null): string {
  const base = texts.repeating.every(everyMinutes);
  if (nextAt === null) return base;
  if (everyMinutes > 60) return texts.scheduleRepeating(base, texts.repeating.from(clockLabel(nextAt)));
  const offset = new Date(nextAt).getMinutes() % everyMinutes;
  return offset === 0 ? base : texts.scheduleRepeating(base, texts.repeating.atMinute(offset));
}

/** By how many weekdays the device is ahead of another zone; null for its own zone and an unknown one. */
function daysAheadOf(timeZone: string, at: number): number | null {
  try {
    if (Intl.DateTimeFormat().resolvedOptions().timeZone === timeZone) return null;
    const there = WEEKDAYS.indexOf(
      new Intl.DateTimeFormat("en-US", { weekday: "short", timeZone }).format(at),
    );
    return there < 0 ? null : (new Date(at).getDay() - there + 7) % 7;
  } catch {
    return null;
  }
}
