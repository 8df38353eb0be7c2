/*
 * Turns a user's changes to habits into new HabitsData: saving a draft, recording a day, starting
 * over, extending and deleting. The operations leave their input as it was and refuse by throwing,
 * so a caller still holds its former data after a refusal. Today is derived from the clock passed
 * in. Progress is not stored but replayed from the entries, which is why a miss carries the
 * setback it was recorded under and why changing the rule first writes the old one into past
 * misses. Restarting and extending also take the journey id or target the caller last saw, and
 * refuse when it has moved on.
 */
import { asInteger } from "@/core/parse";
import type { LocalDayKey } from "@/core/time/days";
import {
  currentAttemptIndex,
  EMPTY_HABITS_DATA,
  findLiveHabit,
  type Habit,
  HABIT_OBSTACLES,
  HABIT_STATUSES,
  type HabitAttempt,
  type HabitEntry,
  habitJourneyId,
  type HabitObstacle,
  type HabitsData,
  type HabitStatus,
  isInitialHabitTarget,
  isLiveHabit,
  journeyFields,
  latestWeekdays,
  MAX_HABIT_NOTE_LENGTH,
  nextHabitTarget,
  plainSetback,
} from "@/habits/records/habit";
import { HabitCapacityError, MAX_HABIT_DELETIONS, MAX_HABITS } from "@/habits/records/habitCapacity";
import { habitDate, habitDay, isHabitDay, shiftHabitDay } from "@/habits/records/habitDays";
import { isHabitDue } from "@/habits/records/habitSchedule";
import { parseHabitsData } from "@/habits/records/parseHabitsData";
import { firstHabitJourney, type HabitDraft, sortedWeekdays, validHabitDraft } from "./habitDraft";
import { habitAttemptOn, habitEntryOn } from "./habitEvents";
import { habitProgressState, isHabitComplete } from "./habitProgress";

/**
 * What may accompany a recording beyond its status and note. Each field fits a single status, and
 * recordHabitDay throws when it comes with another.
 */
export interface HabitRecordOptions {
  /**
   * Only with a miss. Left out, the obstacle of the attempt being replaced is kept.
   */
  obstacle?: HabitObstacle;
  /**
   * Only with an unrecorded day before today, since today can still be answered.
   */
  reviewDismissed?: boolean;
}

/** The other habits keep their identity, so nothing about them is worked out or drawn again. */
export function withHabit(data: HabitsData, changed: Habit): HabitsData {
  // Habits are matched by id and keep their places in the list; an id that is not there changes
  // none of them.
  return { ...data, habits: data.habits.map((habit) => (habit.id === changed.id ? changed : habit)) };
}

/** Creates the habit, or edits it when the id is known. */
export function saveHabitDraft(
  data: HabitsData,
  draft: HabitDraft,
  id: string,
  now = new Date(),
): HabitsData {
  // Validity comes first because the code below trims and stores the fields without checking them
  // again.
  if (!validHabitDraft(draft)) throw new Error("Invalid habit draft");
  const saved = data.habits.find((habit) => habit.id === id);
  // A deletion shows either as a mark on the habit itself or as a tombstone left after its
  // removal. Both block the id, so an editor left open cannot bring the habit back.
  if ((saved && !isLiveHabit(saved)) || data.deletedHabits?.some((tombstone) => tombstone.id === id)) {
    throw new Error("Deleted habit");
  }
  // The default applies only to undefined, so an absent value keeps the saved time, null means no
  // time of its own, and 0 stays 0.
  const { privateReminderMinutes = saved?.reminderMinutes ?? null } = draft;
  const definition = {
    title: draft.title.trim(),
    goal: draft.goal.trim(),
    reminderEnabled: draft.reminderEnabled,
    ...(privateReminderMinutes !== null && { reminderMinutes: privateReminderMinutes }),
    updatedAt: now.getTime(),
  };
  // A time that was only tried out, or that is the habit's own, moves nobody else's reminder.
  const changesShared = draft.reminderEnabled && privateReminderMinutes === null;
  // Without a time in the draft the shared one stays as it is.
  const timed = changesShared
    ? { ...data, reminderMinutes: draft.reminderMinutes ?? data.reminderMinutes }
    : data;

  if (saved) {
    // Raising the target has conditions and side effects of its own, such as dismissing the days
    // since completion, which a plain save would skip.
    if (draft.target !== saved.target) throw new Error("Use journey extension to change a saved target");
    if (draft.backfillDays) throw new Error("Backfill is only available when creating a habit");
    // The old time is taken out here because the definition leaves the field out when there is
    // none; spread in with the rest, it would survive its own removal.
    const { reminderMinutes: _replaced, ...kept } = saved;
    const today = habitDay(now);
    const weekdays = sortedWeekdays(draft);
    // It was made while the device's clock was ahead, and would wait for that day.
    const isAhead = saved.createdDay > today;
    // Creation day and schedules are worked out before the entries, because the filter below must
    // judge the days by the new plan and not by the saved one.
    const plan = {
      createdDay: isAhead ? today : saved.createdDay,
      schedules: isAhead ? [{ from: today, weekdays }] : rescheduled(saved, weekdays, today),
    };
    // The spreads go from oldest to newest: the definition and plan must come after the kept
    // fields to override them.
    return withHabit(timed, {
      ...kept,
      ...definition,
      ...plan,
      kind: draft.kind,
      setback: plainSetback(draft.setback),
      // What that clock let the user record ahead may lie on a day that is no longer due.
      entries: entriesWithOwnSetbacks(saved).filter(({ day }) => day <= today || isHabitDue(plan, day)),
    });
  }
  if (!isInitialHabitTarget(draft.target)) throw new Error("Choose an initial habit target");
  // Habits marked as deleted take up no place, so only live ones are counted.
  if (data.habits.filter(isLiveHabit).length >= MAX_HABITS) throw new HabitCapacityError();
  const journey = firstHabitJourney(draft, habitDay(now), now.getTime());
  return { ...timed, habits: [...data.habits, { id, ...definition, deletedAt: null, ...journey }] };
}

/** A day that has an entry must stay due, so new weekdays then begin tomorrow. */
function rescheduled(habit: Habit, weekdays: number[], today: LocalDayKey): Habit["schedules"] {
  // Equal weekdays return the very same schedules, so renaming a habit does not add a schedule.
  if (weekdays.join() === latestWeekdays(habit).join()) return habit.schedules;
  // With an entry on Monday, a change made that Monday to Fridays only starts on Tuesday;
  // otherwise the entry would lie on a day that is not due.
  const from = habitEntryOn(habit, today) ? shiftHabitDay(today, 1) : today;
  // Schedules starting on or after the new one are dropped. That removes a change still waiting
  // for tomorrow and keeps the start days distinct.
  return [...habit.schedules.filter((schedule) => schedule.from < from), { from, weekdays }];
}

/**
 * Writes the habit's present rule into the misses that lack one. It must be given the habit as
 * saved, before the new setback is applied, since the replay uses the habit's current rule for
 * such misses and would otherwise recount the past.
 */
function entriesWithOwnSetbacks({ entries, setback }: Habit): HabitEntry[] {
  // Attempts that already carry a setback, or are no misses, come back as the same object.
  const fixed = <T extends HabitAttempt>(attempt: T): T =>
    attempt.status === "missed" && !attempt.setbackApplied
      ? { ...attempt, setbackApplied: setback }
      : attempt;
  // Earlier attempts of a day are replayed as well, so they are fixed before the entry that holds
  // them.
  return entries.map((entry) =>
    fixed(entry.previousAttempts ? { ...entry, previousAttempts: entry.previousAttempts.map(fixed) } : entry),
  );
}

/** Replaces one attempt of the day, the current one unless another is named; it never adds one. */
export function recordHabitDay(
  data: HabitsData,
  id: string,
  day: LocalDayKey,
  status: HabitStatus,
  note = "",
  now = new Date(),
  attemptIndex?: number,
  expectedJourneyId?: string,
  { obstacle, reviewDismissed }: HabitRecordOptions = {},
): HabitsData {
  const habit = findLiveHabit(data, id);
  // Checked before everything else, so that a screen still showing an ended journey gets this
  // error and not a general one.
  if (expectedJourneyId !== undefined && (!habit || habitJourneyId(habit) !== expectedJourneyId)) {
    throw new Error("Habit journey changed");
  }
  const today = habitDay(now);
  // Day keys compare correctly as strings because they run from year to day. The note's length is
  // measured before trimming, so surrounding spaces count.
  if (
    !habit ||
    !isHabitDay(day) ||
    day > today ||
    !isHabitDue(habit, day) ||
    !HABIT_STATUSES.includes(status) ||
    note.length > MAX_HABIT_NOTE_LENGTH
  )
    throw new Error("Invalid habit entry");
  if (obstacle !== undefined && (status !== "missed" || !HABIT_OBSTACLES.includes(obstacle))) {
    throw new Error("Invalid obstacle");
  }
  if (reviewDismissed && (status !== "unrecorded" || day === today)) {
    throw new Error("Only past unrecorded days may leave review");
  }
  const old = habitEntryOn(habit, day);
  const current = currentAttemptIndex(old);
  // Without an index the current attempt is meant. The upper bound is that same attempt, so a day
  // with one attempt accepts 0 and refuses 1.
  const index = asInteger(attemptIndex ?? current, 0, current);
  if (index === null) throw new Error("Invalid habit attempt");

  const attempt: HabitAttempt = { status, note: note.trim(), updatedAt: now.getTime() };
  if (status === "missed") {
    const replaced = habitAttemptOn(habit, day, index);
    // Recording a miss again keeps the rule it first fell under; only a fresh miss, or one that
    // carried no rule, takes the habit's present one.
    attempt.setbackApplied = replaced?.setbackApplied ?? habit.setback;
    const reason = obstacle ?? replaced?.obstacle;
    if (reason) attempt.obstacle = reason;
  }
  // The current attempt is stored on the entry itself and earlier ones in a list beside it, hence
  // the two ways. Replacing the current one builds the entry anew: only the backfill mark and the
  // earlier attempts are carried over, so a former obstacle, setback or dismissal goes.
  const entry: HabitEntry =
    old && index < current
      ? withPreviousAttempt(old, index, attempt)
      : {
          day,
          ...attempt,
          ...(reviewDismissed && { reviewDismissed }),
          ...(old?.backfilled && { backfilled: true }),
          ...(old?.previousAttempts && { previousAttempts: old.previousAttempts }),
        };
  // The old entry is recognised by identity, which works because looking it up returns the stored
  // object. The new one goes to the end whatever its day, since readers sort the entries
  // themselves.
  return withHabit(data, { ...habit, entries: [...habit.entries.filter((other) => other !== old), entry] });
}

/** The habit as it would stand after the recording; nothing when that would be refused. */
export function tryRecordHabitDay(
  habit: Habit,
  day: LocalDayKey,
  status: HabitStatus,
  today: LocalDayKey,
  attemptIndex?: number,
): Habit | undefined {
  try {
    // A data set holding just this habit is enough, as recording consults no other habit.
    const alone = { ...EMPTY_HABITS_DATA, habits: [habit] };
    return recordHabitDay(alone, habit.id, day, status, "", habitDate(today), attemptIndex).habits[0];
  } catch {
    // Whatever was thrown, the caller only learns that the recording would not go through.
    return undefined;
  }
}

function withPreviousAttempt(entry: HabitEntry, index: number, attempt: HabitAttempt): HabitEntry {
  // The watch operation id belongs to the entry as it was, so it is not carried into the edited
  // one.
  const { watchOperationId: _outdated, ...kept } = entry;
  // The copy made by with leaves the stored list untouched. It throws for an index outside the
  // list, so the caller passes only indexes below the current attempt.
  return { ...kept, previousAttempts: entry.previousAttempts?.with(index, attempt) };
}

/**
 * Ends the current journey and begins an empty one in the same habit. The credit needs no
 * resetting, because a replay of no entries gives 0.
 */
export function restartHabitJourney(
  data: HabitsData,
  id: string,
  expectedJourneyId: string,
  journeyId: string,
  firstDay: LocalDayKey,
  now = new Date(),
): HabitsData {
  const habit = findLiveHabit(data, id);
  // The first day must still be today, so a confirmation left open past midnight is refused. The
  // new id must differ from the current journey's and from the archived ones, since journeys are
  // told apart by id.
  if (
    !habit ||
    habitJourneyId(habit) !== expectedJourneyId ||
    !isHabitDay(firstDay) ||
    firstDay !== habitDay(now) ||
    firstDay < habit.createdDay ||
    journeyId === expectedJourneyId ||
    habit.archivedJourneys?.some((journey) => journey.id === journeyId)
  )
    throw new Error("Habit cannot be restarted");
  // The deferral of the review belonged to the journey that ends, so it is not passed on to the
  // new one.
  const { reviewDeferredThrough: _ended, archivedJourneys = [], ...kept } = habit;
  const ended = { id: expectedJourneyId, endedAt: now.getTime(), ...journeyFields(habit) };
  // Target, setback and kind arrive through the kept fields. The schedules shrink to the latest
  // weekdays, starting on the first day, because older ones describe days before this journey.
  const restarted = withHabit(data, {
    ...kept,
    journeyId,
    archivedJourneys: [...archivedJourneys, ended],
    createdDay: firstDay,
    updatedAt: now.getTime(),
    schedules: [{ from: firstDay, weekdays: [...latestWeekdays(habit)] }],
    entries: [],
  });
  // The archive grows with every restart, so the result is parsed before it is handed out; data
  // the parser rejects is reported as a lack of capacity.
  if (!parseHabitsData(restarted)) throw new HabitCapacityError();
  return restarted;
}

export function extendHabitJourney(
  data: HabitsData,
  id: string,
  expectedTarget: number,
  now = new Date(),
): HabitsData {
  const habit = findLiveHabit(data, id);
  const target = nextHabitTarget(expectedTarget);
  // The expected target makes a repeated call harmless: after the first extension the habit's
  // target no longer matches, and the second call throws.
  if (habit?.target !== expectedTarget || target === undefined || !isHabitComplete(habit, habitDay(now))) {
    throw new Error("Habit is not ready for this extension");
  }
  // The days off are worked out from the habit before its target is raised. Against the new target
  // it would no longer be complete, and no day would be found.
  const entries = [...habit.entries, ...daysOffSinceCompletion(habit, now)];
  return withHabit(data, { ...habit, target, entries, updatedAt: now.getTime() });
}

/** Nobody was asked about the days since the journey's end, so they do not wait for an answer. */
function daysOffSinceCompletion(habit: Habit, now: Date): HabitEntry[] {
  const today = habitDay(now);
  const entries: HabitEntry[] = [];
  // Starts on the day after completion. Without a completion day it would start tomorrow, and the
  // loop would add nothing.
  let day = shiftHabitDay(habitProgressState(habit, today).completedDay ?? today, 1);
  // Today is left out, as it can still be recorded. Completed on day 29 and extended on day 75, a
  // daily habit gets 45 entries, for days 30 to 74.
  for (; day < today; day = shiftHabitDay(day, 1)) {
    // Rest days must have no entry, and a day that has one keeps what the user recorded.
    if (!isHabitDue(habit, day) || habitEntryOn(habit, day)) continue;
    entries.push({ day, status: "unrecorded", note: "", updatedAt: now.getTime(), reviewDismissed: true });
  }
  return entries;
}

export function deleteHabitData(data: HabitsData, id: string, deletedAt = Date.now()): HabitsData {
  const habits = data.habits.filter((habit) => habit.id !== id);
  // An unknown id returns the same object and leaves no tombstone.
  if (habits.length === data.habits.length) return data;
  // A tombstone already there for this id is replaced, so an id occurs once and does not use up
  // two places.
  const others = (data.deletedHabits ?? []).filter((tombstone) => tombstone.id !== id);
  // At the limit the deletion is refused, because dropping an old tombstone would make that id
  // usable again.
  if (others.length >= MAX_HABIT_DELETIONS) throw new HabitCapacityError();
  return { ...data, habits, deletedHabits: [...others, { id, deletedAt }] };
}
