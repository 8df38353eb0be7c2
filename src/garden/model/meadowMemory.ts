/*
 * Holds which week the islet last showed and which one-time lines have been said. A lenient parser
 * turns any stored value into a whole memory, and later changes return a new object, or the very
 * same one when nothing changes. The garden store compares by identity, so the same object spares
 * it a write.
 */
import { asFields } from "@/core/parse";
import { isLocalDayKey, type LocalDayKey } from "@/core/time/days";
import { isWeekStartDay, type WeekStartDay } from "@/core/time/weeks";

export interface MeadowMemory {
  /** The first day of the week that the islet last showed; set together with `weekStartDay`. */
  week: LocalDayKey | null;
  weekStartDay: WeekStartDay | null;
  arrivalLineSaid: boolean;
  keptLineSaid: boolean;
}

/** What the companion says once in the life of a garden. */
export type MeadowLine = "arrival" | "kept";

export function initialMeadowMemory(): MeadowMemory {
  return { week: null, weekStartDay: null, arrivalLineSaid: false, keptLineSaid: false };
}

export function parseMeadowMemory(value: unknown): MeadowMemory {
  const { week, weekStartDay, arrivalLineSaid, keptLineSaid } = asFields(value) ?? {};
  // Half a pair counts as none: where a remembered week ends follows from both values.
  const hasWeek = isLocalDayKey(week) && isWeekStartDay(weekStartDay);
  return {
    week: hasWeek ? week : null,
    weekStartDay: hasWeek ? weekStartDay : null,
    arrivalLineSaid: arrivalLineSaid === true,
    keptLineSaid: keptLineSaid === true,
  };
}

export function presentMeadowWeek(
  memory: MeadowMemory,
  week: LocalDayKey,
  weekStartDay: WeekStartDay,
): MeadowMemory {
  // The same date under another first weekday is a change too, since that week may end on another
  // day.
  const isKnown = memory.week === week && memory.weekStartDay === weekStartDay;
  return isKnown || !isLocalDayKey(week) ? memory : { ...memory, week, weekStartDay };
}

export function meadowLineDue(memory: MeadowMemory, line: MeadowLine): boolean {
  return !(line === "arrival" ? memory.arrivalLineSaid : memory.keptLineSaid);
}

export function markMeadowLine(memory: MeadowMemory, line: MeadowLine): MeadowMemory {
  if (!meadowLineDue(memory, line)) return memory;
  return line === "arrival" ? { ...memory, arrivalLineSaid: true } : { ...memory, keptLineSaid: true };
}
