import { EMPTY_HABITS_DATA, type Habit, type HabitsData, isLiveHabit } from "@/habits/records/habit";
import { assertHabitCapacity } from "@/habits/records/habitCapacity";
import { parseHabitsData } from "@/habits/records/parseHabitsData";

/** A habit never changes in place, so a tap on one does not pay for the years of all the others. */
const checkedTexts = new WeakMap<Habit, string>();

/** The JSON of what the parser makes of the data: only what could be read again gets a text. */
export function serializeHabits(data: HabitsData): string {
  assertHabitCapacity(data);
  const withoutDays = data.habits.map((habit) =>
    isLiveHabit(habit) ? { ...habit, entries: [], archivedJourneys: undefined } : habit,
  );
  const outline = JSON.stringify({ ...checked({ ...data, habits: withoutDays }), habits: [] });
  const at = outline.indexOf('"habits":[') + '"habits":['.length;
  const habits = data.habits.filter(isLiveHabit).flatMap((habit) => [",", habitText(habit)]);
  // Joined in one go: every further step would copy megabytes.
  return [outline.slice(0, at), ...habits.slice(1), outline.slice(at)].join("");
}

function habitText(habit: Habit): string {
  const text =
    checkedTexts.get(habit) ?? JSON.stringify(checked({ ...EMPTY_HABITS_DATA, habits: [habit] }).habits[0]);
  checkedTexts.set(habit, text);
  return text;
}

function checked(data: HabitsData): HabitsData {
  const parsed = parseHabitsData(data);
  if (!parsed) throw new Error("Invalid habit data");
  return parsed;
}
