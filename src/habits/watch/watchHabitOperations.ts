/*
 * Turns habits into what the watch shows, and marks made there into habit entries. Each shown
 * habit carries two digests: the definition covers the habit itself, the revision adds the state
 * of one day. A mark brings both back, and applyWatchHabitOperation compares them with the present
 * data to find out whether the watch showed something outdated. The new data is returned beside
 * the answer for the caller to store.
 */
import { sha256Hex } from "@/core/hash";
import { asFields, asInteger, isSha256 } from "@/core/parse";
import type { LocalDayKey } from "@/core/time/days";
import {
  findLiveHabit,
  type Habit,
  habitJourneyId,
  type HabitResult,
  type HabitsData,
  type HabitSetback,
  type HabitStatus,
  isHabitId,
  isJourneyId,
  isLiveHabit,
  isWatchOperationId,
} from "@/habits/records/habit";
import { habitDay, isHabitDay } from "@/habits/records/habitDays";
import { isHabitDue } from "@/habits/records/habitSchedule";
import { recordHabitDay, withHabit } from "@/habits/rules/habitEdits";
import { habitEntryOn } from "@/habits/rules/habitEvents";
import { isHabitComplete } from "@/habits/rules/habitProgress";

/** How far the watch's clock may be ahead of the phone's. */
export const WATCH_CLOCK_TOLERANCE_MS = 300_000;

export interface WatchHabitsSnapshot {
  version: 1;
  day: LocalDayKey;
  items: {
    id: string;
    journeyId: string;
    title: string;
    goal: string;
    status: HabitStatus;
    setback: HabitSetback;
    definition: string;
    revision: string;
  }[];
}

/** One mark made on the watch, with the digests of what the watch showed. */
export interface WatchHabitOperation {
  version: 1;
  id: string;
  habitId: string;
  journeyId: string;
  day: LocalDayKey;
  status: HabitResult;
  definition: string;
  revision: string;
  /** An earlier mark of the watch on the same day, which the watch's snapshot did not yet show. */
  predecessorId: string | null;
  /**
   * Milliseconds by the watch's clock. It serves to refuse marks from too far ahead; the entry's
   * time comes from the phone.
   */
  recordedAt: number;
}

export interface WatchHabitResult {
  id: string;
  /**
   * A conflict means that the data differs from what the mark was based on. Unavailable means that
   * the habit, journey or day takes no such mark, and invalid that the mark is malformed or from
   * the future.
   */
  outcome: "accepted" | "conflict" | "unavailable" | "invalid";
}

/**
 * An array fixes the order of the fields. Adding, moving or reformatting one changes the digest,
 * and marks based on the former digest are then answered as conflicts.
 */
export function watchHabitDefinition(habit: Habit): string {
  const { setback } = habit;
  return sha256Hex(
    JSON.stringify([
      habit.id,
      habitJourneyId(habit),
      habit.title,
      habit.goal,
      habit.kind,
      habit.target,
      [setback.kind, setback.kind === "deduct" ? setback.days : null],
      habit.createdDay,
      habit.updatedAt,
      habit.schedules.map(({ from, weekdays }) => [from, weekdays]),
    ]),
  );
}

/**
 * Earlier attempts count too, so replacing a result and later restoring it does not bring back the
 * old revision. A day without an entry is hashed with null as its state.
 */
export function watchHabitRevision(habit: Habit, day: LocalDayKey): string {
  const entry = habitEntryOn(habit, day);
  const earlier = (entry?.previousAttempts ?? []).map(({ status, note, updatedAt }) => [
    status,
    note,
    updatedAt,
  ]);
  const state = entry
    ? [entry.status, entry.note, entry.updatedAt, entry.watchOperationId ?? null, earlier]
    : null;
  return sha256Hex(JSON.stringify([watchHabitDefinition(habit), day, state]));
}

/** A completed journey takes no new day. */
function isClosed(habit: Habit, day: LocalDayKey): boolean {
  // A day that has an entry stays open to correction. This also keeps a completed journey in the
  // snapshot on the day that completed it.
  return !habitEntryOn(habit, day) && isHabitComplete(habit, day);
}

export function createWatchHabitsSnapshot(data: HabitsData, now = new Date()): WatchHabitsSnapshot {
  const day = habitDay(now);
  const shown = data.habits.filter(
    (habit) => isLiveHabit(habit) && isHabitDue(habit, day) && !isClosed(habit, day),
  );
  return {
    version: 1,
    day,
    items: shown.map((habit) => ({
      id: habit.id,
      journeyId: habitJourneyId(habit),
      title: habit.title,
      goal: habit.goal,
      status: habitEntryOn(habit, day)?.status ?? "unrecorded",
      setback: habit.setback,
      definition: watchHabitDefinition(habit),
      revision: watchHabitRevision(habit, day),
    })),
  };
}

export function parseWatchHabitOperation(value: unknown): WatchHabitOperation | null {
  const fields = asFields(value) ?? {};
  const { id, status, predecessorId } = fields;
  // The predecessor must be stated: null passes, undefined does not, and a mark cannot name
  // itself.
  const isSound =
    fields.version === 1 &&
    isWatchOperationId(id) &&
    isHabitId(fields.habitId) &&
    isJourneyId(fields.journeyId) &&
    isHabitDay(fields.day) &&
    (status === "success" || status === "missed") &&
    isSha256(fields.definition) &&
    isSha256(fields.revision) &&
    (predecessorId === null || (isWatchOperationId(predecessorId) && predecessorId !== id)) &&
    asInteger(fields.recordedAt, 1) !== null;
  return isSound ? (value as WatchHabitOperation) : null;
}

/** The data comes back as it was, unless the mark is recorded now. */
export function applyWatchHabitOperation(
  data: HabitsData,
  operation: WatchHabitOperation,
  now = new Date(),
): { data: HabitsData; result: WatchHabitResult } {
  const { id, habitId, journeyId, day, status, predecessorId } = operation;
  const answer = (outcome: WatchHabitResult["outcome"], next = data) => ({
    data: next,
    result: { id, outcome },
  });
  // Exactly 300,000 ms ahead still passes. Day keys are written as year, month and day, so
  // comparing them as text follows the calendar.
  const isFromFuture = operation.recordedAt > now.getTime() + WATCH_CLOCK_TOLERANCE_MS || day > habitDay(now);
  if (!parseWatchHabitOperation(operation) || isFromFuture) return answer("invalid");
  const habit = findLiveHabit(data, habitId);
  // A restarted journey has another id, so a mark made for the former one does not land in the new
  // one.
  if (!habit || habitJourneyId(habit) !== journeyId || !isHabitDue(habit, day)) return answer("unavailable");

  const entry = habitEntryOn(habit, day);
  // This must come before the digests are compared: once recorded, the mark has changed the day's
  // state and its own revision no longer fits. The same id with another status is a conflict.
  if (entry?.watchOperationId === id) return answer(entry.status === status ? "accepted" : "conflict");
  // Checked for follow-up marks as well, so an edited habit refuses them too.
  if (operation.definition !== watchHabitDefinition(habit)) return answer("conflict");
  // When the entry holds "habit-1" and "habit-2" names it as predecessor, the outdated revision is
  // forgiven. Without an entry the left side is undefined, which does not equal a null
  // predecessor, so the revision decides.
  const followsOwnMark = entry?.watchOperationId === predecessorId;
  if (!followsOwnMark && operation.revision !== watchHabitRevision(habit, day)) return answer("conflict");
  if (isClosed(habit, day)) return answer("unavailable");

  // The day's time keeps rising even when the phone's clock has gone back.
  const at = new Date(Math.max(now.getTime(), entry ? entry.updatedAt + 1 : 0));
  // The existing note is handed on, because a mark brings none of its own.
  const recorded = recordHabitDay(data, habitId, day, status, entry?.note, at, undefined, journeyId);
  // The id is what a second delivery and a following mark are compared with, so the day's entry
  // must carry it.
  const entries = findLiveHabit(recorded, habitId)!.entries.map((other) =>
    other.day === day ? { ...other, watchOperationId: id } : other,
  );
  // Built on the data and habit from before, so that only the entries are taken over from the
  // recorded copy.
  return answer("accepted", withHabit(data, { ...habit, entries }));
}
