/*
 * Turns a local day key into an Arabic month title or long date, with names and word order taken
 * from planning; a key without a date gives the empty text.
 */
import { dayAtNoon, type LocalDayKey } from "@/core/time/days";
import { planning } from "./app/planning";

/** "مارس 2026". */
export function formatMonthTitle(day: LocalDayKey): string {
  const date = dayAtNoon(day);
  return date ? planning.monthTitle(planning.months[date.getMonth()]!, date.getFullYear()) : "";
}

/** "الخميس 5 مارس 2026". */
export function formatLongDay(day: LocalDayKey): string {
  const date = dayAtNoon(day);
  if (!date) return "";
  // getDay is 0 for Sunday, so weekDaysLong has to start there.
  return planning.selectedDate(planning.weekDaysLong[date.getDay()]!, date.getDate(), formatMonthTitle(day));
}
