/*
 * Condenses focus statistics, lifetime records, the focus goal and habits into one small plain
 * record for the chat. `statisticsLookupPeriod` first turns a query or a day into a period; the
 * figures read for a period then go through `summarizeStatistics`, which hands the focus and
 * lifetime parts to their own helpers. Seconds become whole minutes on the way, and a part that
 * could not be read keeps its `unavailable` mark.
 */
import { asOneOf } from "@/core/parse";
import { addDays, type LocalDayKey } from "@/core/time/days";
import type { Habit } from "@/habits/records/habit";
import type { HabitStats } from "@/habits/rules/habitStats";
import type { StatisticsJourneyDay, StatisticsSnapshot } from "@/intentions/records/statistics";
import type { StatisticsPeriod } from "@/intentions/records/statisticsPeriod";
import type { FocusGoalRevision } from "@/statistics/goal/focusGoal";
import type { FocusJourney } from "@/statistics/journey/buildStatisticsJourney";

const STATISTICS_LOOKUP_PRESETS = ["today", "week", "last-seven", "month", "all"] as const;
/**
 * Bounds the backward walk in `currentFocusRun`: a run longer than this is reported as 3660 days.
 */
const LONGEST_RUN_DAYS = 3660;

/** Stands for figures that could not be read, so that he does not take them for zero. */
export interface Unread {
  unavailable: "permission" | "error";
}

interface Lifetime {
  days: readonly StatisticsJourneyDay[];
  journey: FocusJourney;
}

interface Figures {
  period: StatisticsPeriod;
  today: LocalDayKey;
  snapshot: StatisticsSnapshot | Unread;
  lifetime: Lifetime | Unread;
  goal: FocusGoalRevision | null;
  habits: readonly { habit: Habit; stats: HabitStats }[];
}

/**
 * Rounds to the nearest minute, so 90 seconds give 2 and 20 seconds give 0. A day with very little
 * focus can therefore be listed with 0 minutes.
 */
const minutes = (seconds: number) => Math.round(seconds / 60);

export function statisticsLookupPeriod(query: string, day: LocalDayKey | null): StatisticsPeriod {
  // A given day wins over the query. Otherwise " Week " is trimmed and lowered to "week", and
  // words that match no preset fall back to the last seven days.
  if (day) return { preset: "custom", from: day, to: day };
  return { preset: asOneOf(query.trim().toLowerCase(), STATISTICS_LOOKUP_PRESETS) ?? "last-seven" };
}

/** A day without focus yet does not break a run that reached yesterday. */
export function currentFocusRun(days: readonly { day: LocalDayKey; seconds: number }[], today: LocalDayKey) {
  const focusDays = new Set(days.filter(({ seconds }) => seconds > 0).map(({ day }) => day));
  // With today at 2026-03-02 and focus only on 03-01 and 02-28, the walk starts at 03-01, counts
  // two days, stops at the empty 02-27 and answers 2. Had today focus as well, it would answer 3.
  let day = focusDays.has(today) ? today : addDays(today, -1);
  let run = 0;
  for (; run < LONGEST_RUN_DAYS && focusDays.has(day); day = addDays(day, -1)) run += 1;
  return run;
}

/** The user's record, small enough to travel with a request. */
export function summarizeStatistics({ period, today, snapshot, lifetime, goal, habits }: Figures) {
  // Focus and lifetime are judged separately, so one may be unavailable while the other still
  // carries figures. A custom period is named by its first day alone, which suits the single-day
  // periods built above.
  return {
    today,
    period: period.preset === "custom" ? period.from : period.preset,
    focus: "unavailable" in snapshot ? snapshot : summarizeFocus(snapshot),
    lifetime: "unavailable" in lifetime ? lifetime : summarizeLifetime(lifetime, today),
    goal: goal && {
      enabled: goal.enabled,
      hoursPerActiveDay: goal.goalHours,
      activeWeekdays: [...goal.activeWeekdays],
    },
    habits: habits.map(({ habit, stats }) => ({
      id: habit.id,
      text: habit.title,
      progressDays: stats.progress,
      targetDays: habit.target,
      currentStreak: stats.current,
      bestStreak: stats.best,
      thisWeek: { done: stats.weekSuccess, due: stats.weekDue },
    })),
  };
}

/**
 * Keeps the record small: days without focus are dropped before the last 31 are taken, so these
 * may reach back over more than 31 calendar days, and the list must come oldest first for them to
 * be the newest. Categories are copied before sorting because `sort` would reorder the snapshot's
 * own array; the five with the most seconds stay.
 */
function summarizeFocus({ range, days, categories, comparison, ...totals }: StatisticsSnapshot) {
  return {
    from: range.from,
    to: range.to,
    focusMinutes: minutes(totals.seconds),
    sessions: totals.sessions,
    rounds: totals.rounds,
    calmMinutes: minutes(totals.calmSeconds),
    days: days
      .filter(({ seconds }) => seconds > 0)
      .slice(-31)
      .map(({ day, seconds, sessions }) => ({ day, minutes: minutes(seconds), sessions })),
    topCategories: [...categories]
      .sort((a, b) => b.seconds - a.seconds)
      .slice(0, 5)
      .map(({ name, seconds }) => ({ name, minutes: minutes(seconds) })),
    previous: comparison && {
      from: comparison.previousRange.from,
      to: comparison.previousRange.to,
      focusMinutes: minutes(comparison.previous),
      samePointMinutes: minutes(comparison.current),
    },
  };
}

/**
 * Without any record yet, the longest run is given as 0, while a missing best day or week stays
 * empty rather than turning into a day with zero minutes.
 */
function summarizeLifetime({ days, journey }: Lifetime, today: LocalDayKey) {
  const { longestRun, bestDay, bestWeek } = journey.records;
  return {
    focusMinutes: minutes(journey.totalSeconds),
    focusDays: journey.focusDays,
    rounds: journey.rounds,
    currentRunDays: currentFocusRun(days, today),
    longestRunDays: longestRun?.days ?? 0,
    bestDay: bestDay && { day: bestDay.day, minutes: minutes(bestDay.seconds) },
    bestWeek: bestWeek && { from: bestWeek.from, minutes: minutes(bestWeek.seconds) },
  };
}
