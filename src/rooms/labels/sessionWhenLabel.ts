/*
 * Words a moment by the device's own clock and calendar, either as a bare time or with the day as
 * seen from now.
 */
import { gregorianMonths } from "@/core/texts/calendar";
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { DAY_MS } from "@/core/time/days";

export function clockLabel(at: number): string {
  const date = new Date(at);
  return texts.time(date.getHours(), date.getMinutes());
}

export function sessionWhenLabel(at: number, now: number): string {
  const date = new Date(at);
  const midnight = (time: number) => new Date(time).setHours(0, 0, 0, 0);
  // Rounded: a day on which the clock changes has 23 or 25 hours.
  const daysAhead = Math.round((midnight(at) - midnight(now)) / DAY_MS);
  // Indexed by daysAhead: 0 and 1 find a word, while -1 or 2 find none and fall back to the
  // weekday, which gains its date from seven days on.
  const near = [date.getHours() >= 18 ? texts.tonight : texts.today, texts.tomorrow];
  const weekDay = texts.days[date.getDay()]!;
  const day =
    Math.abs(daysAhead) < 7
      ? weekDay
      : texts.dateOf(weekDay, date.getDate(), gregorianMonths[date.getMonth()]!);
  return texts.dayAndTime(near[daysAhead] ?? day, clockLabel(at));
}
