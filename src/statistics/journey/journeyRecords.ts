/*
 * Finds the best day, the best week and the longest run of consecutive days in one pass, then
 * checks whether today or its week beats the rest. Days are turned into numbers, so neighbours
 * differ by one and a week is keyed by the number of its first day. The input must be in date
 * order without duplicates, since both the runs and the rule for ties depend on it.
 */
import type { LocalDayKey } from "@/core/time/days";
import { DEFAULT_WEEK_START_DAY } from "@/core/time/weeks";
import { dayNumber, dayOfNumber, weekStartNumber } from "@/statistics/period/dayNumbers";
import type { JourneyDay } from "./journeyDays";

/** Of equal records the earliest stands. */
export interface JourneyRecords {
  bestDay: { day: LocalDayKey; seconds: number } | null;
  bestWeek: { from: LocalDayKey; seconds: number } | null;
  longestRun: { days: number; from: LocalDayKey; to: LocalDayKey } | null;
  /** Only when there was something to beat. */
  todayIsBest: boolean;
  weekIsBest: boolean;
}

export function journeyRecords(
  days: readonly JourneyDay[],
  today: LocalDayKey,
  weekStartDay: number = DEFAULT_WEEK_START_DAY,
): JourneyRecords {
  const secondsByDay = new Map<number, number>();
  const secondsByWeek = new Map<number, number>();
  let run: JourneyRecords["longestRun"] = null;
  let longestRun: JourneyRecords["longestRun"] = null;
  for (const { day, seconds } of days) {
    const number = dayNumber(day);
    const week = weekStartNumber(number, weekStartDay);
    secondsByDay.set(number, seconds);
    secondsByWeek.set(week, (secondsByWeek.get(week) ?? 0) + seconds);
    // The day before is already in the map if it had a record; otherwise a new run of one day
    // starts.
    run =
      run && secondsByDay.has(number - 1)
        ? { days: run.days + 1, from: run.from, to: day }
        : { days: 1, from: day, to: day };
    if (run.days > (longestRun?.days ?? 0)) longestRun = run;
  }
  const bestDay = bestOf(secondsByDay);
  const bestWeek = bestOf(secondsByWeek);
  return {
    bestDay: bestDay && { day: dayOfNumber(bestDay.key), seconds: bestDay.seconds },
    bestWeek: bestWeek && { from: dayOfNumber(bestWeek.key), seconds: bestWeek.seconds },
    longestRun,
    todayIsBest: beatsAllOthers(secondsByDay, dayNumber(today)),
    weekIsBest: beatsAllOthers(secondsByWeek, weekStartNumber(dayNumber(today), weekStartDay)),
  };
}

function bestOf(totals: ReadonlyMap<number, number>, without?: number) {
  let best: { key: number; seconds: number } | null = null;
  for (const [key, seconds] of totals) {
    // Maps iterate in insertion order, so the strict comparison keeps the earliest of equals.
    // Starting from 0 means an empty total never wins.
    if (key !== without && seconds > (best?.seconds ?? 0)) best = { key, seconds };
  }
  return best;
}

function beatsAllOthers(totals: ReadonlyMap<number, number>, key: number): boolean {
  // With no other entry the bound is Infinity, so a very first day or week is no record. A tie is
  // not one either.
  return (totals.get(key) ?? 0) > (bestOf(totals, key)?.seconds ?? Infinity);
}
