import { appStrings } from "@/core/texts/appStrings";

const DAY_MS = 86_400_000;
const texts = appStrings.smartWyla.control;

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
