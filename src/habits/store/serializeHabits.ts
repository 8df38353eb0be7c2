import { EMPTY_HABITS_DATA, type Habit, type HabitsData, isLiveHabit } from "@/habits/records/habit";
import { assertHabitCapacity } from "@/habits/records/habitCapacity";
import { parseHabitsData } from "@/habits/records/parseHabitsData";

const PREPARE_PAUSE_MS = 30;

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

/** Makes the texts ahead, one habit at a time, or the first tap would pay for them all. Answers how to stop. */
export function prepareHabitTexts({ habits }: HabitsData): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  function prepareNext() {
    const habit = habits.find((one) => isLiveHabit(one) && !checkedTexts.has(one));
    if (!habit) return;
    timer = setTimeout(() => {
      habitText(habit);
      prepareNext();
    }, PREPARE_PAUSE_MS);
  }
  prepareNext();
  return () => clearTimeout(timer);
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
