import { EMPTY_HABITS_DATA, EVERY_WEEKDAY, type Habit, type HabitEntry, type HabitsData } from "./habit";
import { shiftHabitDay } from "./habitDays";

/** A Monday. */
export const FIRST_DAY = "2026-03-02";

/** So many days after the first. */
export const day = (index: number) => shiftHabitDay(FIRST_DAY, index);

/**
 * A habit with a letter for each of its first days: s a success, m a miss under the habit's rule,
 * u an entry without an answer, x a success and then a miss, and anything else no entry.
 */
export function testHabit(days = "", fields: Partial<Habit> & { weekdays?: number[] } = {}): Habit {
  const { weekdays = EVERY_WEEKDAY, createdDay = FIRST_DAY, setback = { kind: "keep" }, ...rest } = fields;
  const success = { status: "success", note: "", updatedAt: 1 } as const;
  const miss = { ...success, status: "missed", setbackApplied: setback } as const;
  const attempts: Record<string, Omit<HabitEntry, "day">> = {
    s: success,
    m: miss,
    u: { ...success, status: "unrecorded" },
    x: { ...miss, previousAttempts: [success] },
  };
  return {
    id: "h-read",
    title: "قراءة",
    goal: "",
    kind: "build",
    createdDay,
    target: 30,
    setback,
    updatedAt: 1,
    deletedAt: null,
    reminderEnabled: false,
    schedules: [{ from: createdDay, weekdays }],
    entries: [...days].flatMap((letter, index) => {
      const attempt = attempts[letter];
      return attempt ? [{ day: shiftHabitDay(createdDay, index), ...attempt }] : [];
    }),
    ...rest,
  };
}

export function testData(...habits: Habit[]): HabitsData {
  return { ...EMPTY_HABITS_DATA, habits };
}
