import { asArray, asFields, parseJson } from "@/core/parse";
import { EMPTY_HABITS_DATA, type HabitsData } from "@/habits/records/habit";
import { parseHabitsData } from "@/habits/records/parseHabitsData";
import { mergeHabitsData } from "@/habits/rules/mergeHabitsData";
import type { KeyValueStore } from "@/platform/keyValue";
import { HABITS_STORAGE_KEY, LEGACY_HABITS_STORAGE_KEY } from "./habitStorage";

const DAMAGED_PREFIX = "@vererazu/habits/damaged";
/** Each habit is written with its id first and its days last. */
const HABIT_START = /(?=\{"id":"h-)/;
const DAY_START = /(?=\{"day":")/;
/** A day may end with the rule of a miss, or with its earlier attempts. */
const DAY_ENDS = ["}", "}}", "}]}", "}}]}"];

/**
 * Only when the user asks: what can still be read of damaged habits, and the newest generation there is. The pieces are found
 * by their keys, since the head may be what is damaged. All texts are first put aside under other keys.
 */
export async function salvageHabits(
  storage: KeyValueStore,
  now = Date.now(),
): Promise<{ data: HabitsData; generation: number }> {
  const keys = (await storage.allKeys()).filter((key) => key.startsWith(HABITS_STORAGE_KEY));
  const texts = await storage.multiGet(keys.length > 0 ? keys : [LEGACY_HABITS_STORAGE_KEY]);
  await storage.multiSet([...texts].map(([key, text]) => [`${DAMAGED_PREFIX}/${now}/${key}`, text ?? ""]));

  const generations = new Map<number, string[]>();
  for (const [key, text] of texts) {
    const [generation = 0, index = 0] = key
      .slice(HABITS_STORAGE_KEY.length + 1)
      .split("/")
      .map(Number);
    const pieces = generations.get(generation) ?? [];
    pieces[index] = text ?? "";
    generations.set(generation, pieces);
  }
  const newestFirst = [...generations.keys()].sort((a, b) => b - a);
  return {
    data: newestFirst
      .map((generation) => readWhatIsSound(generations.get(generation)!.join("")))
      .reduce(mergeHabitsData),
    generation: newestFirst[0]!,
  };
}

function readWhatIsSound(text: string): HabitsData {
  const stored = parseJson(text);
  const whole = parseHabitsData(stored);
  if (whole) return whole;
  const rest = asFields(stored);
  const habits = rest ? (asArray(rest.habits) ?? []) : text.split(HABIT_START).slice(1).map(readHabitText);
  const version = rest?.version ?? Number(/"version":(\d+)/.exec(text)?.[1] ?? EMPTY_HABITS_DATA.version);
  const base = parseHabitsData({ ...rest, habits: [] }) ?? { ...EMPTY_HABITS_DATA, habits: [] };
  const around = { version, reminderMinutes: base.reminderMinutes };
  return (
    habits
      .flatMap((habit) => soundHabit(around, habit) ?? [])
      // In this order of the two, a habit keeps its place.
      .reduce((kept, next) => mergeHabitsData(next, kept), base)
  );
}

/** One habit from where it starts, with those of its days that are whole. */
function readHabitText(text: string): unknown {
  const at = text.lastIndexOf('"entries":[');
  const habit = parseJson(`${text.slice(0, at)}"entries":[]}`);
  const days = text.slice(at).split(DAY_START).slice(1);
  return { ...asFields(habit), entries: days.map(readDayText) };
}

function readDayText(text: string): unknown {
  const open = text.replace(/[\]},]*$/, "");
  return DAY_ENDS.map((end) => parseJson(open + end)).find(Boolean);
}

/** The habit with those of its days that pass the parser alone. */
function soundHabit(around: object, habit: unknown): HabitsData | null {
  const fields = asFields(habit);
  const parse = (entries: unknown) => parseHabitsData({ ...around, habits: [{ ...fields, entries }] });
  const days = new Map(
    (asArray(fields?.entries) ?? [])
      .filter((entry) => parse([entry]))
      .map((entry) => [asFields(entry)!.day, entry]),
  );
  return parse([...days.values()]);
}
