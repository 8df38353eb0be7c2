import { appStrings } from "@/core/texts/appStrings";

const { dayDateSeparator, months, weekDays } = appStrings.intentions.timeline;

/** "الأحد، 10 مايو"; with the year when it is another one. */
export function formatTimelineFullDayLabel(time: number, now = Date.now()): string {
  const date = new Date(time);
  const day = `${weekDays[date.getDay()]}${dayDateSeparator}${date.getDate()} ${months[date.getMonth()]}`;
  return date.getFullYear() === new Date(now).getFullYear() ? day : `${day} ${date.getFullYear()}`;
}
