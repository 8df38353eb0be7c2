/*
 * Reads stored encouragement memories strictly and writes them back through one record. A single
 * malformed memory makes the parser refuse the whole history, so a caller never gets a list with
 * holes in it.
 */
import { asArray, asFields, asOneOf, asString } from "@/core/parse";
import { createStrictRecord } from "@/core/storage/record";
import { MAX_HABITS } from "@/habits/records/habitCapacity";
import {
  ENCOURAGEMENT_IDS,
  type HabitEncouragementMemory,
  REMEMBERED_ENCOURAGEMENTS,
} from "@/habits/rules/chooseHabitEncouragement";

export const HABIT_ENCOURAGEMENT_KEY = "@vererazu/habit-encouragement-v1";

function parseMemory(stored: unknown): HabitEncouragementMemory | null {
  const fields = asFields(stored) ?? {};
  const { halfwayShown } = fields;
  const id = asString(fields.id);
  const journeyId = asString(fields.journeyId);
  // Anything but an array ends as undefined here and is refused below, while an empty list passes.
  const recent = asArray(fields.recent)?.map((message) => asOneOf(message, ENCOURAGEMENT_IDS));
  if (!id || !journeyId || typeof halfwayShown !== "boolean") return null;
  if (!recent?.every((message) => message !== null) || recent.length > REMEMBERED_ENCOURAGEMENTS) return null;
  return { id, journeyId, halfwayShown, recent };
}

function parseHistory(stored: unknown): HabitEncouragementMemory[] | null {
  const { version, habits } = asFields(stored) ?? {};
  const memories = asArray(habits)?.map(parseMemory);
  if (version !== 1 || !memories?.every((memory) => memory !== null) || memories.length > MAX_HABITS)
    return null;
  // Two memories with one id give a set of 1 against a length of 2, and the history is refused.
  return new Set(memories.map(({ id }) => id)).size === memories.length ? memories : null;
}

/** The habit that was celebrated last stands last. */
const history = createStrictRecord<HabitEncouragementMemory[]>({
  key: HABIT_ENCOURAGEMENT_KEY,
  empty: () => [],
  parse: parseHistory,
  // Cutting from the front drops the habits celebrated longest ago, and keeps the list within the
  // length that the parser accepts.
  serialize: (memories) => ({ version: 1, habits: memories.slice(-MAX_HABITS) }),
  invalidCode: "Invalid habit encouragement history",
  isExpendable: true,
});

export const loadHabitEncouragementHistory = history.read;
export const persistHabitEncouragementHistory = history.write;
