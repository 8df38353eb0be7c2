import { addDays, type LocalDayKey, toLocalDayKey } from "@/core/time/days";
import { listPlanningOccurrences } from "@/planning/model/occurrences";
import type { PlanningData } from "@/planning/model/planningData";
import { fromPlanningDayKey } from "@/planning/model/planningDays";

const HORIZON_DAYS = 60;

export interface DueReminder {
  id: string;
  intentionId: string;
  day: LocalDayKey;
  title: string;
  at: number;
}

/** The reminders still to come of the open occurrences, earliest first. */
export function listDueReminders(data: PlanningData, now: number): DueReminder[] {
  const today = toLocalDayKey(now);
  const reminded = { ...data, intentions: data.intentions.filter((one) => one.reminderMinutes !== null) };
  return listPlanningOccurrences(reminded, today, addDays(today, HORIZON_DAYS))
    .flatMap(({ intentionId, occurrenceDate: day, title, status, reminderMinutes }) => {
      if (status === "completed" || day === null || reminderMinutes === null) return [];
      // A time on the day's own clock: the day of a clock change is not 24 hours long.
      const at = fromPlanningDayKey(day).setHours(Math.floor(reminderMinutes / 60), reminderMinutes % 60);
      return at > now ? [{ id: `planning-${intentionId}-${day}`, intentionId, day, title, at }] : [];
    })
    .sort((first, second) => first.at - second.at);
}
