/*
 * Keeps the study plan as JSON under one key and checks it field by field on each read.
 * `readStudyState` hands the text to `parseStudyState`, which throws on a wrong version but drops
 * or defaults smaller faults inside. Text that throws is copied to a second key, and the caller
 * gets the empty state. That copy and the writes of `writeStudyState` pass through one queue,
 * shared by the whole module.
 */
import { createQueue } from "@/core/async/queue";
import { asArray, asFields, asFinite, asInteger, asString, type Fields, parseJson } from "@/core/parse";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";
import {
  type DailyTarget,
  DEFAULT_STUDY_PREFERENCES,
  EMPTY_STUDY_STATE,
  type FreeDayPlan,
  isNewPerDay,
  isStudyMinutes,
  MAX_SAMPLES,
  type StudyPreferences,
  type StudyState,
} from "./studyState";

export const STUDY_PLAN_KEY = "@ostrel/cards/study-plan/v1";

const MAX_COUNT = 100_000;
const MAX_ENTRIES = 1000;

/**
 * Each field falls back alone, so one bad value does not cost the others. A `chapters` that is no
 * list becomes null, which plans all chapters, while an empty list stays empty. An invalid
 * `newPerDay` is left out altogether.
 */
export function parseStudyPreferences(value: unknown): StudyPreferences {
  const fields = asFields(value);
  if (!fields) return DEFAULT_STUDY_PREFERENCES;
  return {
    minutes: isStudyMinutes(fields.minutes) ? fields.minutes : null,
    chapters: asArray(fields.chapters) && parseIds(fields.chapters),
    order: fields.order === "chapters" ? "chapters" : "sequence",
    review: fields.review === "sequence" ? "sequence" : "mixed",
    ...(isNewPerDay(fields.newPerDay) && { newPerDay: fields.newPerDay }),
  };
}

export function parseStudyState(value: unknown): StudyState {
  const fields = asFields(value);
  // The only check that rejects the whole plan; it also catches a value that is no object.
  // `readStudyState` relies on this throw to put the text aside.
  if (fields?.version !== 1) throw new Error("invalid_study_plan");
  const timing = asFields(fields.timing);
  const freeDay = parseFreeDay(fields.freeDay);
  const deferredNew = parseDeferral(fields.deferredNew);
  return {
    version: 1,
    preferences: Object.fromEntries(
      entriesOf(fields.preferences).map(([deckId, given]) => [deckId, parseStudyPreferences(given)]),
    ),
    targets: Object.fromEntries(
      entriesOf(fields.targets).flatMap(([deckId, given]) => {
        const target = parseTarget(given);
        return target ? [[deckId, target]] : [];
      }),
    ),
    timing: { new: parseSamples(timing?.new), review: parseSamples(timing?.review) },
    ...(freeDay && { freeDay }),
    ...(deferredNew && { deferredNew }),
  };
}

/**
 * All or nothing, except for `advanceIds`: one invalid number, day or signature drops the target.
 */
function parseTarget(value: unknown): DailyTarget | null {
  const fields = asFields(value);
  if (!fields) return null;
  const day = parseDay(fields);
  const signature = asString(fields.signature);
  const newTarget = asInteger(fields.newTarget, 0, MAX_COUNT);
  const requiredNew = asInteger(fields.requiredNew, 0, MAX_COUNT);
  const reviewCount = asInteger(fields.reviewCount, 0, MAX_COUNT);
  const newSeconds = parseSeconds(fields.newSeconds);
  const reviewSeconds = parseSeconds(fields.reviewSeconds);
  const reviewDays = asInteger(fields.reviewDays, 0, 2);
  // Compared with null and not by truthiness, because 0 is a valid count.
  if (
    day === null ||
    signature === null ||
    newTarget === null ||
    requiredNew === null ||
    reviewCount === null ||
    newSeconds === null ||
    reviewSeconds === null ||
    reviewDays === null
  ) {
    return null;
  }
  const advanceIds = parseIds(fields.advanceIds);
  return {
    day,
    signature,
    newTarget,
    requiredNew,
    reviewCount,
    advanceIds,
    newSeconds,
    reviewSeconds,
    reviewDays,
  };
}

function parseFreeDay(value: unknown): FreeDayPlan | null {
  const fields = asFields(value);
  const day = fields && parseDay(fields);
  if (!day || typeof fields.backlog !== "boolean" || !asFields(fields.shares)) return null;
  // A bad share is dropped alone, while a bad day or backlog above discards the whole plan for the
  // day.
  const shares = entriesOf(fields.shares).filter(
    (entry): entry is [string, number] => isId(entry[0]) && asInteger(entry[1], 0, MAX_COUNT) !== null,
  );
  return { day, backlog: fields.backlog, shares: Object.fromEntries(shares) };
}

/**
 * A deferral without a usable deck id counts as none.
 */
function parseDeferral(value: unknown): StudyState["deferredNew"] | null {
  const fields = asFields(value);
  const day = fields && parseDay(fields);
  const deckIds = parseIds(fields?.deckIds);
  return day && deckIds.length > 0 ? { day, deckIds } : null;
}

function parseDay(fields: Fields): string | null {
  return typeof fields.day === "string" && /^\d{4}-\d{2}-\d{2}$/.test(fields.day) ? fields.day : null;
}

/**
 * The same 2 to 180 seconds that `addStudyTiming` accepts, so a sample it recorded passes here
 * again.
 */
function parseSeconds(value: unknown): number | null {
  const seconds = asFinite(value);
  return seconds !== null && seconds >= 2 && seconds <= 180 ? seconds : null;
}

/**
 * Filters before it cuts, so bad samples take no places, and cuts from the front, where the oldest
 * are.
 */
function parseSamples(value: unknown): number[] {
  return (asArray(value) ?? [])
    .map(parseSeconds)
    .filter((seconds) => seconds !== null)
    .slice(-MAX_SAMPLES);
}

/**
 * Repeated ids are removed before the cut, and the first appearance decides the order.
 */
function parseIds(value: unknown): string[] {
  return [...new Set((asArray(value) ?? []).filter(isId))].slice(0, 20_000);
}

function isId(value: unknown): value is string {
  return typeof value === "string" && value.length > 0 && value.length < 160;
}

/**
 * Anything but an object gives no entries. The cut comes before the callers' checks, so invalid
 * entries count towards the limit.
 */
function entriesOf(value: unknown): [string, unknown][] {
  return Object.entries(asFields(value) ?? {}).slice(0, MAX_ENTRIES);
}

const writes = createQueue();

/**
 * Rejects only when the storage cannot be read. A damaged plan is put aside, so that the
 * cards can be studied without it.
 */
export async function readStudyState(storage: KeyValueStore = keyValueStore): Promise<StudyState> {
  // Stays outside the `try`: a failed read has to reach the caller and must not pass for a damaged
  // plan.
  const text = await storage.getItem(STUDY_PLAN_KEY);
  if (text === null) return EMPTY_STUDY_STATE;
  try {
    return parseStudyState(parseJson(text));
  } catch {
    await writes(() => storage.setItem(`${STUDY_PLAN_KEY}/damaged`, text));
    return EMPTY_STUDY_STATE;
  }
}

/**
 * The state becomes text only when the queue runs the step, so it must not be changed after the
 * call.
 */
export function writeStudyState(state: StudyState, storage: KeyValueStore = keyValueStore): Promise<void> {
  return writes(() => storage.setItem(STUDY_PLAN_KEY, JSON.stringify(state)));
}
