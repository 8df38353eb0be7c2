export const MAX_PROTECTION_SCHEDULES = 20;
/** Every weekday of every schedule is one interval. */
export const MAX_PROTECTION_SCHEDULE_INTERVALS = 19;
export const MAX_IOS_NEW_SCHEDULE_INTERVALS = 18;
export const MIN_PROTECTION_SCHEDULE_MINUTES = 15;

const DAY_MINUTES = 1440;
export const LAST_MINUTE = DAY_MINUTES - 1;

export interface ProtectionSchedule {
  enabled: boolean;
  /** A minute of the local day; one that is not after the start lies on the next day. */
  endMinute: number;
  id: string;
  listId: string;
  startMinute: number;
  /** The days on which it begins, from 0 for Sunday. */
  weekdays: readonly number[];
}

export type NewProtectionSchedule = Omit<ProtectionSchedule, "id">;

export function getProtectionScheduleDuration(startMinute: number, endMinute: number): number {
  return (endMinute - startMinute + DAY_MINUTES) % DAY_MINUTES;
}

export function countProtectionScheduleIntervals(schedules: readonly ProtectionSchedule[]): number {
  return schedules.reduce((sum, { weekdays }) => sum + weekdays.length, 0);
}

/** A candidate with the id of a stored schedule is its edit. */
export function canSaveProtectionSchedule(
  schedules: readonly ProtectionSchedule[],
  candidate: { id?: string; weekdays: readonly number[] },
  platform: string,
): boolean {
  const total = countProtectionScheduleIntervals(schedules);
  const edited = schedules.find(({ id }) => id === candidate.id);
  const next = total - (edited?.weekdays.length ?? 0) + candidate.weekdays.length;
  const limit = platform === "ios" ? MAX_IOS_NEW_SCHEDULE_INTERVALS : MAX_PROTECTION_SCHEDULE_INTERVALS;
  return (
    next <= limit || (edited !== undefined && next <= Math.min(total, MAX_PROTECTION_SCHEDULE_INTERVALS))
  );
}

/** Null once anything else has changed: an undo must not take that back too. */
export function restoreDeletedProtectionSchedule(
  current: readonly ProtectionSchedule[],
  before: readonly ProtectionSchedule[],
  deletedId: string,
): readonly ProtectionSchedule[] | null {
  const expected = before.filter(({ id }) => id !== deletedId);
  const isUntouched =
    expected.length === before.length - 1 &&
    current.length === expected.length &&
    current.every((schedule, index) => schedule === expected[index]);
  return isUntouched ? before : null;
}
