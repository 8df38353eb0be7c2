import { addDays, isLocalDayKey, type LocalDayKey, toLocalDayKey } from "@/core/time/days";
import { type WeekStartDay, weekStartDayKey } from "@/core/time/weeks";
import type { GrowthPlant } from "./growthPlant";
import type { MeadowMemory } from "./meadowMemory";
import { dayKeyOf, dayNumberOf, groupByDay, plantsOfDays } from "./plantDays";

export interface GardenWeek {
  /** Its first day. */
  week: LocalDayKey;
  plants: GrowthPlant[];
}

export interface CurrentMeadow extends GardenWeek {
  /** The first day after it. */
  until: LocalDayKey;
  weekStartDay: WeekStartDay;
  /** The islet last showed another week. */
  newWeek: boolean;
}

interface MeadowRequest {
  plants: readonly GrowthPlant[];
  memory: MeadowMemory;
  weekStartDay: WeekStartDay;
  /** The flower that is still in the pot. */
  excludeId?: string | null;
}

/** Day number 0 was a Thursday. */
const FIRST_WEEKDAY = 4;

/** The newest week first. */
export function gardenWeeks(plants: readonly GrowthPlant[], weekStartDay: WeekStartDay): GardenWeek[] {
  const weeks = groupByDay(plants, (day) => day - ((day + FIRST_WEEKDAY + 7 - weekStartDay) % 7));
  return weeks.map((group) => ({ week: dayKeyOf(group.day), plants: group.plants }));
}

export function pastMeadowWeeks(
  plants: readonly GrowthPlant[],
  weekStartDay: WeekStartDay,
  before: LocalDayKey | null,
): GardenWeek[] {
  const weeks = gardenWeeks(plants, weekStartDay);
  if (before === null) return weeks;
  // After a change of the week's first day, `before` may lie in the middle of a week.
  const split = weekStartDayKey(before, weekStartDay);
  const last = dayNumberOf(before) - 1;
  return weeks
    .filter(({ week }) => week < before)
    .map((past) =>
      past.week === split ? { ...past, plants: plantsOfDays(past.plants, -Infinity, last) } : past,
    )
    .filter((past) => past.plants.length > 0);
}

/** Goes by the last flower and not by the clock: a week stays on the islet until a later one blooms. */
export function currentMeadow({
  plants,
  memory,
  weekStartDay,
  excludeId,
}: MeadowRequest): CurrentMeadow | null {
  const last = plants.at(-1);
  if (!last) return null;
  const span = findMeadowSpan(toLocalDayKey(last.completedAt), memory, weekStartDay);
  return {
    ...span,
    plants: plantsUntil(plants, span.week, span.until).filter((plant) => plant.id !== excludeId),
    newWeek: memory.week !== null && memory.week !== span.week,
  };
}

export function meadowWeekPlants(
  plants: readonly GrowthPlant[],
  week: LocalDayKey,
  weekStartDay: WeekStartDay,
): GrowthPlant[] {
  return isLocalDayKey(week) ? plantsUntil(plants, week, endOfWeek(week, weekStartDay)) : [];
}

function findMeadowSpan(day: LocalDayKey, memory: MeadowMemory, weekStartDay: WeekStartDay) {
  const own = { week: weekStartDayKey(day, weekStartDay), until: endOfWeek(day, weekStartDay), weekStartDay };
  if (memory.week === null || memory.weekStartDay === null || day < memory.week) return own;
  const end = endOfWeek(memory.week, memory.weekStartDay);
  if (day < end) return { week: memory.week, until: end, weekStartDay: memory.weekStartDay };
  // No day belongs to two meadows, also when the week's first day was changed.
  return own.week < end ? { ...own, week: end } : own;
}

function endOfWeek(day: LocalDayKey, weekStartDay: WeekStartDay): LocalDayKey {
  return addDays(weekStartDayKey(day, weekStartDay), 7);
}

function plantsUntil(plants: readonly GrowthPlant[], from: LocalDayKey, until: LocalDayKey): GrowthPlant[] {
  return plantsOfDays(plants, dayNumberOf(from), dayNumberOf(until) - 1);
}
