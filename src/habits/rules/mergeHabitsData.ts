/*
 * Merges a backup into the data on the device, with the device winning wherever both have
 * something. Deletions are gathered first, then habits are joined by id, and `mergeHabit` pairs
 * their journeys by journey id to fill in missing days. The result passes through
 * `parseHabitsData` before it is returned.
 */
import {
  type ArchivedHabitJourney,
  findLiveHabit,
  type Habit,
  type HabitJourney,
  habitJourneyId,
  type HabitsData,
  type HabitTombstone,
  journeyFields,
} from "@/habits/records/habit";
import { HabitCapacityError } from "@/habits/records/habitCapacity";
import { isHabitDue } from "@/habits/records/habitSchedule";
import { parseHabitsData } from "@/habits/records/parseHabitsData";
import { habitEntryOn } from "./habitEvents";

/**
 * A backup only fills gaps: it deletes no habit that lives on the device, brings back none that
 * was deleted here, and changes no day that the device has.
 */
export function mergeHabitsData(local: HabitsData, incoming: HabitsData): HabitsData {
  const tombstones = new Map<string, HabitTombstone>();
  // A deletion from the backup counts only if the habit doesn't live on the device.
  const foreign = tombstonesOf(incoming).filter(({ id }) => !findLiveHabit(local, id));
  for (const tombstone of [...foreign, ...tombstonesOf(local)]) {
    // The latest deletion of an id wins. The -1 lets a time of 0 through.
    if (tombstone.deletedAt > (tombstones.get(tombstone.id)?.deletedAt ?? -1))
      tombstones.set(tombstone.id, tombstone);
  }

  const habits = new Map(incoming.habits.map((habit) => [habit.id, habit]));
  for (const habit of local.habits) {
    const other = habits.get(habit.id);
    habits.set(habit.id, other ? mergeHabit(habit, other) : habit);
  }

  // A device that has neither habits nor deletions takes the backup's reminder time too.
  const isUnused = local.habits.length === 0 && !local.deletedHabits?.length;
  const merged = parseHabitsData({
    version: local.version,
    reminderMinutes: (isUnused ? incoming : local).reminderMinutes,
    habits: [...habits.values()].filter(({ id }) => !tombstones.has(id)),
    deletedHabits: [...tombstones.values()],
  });
  // A merge that the parser turns down ends here, with `local` left as it was.
  if (!merged) throw new HabitCapacityError();
  return merged;
}

function tombstonesOf({ deletedHabits = [], habits }: HabitsData): HabitTombstone[] {
  return [
    ...deletedHabits,
    ...habits.flatMap(({ id, deletedAt }) => (deletedAt === null ? [] : [{ id, deletedAt }])),
  ];
}

function mergeHabit(local: Habit, incoming: Habit): Habit {
  // The backup's running journey is treated like an archived one, since the device may have ended
  // it already.
  const current = { id: habitJourneyId(incoming), endedAt: incoming.updatedAt, ...journeyFields(incoming) };
  const unmatched = new Map<string, ArchivedHabitJourney>(
    [...(incoming.archivedJourneys ?? []), current].map((journey) => [journey.id, journey]),
  );
  function filled<T extends HabitJourney>(journey: T, id: string): T {
    const entries = unmatched.get(id)?.entries ?? [];
    // What stays in `unmatched` is unknown to the device and gets archived below, so a matched
    // journey has to leave or it would appear twice.
    unmatched.delete(id);
    // With days 1 and 2 on the device and 2 and 3 in the backup, just day 3 is added, provided the
    // device's schedule has it due.
    const gaps = entries.filter(({ day }) => isHabitDue(journey, day) && !habitEntryOn(journey, day));
    return { ...journey, entries: [...journey.entries, ...gaps] };
  }
  const merged = filled(local, habitJourneyId(local));
  const archived = (local.archivedJourneys ?? []).map((journey) => filled(journey, journey.id));
  // Read after both fills have removed their matches. A running journey that the device doesn't
  // know lands in the archive and never replaces the current one.
  return { ...merged, archivedJourneys: [...archived, ...unmatched.values()] };
}
