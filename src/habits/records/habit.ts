import { asFields, asInteger } from "@/core/parse";
import type { LocalDayKey } from "@/core/time/days";

export const HABIT_KINDS = ["build", "reduce", "abstain"] as const;
export const HABIT_STATUSES = ["success", "missed", "unrecorded"] as const;
/** In the order in which they are offered. */
export const HABIT_OBSTACLES = ["tired", "forgot", "time", "mood", "emergency"] as const;
/** What a new habit may aim at; a completed journey then grows by one step at a time. */
export const HABIT_TARGETS = [30, 60, 90] as const;
export const HABIT_TARGET_STEP = 30;
export const MAX_HABIT_TARGET = 39_990;
export const MAX_HABIT_TITLE_LENGTH = 80;
export const MAX_HABIT_GOAL_LENGTH = 200;
export const MAX_HABIT_NOTE_LENGTH = 240;
export const MAX_HABIT_BACKFILL_DAYS = 7;
export const DEFAULT_HABIT_REMINDER_MINUTES = 20 * 60;
export const EVERY_WEEKDAY: readonly number[] = [0, 1, 2, 3, 4, 5, 6];
/** The journey that a habit begins with has no id of its own. */
export const INITIAL_JOURNEY_ID = "initial";

export type HabitKind = (typeof HABIT_KINDS)[number];
export type HabitStatus = (typeof HABIT_STATUSES)[number];
export type HabitResult = Exclude<HabitStatus, "unrecorded">;
export type HabitObstacle = (typeof HABIT_OBSTACLES)[number];
/** What a missed day does to the credit. */
export type HabitSetback = { kind: "keep" | "reset" } | { kind: "deduct"; days: number };

export interface HabitSchedule {
  from: LocalDayKey;
  /** Sunday is 0. */
  weekdays: readonly number[];
}

export interface HabitAttempt {
  status: HabitStatus;
  note: string;
  updatedAt: number;
  /** Fixed when the miss is recorded, so that a later change of the rule leaves the past alone. */
  setbackApplied?: HabitSetback;
  obstacle?: HabitObstacle;
}

/** One day, with its current attempt. */
export interface HabitEntry extends HabitAttempt {
  day: LocalDayKey;
  /** Taken out of the review without an answer. */
  reviewDismissed?: true;
  /** Filled in as a success when the habit was created. */
  backfilled?: true;
  watchOperationId?: string;
  /** Only stored data brings these; recording never adds one. */
  previousAttempts?: readonly HabitAttempt[];
}

/** What a habit's current journey and its archived ones have in common. */
export interface HabitJourney {
  createdDay: LocalDayKey;
  target: number;
  setback: HabitSetback;
  kind: HabitKind;
  /** Ascending; the first begins on `createdDay`. */
  schedules: readonly HabitSchedule[];
  /** In no order; each lies on a due day. */
  entries: readonly HabitEntry[];
}

export interface ArchivedHabitJourney extends HabitJourney {
  id: string;
  endedAt: number;
}

export interface Habit extends HabitJourney {
  id: string;
  title: string;
  goal: string;
  /** Of the definition or the journey; recording a day leaves it. */
  updatedAt: number;
  deletedAt: number | null;
  reminderEnabled: boolean;
  /** In place of the shared time. */
  reminderMinutes?: number;
  /** Open days up to this one no longer prompt for a review. */
  reviewDeferredThrough?: LocalDayKey;
  journeyId?: string;
  archivedJourneys?: readonly ArchivedHabitJourney[];
}

/** Keeps a deleted habit from coming back with a backup. */
export interface HabitTombstone {
  id: string;
  deletedAt: number;
}

/** Never changed in place: an operation that returns the very same record has changed nothing. */
export interface HabitsData {
  version: 10;
  reminderMinutes: number;
  habits: readonly Habit[];
  deletedHabits?: readonly HabitTombstone[];
}

export const EMPTY_HABITS_DATA: HabitsData = {
  version: 10,
  reminderMinutes: DEFAULT_HABIT_REMINDER_MINUTES,
  habits: [],
};

export const isLiveHabit = (habit: Habit) => habit.deletedAt === null;

export function findLiveHabit(data: HabitsData, id: string): Habit | undefined {
  return data.habits.find((habit) => habit.id === id && isLiveHabit(habit));
}

export function habitJourneyId(habit: Habit): string {
  return habit.journeyId ?? INITIAL_JOURNEY_ID;
}

/** The current journey first. */
export function habitJourneys(habit: Habit): HabitJourney[] {
  return [habit, ...(habit.archivedJourneys ?? [])];
}

export function journeyFields(journey: HabitJourney): HabitJourney {
  const { createdDay, target, setback, kind, schedules, entries } = journey;
  return { createdDay, target, setback, kind, schedules, entries };
}

export function latestWeekdays({ schedules }: HabitJourney): readonly number[] {
  return schedules[schedules.length - 1]!.weekdays;
}

/** In order, the current one last. */
export function habitAttempts(entry: HabitEntry): HabitAttempt[] {
  const { status, note, updatedAt, setbackApplied, obstacle, previousAttempts } = entry;
  const current: HabitAttempt = { status, note, updatedAt };
  if (setbackApplied) current.setbackApplied = setbackApplied;
  if (obstacle) current.obstacle = obstacle;
  return previousAttempts ? [...previousAttempts, current] : [current];
}

export function currentAttemptIndex(entry: HabitEntry | undefined): number {
  return entry?.previousAttempts?.length ?? 0;
}

export function hasAttempt(entry: HabitEntry | undefined, status: HabitStatus): boolean {
  if (!entry) return false;
  return entry.status === status || (entry.previousAttempts?.some((a) => a.status === status) ?? false);
}

/** Whether the day's current attempt is an answer. */
export function isAnswered(entry: HabitEntry | undefined): boolean {
  return entry !== undefined && entry.status !== "unrecorded";
}

/** Without the fields that its kind doesn't have. */
export function plainSetback(setback: HabitSetback): HabitSetback {
  return setback.kind === "deduct" ? { kind: "deduct", days: setback.days } : { kind: setback.kind };
}

export function validHabitTarget(value: unknown): value is number {
  const target = asInteger(value, HABIT_TARGET_STEP, MAX_HABIT_TARGET);
  return target !== null && target % HABIT_TARGET_STEP === 0;
}

export function isInitialHabitTarget(value: unknown): value is number {
  return HABIT_TARGETS.some((target) => target === value);
}

export function nextHabitTarget(target: number): number | undefined {
  return validHabitTarget(target) && target < MAX_HABIT_TARGET ? target + HABIT_TARGET_STEP : undefined;
}

export function validHabitWeekdays(value: unknown): value is number[] {
  if (!Array.isArray(value) || value.length === 0) return false;
  return EVERY_WEEKDAY.filter((weekday) => value.includes(weekday)).length === value.length;
}

export function validHabitSetback(value: unknown, target: number): value is HabitSetback {
  const { kind, days } = asFields(value) ?? {};
  return kind === "keep" || kind === "reset" || (kind === "deduct" && asInteger(days, 1, target) !== null);
}

export function isMinuteOfDay(value: unknown): value is number {
  return asInteger(value, 0, 24 * 60 - 1) !== null;
}

const idForm =
  (form: RegExp) =>
  (value: unknown): value is string =>
    typeof value === "string" && form.test(value);

export const isHabitId = idForm(/^h-[A-Za-z0-9-]{1,80}$/);
export const isJourneyId = idForm(/^(initial|j-[A-Za-z0-9-]{1,80})$/);
export const isWatchOperationId = idForm(/^habit-[A-Za-z0-9-]{1,80}$/);
