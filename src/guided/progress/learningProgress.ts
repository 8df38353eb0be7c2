/*
 * Converts lesson progress between the map used in memory and the plain, versioned object that is
 * stored and backed up. Both readers share one check of version and shape, then part ways: a
 * stored record is mended entry by entry, while a backup is taken whole or refused.
 */
import { asFields, asFinite, asInteger } from "@/core/parse";
import { contentId } from "@/guided/catalog/contentValues";

export interface LessonProgress {
  completed: boolean;
  /** Milliseconds; 0 for never. */
  lastOpenedAt: number;
}

export type ProgressMap = ReadonlyMap<string, LessonProgress>;

/** The stored record, and the backup's part. */
export interface LearningProgress {
  version: 1;
  lessons: Record<string, LessonProgress>;
}

export const EMPTY_LEARNING_BACKUP: LearningProgress = { version: 1, lessons: {} };

/**
 * A stored record is cut after this many entries; a backup with more is refused.
 */
const MOST_LESSONS = 5000;
const END_OF_YEAR_9999 = 253_402_300_799_999;
/**
 * A backup is gathered in a plain object, where assigning to __proto__ would set the prototype and
 * add no entry. The stored record is read into a Map, where these are keys like others.
 */
const RESERVED_KEYS = ["__proto__", "constructor", "prototype"];

export function toLearningProgress(progress: ProgressMap): LearningProgress {
  return { version: 1, lessons: Object.fromEntries(progress) };
}

function entriesOf(value: unknown): [string, unknown][] | null {
  const fields = asFields(value);
  const lessons = fields?.version === 1 ? asFields(fields.lessons) : null;
  return lessons && Object.entries(lessons);
}

/** Keeps whatever can be used of the stored record. */
export function parseLearningProgress(value: unknown): ProgressMap {
  const progress = new Map<string, LessonProgress>();
  for (const [id, stored] of entriesOf(value)?.slice(0, MOST_LESSONS) ?? []) {
    const entry = asFields(stored);
    if (!entry || !contentId(id)) continue;
    // A missing or unusable time becomes 0, and so does a negative one. Only true itself counts as
    // completed, so "yes" reads as false.
    const lastOpenedAt = Math.max(0, asFinite(entry.lastOpenedAt) ?? 0);
    progress.set(id, { completed: entry.completed === true, lastOpenedAt });
  }
  return progress;
}

/** One bad entry refuses the whole part. */
export function parseLearningProgressBackup(value: unknown): LearningProgress | null {
  const entries = entriesOf(value);
  if (!entries || entries.length > MOST_LESSONS) return null;
  const lessons: LearningProgress["lessons"] = {};
  for (const [id, sent] of entries) {
    const { completed, lastOpenedAt: time } = asFields(sent) ?? {};
    const lastOpenedAt = asInteger(time, 0, END_OF_YEAR_9999);
    if (!contentId(id) || RESERVED_KEYS.includes(id)) return null;
    if (typeof completed !== "boolean" || lastOpenedAt === null) return null;
    lessons[id] = { completed, lastOpenedAt };
  }
  return { version: 1, lessons };
}

/** What is on the device wins. */
export function mergeLearningProgress(current: ProgressMap, incoming: ProgressMap): ProgressMap {
  // A Map keeps the last value given for a key, so the device's entries have to come second.
  return new Map([...incoming, ...current]);
}
