/*
 * Converts between minutes of the local day, clock texts and instants, and finds which schedules
 * run at a given time. Everything rests on one function that gives the end of the running interval
 * or null. Whether a schedule is active, and the list of running ones, are both read from its
 * answer.
 */
import { clamp } from "@/core/clamp";
import { LAST_MINUTE, type ProtectionSchedule } from "./protectionSchedule";
import { type FocusProtectionConfiguration, hasApps } from "./protectionSettings";

/**
 * Rounds down and keeps within the day: 425 gives 07:05, and 1440 gives 23:59.
 */
export function formatProtectionTime(minute: number): string {
  const whole = clamp(Math.floor(minute), 0, LAST_MINUTE);
  return [Math.floor(whole / 60), whole % 60].map((part) => String(part).padStart(2, "0")).join(":");
}

export function formatProtectionInstant(time: number): string {
  return formatProtectionTime(minuteOfDay(new Date(time)));
}

/**
 * The hour may have one digit, the minute needs two. "7:05" gives 425, while "7:5" and "24:00"
 * give null.
 */
export function parseProtectionTime(text: string): number | null {
  const match = /^(\d{1,2}):([0-5]\d)$/.exec(text.trim());
  return match && Number(match[1]) < 24 ? Number(match[1]) * 60 + Number(match[2]) : null;
}

export function isProtectionScheduleActive(schedule: ProtectionSchedule, date: Date): boolean {
  return getActiveProtectionScheduleEndAt(schedule, date) !== null;
}

/** The end of the interval that runs at that date; null when none does. */
export function getActiveProtectionScheduleEndAt(schedule: ProtectionSchedule, date: Date): number | null {
  const { enabled, startMinute, endMinute, weekdays } = schedule;
  if (!enabled) return null;
  const minute = minuteOfDay(date);
  // The Date constructor carries over days past the end of a month and reads the minutes as local
  // clock time, so no fixed 24 hours are added.
  const endAfter = (days: number) =>
    new Date(date.getFullYear(), date.getMonth(), date.getDate() + days, 0, endMinute).getTime();
  const hasBegunToday = weekdays.includes(date.getDay()) && minute >= startMinute;
  // Within one day the start belongs to the interval and the end does not: at endMinute itself
  // nothing runs any more.
  if (startMinute < endMinute) return hasBegunToday && minute < endMinute ? endAfter(0) : null;
  // Past midnight there are two cases. At 23:30 a night from 23:00 to 00:10 began today and ends
  // tomorrow; at 00:05 it began yesterday and ends today.
  if (hasBegunToday) return endAfter(1);
  // Adding 6 modulo 7 gives the day before, also for Sunday: 0 becomes 6.
  return weekdays.includes((date.getDay() + 6) % 7) && minute < endMinute ? endAfter(0) : null;
}

export interface RunningSchedule {
  listId: string;
  endsAt: number;
}

/** The schedules that block something at that time, in their stored order. */
export function getRunningSchedules(
  configuration: FocusProtectionConfiguration,
  now: number,
): RunningSchedule[] {
  return configuration.schedules.flatMap((schedule) => {
    const { listId } = schedule;
    const endsAt = getActiveProtectionScheduleEndAt(schedule, new Date(now));
    // A schedule whose list has no apps is left out, even while its time runs.
    return endsAt !== null && hasApps(configuration, listId) ? { listId, endsAt } : [];
  });
}

function minuteOfDay(date: Date): number {
  return date.getHours() * 60 + date.getMinutes();
}
