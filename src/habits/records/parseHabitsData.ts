import { asFields, asInteger, asOneOf, type Fields } from "@/core/parse";
import {
  type ArchivedHabitJourney,
  type Habit,
  HABIT_KINDS,
  HABIT_OBSTACLES,
  HABIT_STATUSES,
  type HabitAttempt,
  type HabitEntry,
  type HabitJourney,
  type HabitSchedule,
  type HabitsData,
  type HabitSetback,
  INITIAL_JOURNEY_ID,
  isHabitId,
  isInitialHabitTarget,
  isJourneyId,
  isMinuteOfDay,
  isWatchOperationId,
  MAX_HABIT_GOAL_LENGTH,
  MAX_HABIT_NOTE_LENGTH,
  MAX_HABIT_TARGET,
  MAX_HABIT_TITLE_LENGTH,
  plainSetback,
  validHabitSetback,
  validHabitTarget,
  validHabitWeekdays,
} from "./habit";
import {
  MAX_ARCHIVED_JOURNEYS,
  MAX_HABIT_ATTEMPTS_PER_DAY,
  MAX_HABIT_DELETIONS,
  MAX_HABIT_RECORDS,
  MAX_HABIT_SCHEDULES,
  MAX_HABITS,
} from "./habitCapacity";
import { habitWeekday, isHabitDay } from "./habitDays";
import { scheduleOn } from "./habitSchedule";

const VERSION = 10;
const LAST_TIMESTAMP = 253_402_300_799_999;

/** The version that brought each of them. A field in an earlier version is damage. */
const SINCE = {
  target: 2,
  setback: 3,
  previousAttempts: 4,
  longTargets: 5,
  reviewDeferredThrough: 5,
  journeys: 6,
  deletedHabits: 7,
  watchOperationId: 8,
  backfilled: 9,
  ownReminder: 10,
  missDetails: 10,
  reviewDismissed: 10,
};

/** The version being read, and what has been counted against the limits so far. */
interface Reading {
  version: number;
  attempts: number;
  archivedJourneys: number;
  /** Of the days found valid. Habits share their days, and checking one is the dearest step. */
  weekdays: Map<unknown, number>;
}

/** Stored data of any version as the newest one. All or nothing: one bad field anywhere gives null. */
export function parseHabitsData(value: unknown): HabitsData | null {
  try {
    return readData(record(value));
  } catch {
    return null;
  }
}

function readData(stored: Fields): HabitsData {
  const { reminderMinutes, deletedHabits } = stored;
  const version = asInteger(stored.version, 1, VERSION);
  must(version !== null && isMinuteOfDay(reminderMinutes));
  const reading = { version, attempts: 0, archivedJourneys: 0, weekdays: new Map() };
  const ids = new Set<string>();
  function claim(id: unknown): string {
    must(isHabitId(id) && !ids.has(id));
    ids.add(id);
    return id;
  }

  must(deletedHabits === undefined || version >= SINCE.deletedHabits);
  const tombstones = (deletedHabits === undefined ? [] : list(deletedHabits, MAX_HABIT_DELETIONS))
    .map(record)
    .map(({ id, deletedAt }) => ({ id: claim(id), deletedAt: timestamp(deletedAt) }));
  const habits: Habit[] = [];
  for (const fields of list(stored.habits, MAX_HABITS).map(record)) {
    const habit = readHabit(claim(fields.id), fields, reading);
    if (fields.deletedAt === null) habits.push(habit);
    else tombstones.push({ id: habit.id, deletedAt: timestamp(fields.deletedAt) });
  }
  must(tombstones.length <= MAX_HABIT_DELETIONS);
  return {
    version: VERSION,
    reminderMinutes,
    habits,
    ...(tombstones.length > 0 && { deletedHabits: tombstones }),
  };
}

function readHabit(id: string, stored: Fields, reading: Reading): Habit {
  const { version } = reading;
  const { reminderEnabled, reminderMinutes, reviewDeferredThrough, journeyId } = stored;
  const title = text(stored.title, MAX_HABIT_TITLE_LENGTH);
  must(title.trim() !== "" && typeof reminderEnabled === "boolean");
  must(reminderMinutes === undefined || (version >= SINCE.ownReminder && isMinuteOfDay(reminderMinutes)));
  must(
    reviewDeferredThrough === undefined ||
      (version >= SINCE.reviewDeferredThrough && isHabitDay(reviewDeferredThrough)),
  );
  must(
    journeyId === undefined ||
      (version >= SINCE.journeys && isJourneyId(journeyId) && journeyId !== INITIAL_JOURNEY_ID),
  );
  const archivedJourneys = readArchive(stored.archivedJourneys, journeyId ?? INITIAL_JOURNEY_ID, reading);
  const { createdDay, target, setback, kind, schedules, entries } = readJourney(stored, reading);
  return {
    id,
    title,
    goal: text(stored.goal, MAX_HABIT_GOAL_LENGTH),
    kind,
    createdDay,
    target,
    setback,
    updatedAt: timestamp(stored.updatedAt),
    deletedAt: null,
    reminderEnabled,
    ...(reminderMinutes !== undefined && { reminderMinutes }),
    ...(reviewDeferredThrough !== undefined && { reviewDeferredThrough }),
    ...(journeyId !== undefined && { journeyId }),
    ...(archivedJourneys.length > 0 && { archivedJourneys }),
    schedules,
    entries,
  };
}

function readArchive(stored: unknown, currentId: string, reading: Reading): ArchivedHabitJourney[] {
  if (stored === undefined) return [];
  must(reading.version >= SINCE.journeys);
  const journeys = list(stored, MAX_ARCHIVED_JOURNEYS - reading.archivedJourneys).map(record);
  reading.archivedJourneys += journeys.length;
  const ids = new Set([currentId]);
  return journeys.map((journey) => {
    const { id } = journey;
    must(isJourneyId(id) && !ids.has(id));
    ids.add(id);
    return { id, endedAt: timestamp(journey.endedAt), ...readJourney(journey, reading) };
  });
}

function readJourney(stored: Fields, reading: Reading): HabitJourney {
  const { version } = reading;
  const { createdDay } = stored;
  const kind = asOneOf(stored.kind, HABIT_KINDS);
  const target = version >= SINCE.target ? stored.target : 90;
  must(validHabitTarget(target) && (version >= SINCE.longTargets || isInitialHabitTarget(target)));
  const setback = readSetback(version >= SINCE.setback ? stored.setback : { kind: "keep" }, target);
  const schedules = readSchedules(stored.schedules);
  must(kind !== null && isHabitDay(createdDay) && schedules[0]?.from === createdDay);
  must(kind !== "abstain" || schedules.at(-1)?.weekdays.length === 7);

  const entries: HabitEntry[] = [];
  const journey = { createdDay, target, setback, kind, schedules, entries };
  const days = new Set<string>();
  for (const item of list(stored.entries, MAX_HABIT_RECORDS)) {
    const fields = record(item);
    const weekday = readWeekday(fields.day, reading);
    const entry = readEntry(fields.day as string, fields, setback, reading);
    must(scheduleOn(journey, entry.day)?.weekdays.includes(weekday) === true);
    days.add(entry.day);
    entries.push(entry);
  }
  must(days.size === entries.length);
  return journey;
}

function readSchedules(stored: unknown): HabitSchedule[] {
  let previous = "";
  return list(stored, MAX_HABIT_SCHEDULES).map((item) => {
    const { from, weekdays } = record(item);
    must(isHabitDay(from) && from > previous && validHabitWeekdays(weekdays));
    previous = from;
    return { from, weekdays: [...weekdays] };
  });
}

function readWeekday(day: unknown, { weekdays }: Reading): number {
  const known = weekdays.get(day);
  if (known !== undefined) return known;
  must(isHabitDay(day));
  const weekday = habitWeekday(day);
  weekdays.set(day, weekday);
  return weekday;
}

function readEntry(day: string, stored: Fields, setback: HabitSetback, reading: Reading): HabitEntry {
  const { version } = reading;
  const { reviewDismissed, backfilled, watchOperationId, previousAttempts } = stored;
  const attempt = readAttempt(stored, setback, reading);
  const entry: HabitEntry = { day, status: attempt.status, note: attempt.note, updatedAt: attempt.updatedAt };
  if (attempt.setbackApplied) entry.setbackApplied = attempt.setbackApplied;
  if (attempt.obstacle) entry.obstacle = attempt.obstacle;
  if (reviewDismissed !== undefined) {
    must(version >= SINCE.reviewDismissed && reviewDismissed === true && entry.status === "unrecorded");
    entry.reviewDismissed = true;
  }
  if (backfilled !== undefined) {
    must(version >= SINCE.backfilled && backfilled === true);
    entry.backfilled = true;
  }
  if (watchOperationId !== undefined) {
    must(version >= SINCE.watchOperationId && isWatchOperationId(watchOperationId));
    entry.watchOperationId = watchOperationId;
  }
  if (previousAttempts !== undefined) {
    must(version >= SINCE.previousAttempts);
    const earlier = list(previousAttempts, MAX_HABIT_ATTEMPTS_PER_DAY - 1);
    if (earlier.length > 0)
      entry.previousAttempts = earlier.map((item) => readAttempt(record(item), setback, reading));
  }
  return entry;
}

/** A miss from before misses carried their own setback takes its journey's. */
function readAttempt(stored: Fields, setback: HabitSetback, reading: Reading): HabitAttempt {
  const { setbackApplied, obstacle } = stored;
  const status = asOneOf(stored.status, HABIT_STATUSES);
  reading.attempts += 1;
  must(status !== null && reading.attempts <= MAX_HABIT_RECORDS);
  const hasDetails = setbackApplied !== undefined || obstacle !== undefined;
  must(!hasDetails || (status === "missed" && reading.version >= SINCE.missDetails));
  const attempt: HabitAttempt = {
    status,
    note: text(stored.note, MAX_HABIT_NOTE_LENGTH),
    updatedAt: timestamp(stored.updatedAt),
  };
  if (status === "missed") {
    attempt.setbackApplied = readSetback(
      setbackApplied === undefined ? setback : setbackApplied,
      MAX_HABIT_TARGET,
    );
  }
  if (obstacle !== undefined) {
    const known = asOneOf(obstacle, HABIT_OBSTACLES);
    must(known !== null);
    attempt.obstacle = known;
  }
  return attempt;
}

function readSetback(stored: unknown, target: number): HabitSetback {
  must(validHabitSetback(stored, target));
  return plainSetback(stored);
}

function must(isSound: boolean): asserts isSound {
  if (!isSound) throw new Error("Invalid habits");
}

function record(value: unknown): Fields {
  const fields = asFields(value);
  must(fields !== null);
  return fields;
}

/** A copy, in which a hole is an `undefined` that the next check refuses. */
function list(value: unknown, most: number): unknown[] {
  must(Array.isArray(value) && value.length <= most);
  return [...value];
}

function text(value: unknown, longest: number): string {
  must(typeof value === "string" && value.length <= longest);
  return value;
}

function timestamp(value: unknown): number {
  const time = asInteger(value, 0, LAST_TIMESTAMP);
  must(time !== null);
  return time;
}
