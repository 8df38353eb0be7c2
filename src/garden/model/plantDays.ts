import { groupBy } from "@/core/groupBy";
import { DAY_MS, type LocalDayKey } from "@/core/time/days";
import type { GrowthPlant } from "./growthPlant";

/** The date of the device's calendar, counted from 1 January 1970. */
export function localDayNumber(time: number): number {
  return Math.floor((time - new Date(time).getTimezoneOffset() * 60_000) / DAY_MS);
}

export function dayNumberOf(day: LocalDayKey): number {
  return Date.parse(`${day}T00:00:00Z`) / DAY_MS;
}

export function dayKeyOf(dayNumber: number): LocalDayKey {
  return new Date(dayNumber * DAY_MS).toISOString().slice(0, 10);
}

const known = new WeakMap<readonly GrowthPlant[], { zone: number; days: readonly number[] }>();

/**
 * The day number of each flower. Asking the calendar is the dearest step of every count, so it is
 * done once for a garden, and again only when the device has changed its time zone.
 */
export function plantDays(plants: readonly GrowthPlant[]): readonly number[] {
  const zone = new Date(plants.at(-1)?.completedAt ?? 0).getTimezoneOffset();
  const kept = known.get(plants);
  if (kept?.zone === zone) return kept.days;
  const days = plants.map((plant) => localDayNumber(plant.completedAt));
  known.set(plants, { zone, days });
  return days;
}

/** Both days are included. */
export function plantsOfDays(plants: readonly GrowthPlant[], first: number, last: number): GrowthPlant[] {
  const days = plantDays(plants);
  return plants.filter((_, index) => days[index]! >= first && days[index]! <= last);
}

export function plantsInRange(plants: readonly GrowthPlant[], range: { from: LocalDayKey; to: LocalDayKey }) {
  return plantsOfDays(plants, dayNumberOf(range.from), dayNumberOf(range.to));
}

/** How many days in a row have a flower, counted back from the given one. */
export function daysInARow(daysWithFlowers: ReadonlySet<number>, last: number): number {
  let count = 0;
  while (daysWithFlowers.has(last - count)) count += 1;
  return count;
}

/** Groups by a day number that `groupOf` gives for a flower's own: the latest group first, each in the given order. */
export function groupByDay(plants: readonly GrowthPlant[], groupOf = (day: number) => day) {
  const days = plantDays(plants);
  const groups = groupBy(plants.keys(), (index) => groupOf(days[index]!));
  return [...groups]
    .sort((a, b) => b[0] - a[0])
    .map(([day, indices]) => ({ day, plants: indices.map((index) => plants[index]!) }));
}

export interface GardenDay {
  day: LocalDayKey;
  plants: GrowthPlant[];
}

/** The days that have a flower, the newest first, and no more than `most` of them. */
export function gardenDays(plants: readonly GrowthPlant[], most = Infinity): GardenDay[] {
  return groupByDay(plants)
    .slice(0, most)
    .map((group) => ({ day: dayKeyOf(group.day), plants: group.plants }));
}
