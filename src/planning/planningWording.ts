/*
 * Puts a day key into the words shown for it. `namePlanningDay` tries the words for the nearest
 * days and falls back on the full date, which itself builds on the short one.
 */
import { appStrings } from "@/core/texts/appStrings";
import { addDays, type LocalDayKey } from "@/core/time/days";
import { fromPlanningDayKey } from "./model/planningDays";

const texts = appStrings.planning;

/** "5 مارس". */
export function formatShortPlanningDate(day: LocalDayKey): string {
  const date = fromPlanningDayKey(day);
  // `getMonth` counts from 0, so `texts.months` has to begin with January; likewise `weekDaysLong`
  // with Sunday.
  return `${date.getDate()} ${texts.months[date.getMonth()]}`;
}

/** The days round today go by their words. */
export function namePlanningDay(day: LocalDayKey, today: LocalDayKey): string {
  if (day === today) return texts.today;
  if (day === addDays(today, 1)) return texts.tomorrow;
  if (day === addDays(today, -1)) return texts.yesterday;
  return formatPlanningDate(day, today);
}

/** "الخميس 5 مارس", with the year when it is another. */
export function formatPlanningDate(day: LocalDayKey, today: LocalDayKey): string {
  const date = fromPlanningDayKey(day);
  const name = `${texts.weekDaysLong[date.getDay()]} ${formatShortPlanningDate(day)}`;
  // The first four characters of a key are its year.
  return day.slice(0, 4) === today.slice(0, 4) ? name : `${name} ${date.getFullYear()}`;
}
