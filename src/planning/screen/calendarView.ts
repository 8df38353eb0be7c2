/*
 * Remembers under one key whether the planning calendar shows a week or a month.
 */
import { keyValueStore } from "@/platform/keyValue";

export const PLANNING_CALENDAR_VIEW_STORAGE_KEY = "@vererazu/planning-calendar-view-v1";

export type PlanningCalendarView = "week" | "month";

/** Stored as the plain word, not as JSON. */
export async function loadPlanningCalendarView(): Promise<PlanningCalendarView> {
  // Nothing stored, or any other word, gives the week; a failed read still rejects.
  return (await keyValueStore.getItem(PLANNING_CALENDAR_VIEW_STORAGE_KEY)) === "month" ? "month" : "week";
}

export function savePlanningCalendarView(view: PlanningCalendarView): Promise<void> {
  return keyValueStore.setItem(PLANNING_CALENDAR_VIEW_STORAGE_KEY, view);
}
