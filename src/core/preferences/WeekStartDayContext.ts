import { createContext, use } from "react";
import { DEFAULT_WEEK_START_DAY, type WeekStartDay } from "@/core/time/weeks";

export const WeekStartDayContext = createContext<WeekStartDay>(DEFAULT_WEEK_START_DAY);

/** The user's first day of the week. */
export function useWeekStartDay(): WeekStartDay {
  return use(WeekStartDayContext);
}
