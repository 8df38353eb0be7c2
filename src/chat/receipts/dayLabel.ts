import { appStrings } from "@/core/texts/appStrings";

const DAY_MS = 86_400_000;
const texts = appStrings.smartWyla.control;

/** What `dayLabel` may have answered. */
const SAID_DAY = new RegExp(
  `^(?:${[texts.today, texts.tomorrow, ...texts.weekdays].join("|")}|\\d+/\\d+(?:/\\d+)?)(?![^\\s،])`,
);

/** As one would say it: today, tomorrow, a weekday within the week, else the date. */
export function dayLabel(day: string, now = Date.now()): string {
  const [year, month, date] = day.split("-").map(Number);
  if (!year || !month || !date) return day;
  const today = new Date(now);
  const named = new Date(year, month - 1, date);
  const ahead = Math.round((named.getTime() - new Date(now).setHours(0, 0, 0, 0)) / DAY_MS);
  if (ahead === 0) return texts.today;
  if (ahead === 1) return texts.tomorrow;
  if (ahead >= 2 && ahead <= 6) return texts.weekdays[named.getDay()]!;
  return year === today.getFullYear() ? `${date}/${month}` : `${date}/${month}/${year}`;
}

/** What was said earlier, "غدًا 9:00", as one would say it now. Without its day it stays as it was. */
export function saidNow<Said extends { when: string; date?: string }>(said: Said, now: number): Said {
  const { when, date } = said;
  return date ? { ...said, when: when.replace(SAID_DAY, dayLabel(date, now)) } : said;
}
