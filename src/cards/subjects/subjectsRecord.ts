import { isCardDayKey } from "@/cards/content/cardDays";
import { asArray, asFields, asFinite, asOneOf, parseJson } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import { createHeldRecord } from "./heldRecord";
import {
  FREE_SCOPE,
  isCustomSubjectId,
  isDeckKey,
  isLibrarySubjectId,
  isPlaceId,
  SUBJECT_TITLE_MAX,
} from "./subjectIds";

export interface CustomSubject {
  id: string;
  title: string;
  createdAt: number;
  examDate?: string;
}

/** What the user does once an exam date is over. */
const AFTER_EXAM_CHOICES = ["retake", "done", "continue"] as const;
export type AfterExamChoice = (typeof AFTER_EXAM_CHOICES)[number];

interface AfterExam {
  /** The exam that the choice answers; another date makes it void. */
  date: string;
  choice: AfterExamChoice;
}

type ByKey<T> = Readonly<Record<string, T>>;

/** The user's choices; the subjects themselves are derived from these and the decks. */
export interface SubjectsRecord {
  version: 1;
  custom: readonly CustomSubject[];
  /** Own deck to the subject that it was moved into. */
  links: ByKey<string>;
  added: readonly string[];
  removed: readonly string[];
  /** Place to its deck of mistakes. */
  mistakes: ByKey<string>;
  /** Subject to the time at which it was archived. */
  archived: ByKey<number>;
  after: ByKey<AfterExam>;
  /** Decks were moved before: the hint about it is no longer needed. */
  linkHint?: true;
}

export const SUBJECTS_KEY = "@ostrel/cards/subjects/v1";

export const EMPTY_SUBJECTS: SubjectsRecord = {
  version: 1,
  custom: [],
  links: {},
  added: [],
  removed: [],
  mistakes: {},
  archived: {},
  after: {},
};

/** Of each list of subjects; what is beyond it would be dropped at the next start. */
export const MAX_SUBJECTS = 200;
const MAX_ENTRIES = 5000;

/** A valid day, or nothing. */
export function storedDay(value: unknown): string | undefined {
  return isCardDayKey(value) ? value : undefined;
}

export function parseSubjects(text: string | null): SubjectsRecord {
  return (text ? parseRecord(parseJson(text)) : null) ?? EMPTY_SUBJECTS;
}

function parseRecord(value: unknown): SubjectsRecord | null {
  const fields = asFields(value);
  if (fields?.version !== 1) return null;
  const isSubjectPlace = (key: string) => key !== FREE_SCOPE && isPlaceId(key);
  return {
    version: 1,
    custom: parseCustom(fields.custom),
    links: pick(fields.links, isDeckKey, (place) =>
      place !== FREE_SCOPE && isPlaceId(place) ? place : null,
    ),
    added: parseUnits(fields.added),
    removed: parseUnits(fields.removed),
    mistakes: pick(fields.mistakes, isPlaceId, (deckId) => (isDeckKey(deckId) ? deckId : null)),
    archived: pick(fields.archived, isSubjectPlace, parseTime),
    after: pick(fields.after, isSubjectPlace, parseAfter),
    ...(fields.linkHint === true && { linkHint: true as const }),
  };
}

function parseCustom(value: unknown): CustomSubject[] {
  const found = new Map<string, CustomSubject>();
  for (const entry of asArray(value) ?? []) {
    const fields = asFields(entry);
    const id = fields?.id;
    if (!fields || !isCustomSubjectId(id) || found.has(id)) continue;
    const title = typeof fields.title === "string" ? cutText(fields.title.trim(), SUBJECT_TITLE_MAX) : "";
    const createdAt = parseTime(fields.createdAt);
    const examDate = storedDay(fields.examDate);
    if (title && createdAt) found.set(id, { id, title, createdAt, ...(examDate && { examDate }) });
  }
  return [...found.values()].slice(0, MAX_SUBJECTS);
}

function parseTime(value: unknown): number | null {
  const time = Math.round(asFinite(value) ?? 0);
  return time > 0 ? time : null;
}

function parseAfter(value: unknown): AfterExam | null {
  const fields = asFields(value);
  const date = storedDay(fields?.date);
  const choice = asOneOf(fields?.choice, AFTER_EXAM_CHOICES);
  return date && choice ? { date, choice } : null;
}

function parseUnits(value: unknown): string[] {
  return [...new Set((asArray(value) ?? []).filter(isLibrarySubjectId))].slice(0, MAX_SUBJECTS);
}

function pick<T>(
  value: unknown,
  isKey: (key: string) => boolean,
  parse: (value: unknown) => T | null,
): Record<string, T> {
  const kept: [string, T][] = [];
  for (const [key, given] of Object.entries(asFields(value) ?? {}).slice(0, MAX_ENTRIES)) {
    const parsed = isKey(key) ? parse(given) : null;
    if (parsed !== null) kept.push([key, parsed]);
  }
  return Object.fromEntries(kept);
}

const record = createHeldRecord<SubjectsRecord>({
  key: SUBJECTS_KEY,
  empty: EMPTY_SUBJECTS,
  parse: parseRecord,
  isInBackup: true,
});

export const readSubjectsRecord = record.read;
export const currentSubjectsRecord = record.held.get;
export const subscribeSubjectsRecord = record.held.subscribe;
export const heldSubjectsRecord = record.held;
export const changeSubjects = record.change;
export const updateSubjects = record.update;
