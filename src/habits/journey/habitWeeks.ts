import { clamp } from "@/core/clamp";
import type { LocalDayKey } from "@/core/time/days";
import {
  DEFAULT_WEEK_START_DAY,
  orderedWeekdays,
  type WeekStartDay,
  weekStartDayKey,
} from "@/core/time/weeks";
import type { HabitJourney } from "@/habits/records/habit";
import { dayNumber, dayOfMonth, dayOfNumber } from "@/habits/records/habitDays";
import { type HabitDayCell, habitDayJourney } from "@/habits/rules/habitJourneyDays";

/** A journey as columns of weeks; week 0 holds its first day. */
export interface HabitWeekGridModel {
  count: number;
  /** The weekday of each row. */
  rows: number[];
  /** The week that holds today, or the nearest one. */
  current: number;
  day(week: number, row: number): LocalDayKey;
  /** None outside the journey. */
  cell(day: LocalDayKey): HabitDayCell | undefined;
}

/** Both included. */
export interface WeekWindow {
  first: number;
  last: number;
}

/** A month's name needs this many columns. */
const LABEL_COLUMNS = 3;

export function habitWeekGrid(
  habit: HabitJourney,
  today: LocalDayKey,
  journey = habitDayJourney(habit, today),
  weekStartDay: WeekStartDay = DEFAULT_WEEK_START_DAY,
): HabitWeekGridModel {
  const first = habit.createdDay;
  const last = journey.dayAt(journey.count - 1);
  const origin = dayNumber(weekStartDayKey(first, weekStartDay));
  const weekOf = (day: LocalDayKey) => Math.floor((dayNumber(day) - origin) / 7);
  const day = (week: number, row: number) => dayOfNumber(origin + 7 * week + row);
  return {
    count: weekOf(last) + 1,
    rows: orderedWeekdays(weekStartDay),
    current: clamp(weekOf(today), 0, weekOf(last)),
    day,
    cell: (key) => (key < first || key > last ? undefined : journey.cell(key)),
  };
}

/** As many weeks as fit, ending with the current one, or two later where there is room. */
export function habitWeekWindow(count: number, current: number, fit: number): WeekWindow {
  const shown = clamp(Math.floor(fit), 1, count);
  const last = clamp(current + (shown >= 6 ? 2 : 0), shown - 1, count - 1);
  return { first: last - shown + 1, last };
}

export function isEditableDay(cell: HabitDayCell | undefined): cell is HabitDayCell {
  return cell !== undefined && cell.state !== "rest" && cell.state !== "upcoming";
}

/** For each week that bears a month's name, a day of that month. */
export function habitMonthLabels(grid: HabitWeekGridModel, window: WeekWindow): Map<number, LocalDayKey> {
  const monthStartIn = (week: number) =>
    grid.rows.map((_, row) => grid.day(week, row)).find((day) => dayOfMonth(day) === 1);
  const labels = new Map([[window.first, grid.day(window.first, 6)]]);
  let kept = window.first;
  for (let week = window.first + 1; week <= window.last; week += 1) {
    const start = monthStartIn(week);
    if (!start || !grid.cell(start)) continue;
    if (week - kept < LABEL_COLUMNS) {
      // The first column's name gives way, unless its month really begins there.
      if (kept !== window.first || monthStartIn(kept)) continue;
      labels.delete(kept);
    }
    labels.set(week, start);
    kept = week;
  }
  return labels;
}
