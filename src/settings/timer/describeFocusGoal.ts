/*
 * Turns the goal's revisions into one line of text for the settings. The revision in force today
 * is worded first, and a last revision dated after today then decides whether that line stands
 * alone or also tells of a change, a stop or a start.
 */
import { appStrings } from "@/core/texts/appStrings";
import {
  type FocusGoalPreferences,
  type FocusGoalRevision,
  getFocusGoalRevisionForDay,
} from "@/statistics/goal/focusGoal";

const texts = appStrings.focusGoal;

/** Today's goal in a line, with the change that is already set for a later day. */
export function describeFocusGoal(preferences: FocusGoalPreferences, today: string): string {
  const current = getFocusGoalRevisionForDay(preferences, today);
  const latest = preferences.revisions.at(-1);
  // Day keys such as "2026-03-02" sort as text in the order of their dates, so a plain comparison
  // is enough. Only the last revision counts as upcoming.
  const upcoming = latest && latest.effectiveFromDayKey > today ? latest : null;
  const todayText = current ? summarize(current) : texts.settingsUnset;
  if (!upcoming) return todayText;
  // A stop is worth telling only if a goal is active today.
  if (!upcoming.enabled) return current?.enabled ? texts.settingsStopsTomorrow(todayText) : todayText;
  return current?.enabled
    ? texts.settingsChangesTomorrow(todayText, summarize(upcoming))
    : texts.settingsStartsTomorrow(summarize(upcoming));
}

function summarize({ enabled, goalHours, activeWeekdays }: FocusGoalRevision): string {
  if (!enabled) return texts.settingsPaused;
  const days =
    activeWeekdays.length === 7
      ? texts.settingsAllDays
      : activeWeekdays.map((day) => texts.weekDaysCompact[day]).join(texts.weekdaySeparator);
  return texts.settingsSummary(goalHours, days);
}
