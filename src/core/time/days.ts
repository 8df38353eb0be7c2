/** A day of the device's calendar, "YYYY-MM-DD". */
export type LocalDayKey = string;

/** A day of 24 hours, for spans of time; a day of the calendar may be shorter or longer. */
export const DAY_MS = 86_400_000;

const DAY_KEY = /^(\d{4})-(\d{2})-(\d{2})$/;

export function toLocalDayKey(date: Date | number): LocalDayKey {
  const day = typeof date === "number" ? new Date(date) : date;
  const year = String(day.getFullYear()).padStart(4, "0");
  return `${year}-${pad(day.getMonth() + 1)}-${pad(day.getDate())}`;
}

/** The day at 12:00, so that adding days never crosses a clock change; null for no real day. */
export function dayAtNoon(key: LocalDayKey): Date | null {
  const match = DAY_KEY.exec(key);
  if (!match) return null;
  const date = new Date(2000, 0, 1, 12);
  date.setFullYear(Number(match[1]), Number(match[2]) - 1, Number(match[3]));
  return toLocalDayKey(date) === key ? date : null;
}

export function isLocalDayKey(value: unknown): value is LocalDayKey {
  return typeof value === "string" && dayAtNoon(value) !== null;
}

export function addDays(key: LocalDayKey, days: number): LocalDayKey {
  const date = requireDay(key);
  date.setDate(date.getDate() + days);
  return toLocalDayKey(date);
}

/** Whole days from one to the other; negative when `to` lies before `from`. */
export function daysBetween(from: LocalDayKey, to: LocalDayKey): number {
  const days = Math.round((requireDay(to).getTime() - requireDay(from).getTime()) / DAY_MS);
  return days === 0 ? 0 : days;
}

/** Sunday is 0. */
function weekdayOf(key: LocalDayKey): number {
  return requireDay(key).getDay();
}

export function startOfWeek(key: LocalDayKey, firstWeekday: number): LocalDayKey {
  return addDays(key, -((weekdayOf(key) - firstWeekday + 7) % 7));
}

/** The first moment of the day; 01:00 where the clock goes forward at midnight. */
export function startOfDay(key: LocalDayKey): number {
  const date = requireDay(key);
  date.setHours(0, 0, 0, 0);
  return date.getTime();
}

function requireDay(key: LocalDayKey): Date {
  const date = dayAtNoon(key);
  if (!date) throw new RangeError("invalid_day");
  return date;
}

function pad(value: number): string {
  return String(value).padStart(2, "0");
}
