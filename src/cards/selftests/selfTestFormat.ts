/*
 * Sets the shape and limits of tests and turns unknown JSON into typed summaries and contents. A
 * fault in a required field drops the whole entry, while parts such as passages or option notes
 * can go missing alone. Passages are parsed before questions, because a question may only refer to
 * a passage that was kept. Server replies and cached files go through the same parsers, so
 * whatever these produce must also be accepted when it is read again.
 */
import { parseCardImage } from "@/cards/content/cardMedia";
import { isValidChapterId } from "@/cards/content/chapters";
import type { CardImage } from "@/cards/content/types";
import { isPackId, isRevision } from "@/cards/packs/packIds";
import { PREMIUM_STATES, type PremiumState } from "@/cards/packs/premiumState";
import { shortText } from "@/cards/packs/shortText";
import { uniqueBy } from "@/cards/packs/uniqueBy";
import { asArray, asFields, asInteger, asOneOf } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";

/**
 * The text limits count characters; `options`, `questions` and `tests` count entries, and
 * `minutes` is a duration.
 */
export const SELF_TEST_LIMITS = {
  title: 80,
  question: 600,
  option: 300,
  options: 6,
  explain: 1000,
  optionNote: 300,
  passage: 3000,
  questions: 100,
  minutes: 240,
  tests: 500,
} as const;

const MAX_PASSAGES = 50;

/** Question counts of a quick test; the first is the default. */
export const QUICK_TEST_LENGTHS = [5, 10, 15] as const;
export const QUICK_TEST_MIN_STUDIED = 10;
export const QUICK_TEST_CARD_CHARS = 300;
/** A card that was tested less long ago is left alone. */
export const QUICK_TEST_RETEST_MS = 48 * 60 * 60_000;

/**
 * Four cards more than questions: 5 give 9 and 15 give 19. A longer quick test would also need a
 * higher card limit in the request.
 */
export function quickTestSampleSize(questions: number): number {
  return questions + 4;
}

export interface SelfTestSummary {
  id: string;
  packId: string;
  title: string;
  type: "drill" | "timed";
  questionCount: number;
  free: boolean;
  revision: string;
  /** Of a timed test. */
  minutes?: number;
  chapterId?: string;
  shuffle: boolean;
  order: number;
}

export interface SelfTestQuestion {
  id: string;
  text: string;
  options: readonly string[];
  /**
   * A position in `options`, counted from 0.
   */
  correct: number;
  explain: string;
  /** The options keep their order. */
  lock: boolean;
  image?: CardImage;
  passage?: string;
  /** Shown when that wrong option is picked. */
  optionNotes?: readonly string[];
}

export interface SelfTestContent {
  id: string;
  revision: string;
  premium: PremiumState;
  passages: ReadonlyMap<string, string>;
  /**
   * Null when the questions are held back; the parser does not return an empty list.
   */
  questions: readonly SelfTestQuestion[] | null;
}

/**
 * One to 15 digits without a leading zero, so "t-0" and "t-01" fail. As it admits no separators,
 * an id can also be part of a file name.
 */
export function isSelfTestId(value: unknown): value is string {
  return typeof value === "string" && /^t-[1-9]\d{0,14}$/.test(value);
}

/** Names a question wherever results or mistakes speak of it. */
export function testQuestionKey(testId: string, questionId: string): string {
  // Parsed ids contain no colon, so the two halves can't run into each other.
  return `${testId}:${questionId}`;
}

export function wylaQuestionKey(key: string): string {
  return `n:${key}`;
}

export function parseSelfTestSummary(value: unknown): SelfTestSummary | null {
  const fields = asFields(value);
  if (!fields || !isSelfTestId(fields.id) || !isPackId(fields.packId)) return null;
  const title = shortText(fields.title, SELF_TEST_LIMITS.title);
  const type = asOneOf(fields.type, ["drill", "timed"] as const);
  // The range starts at 1, so a falsy result can only mean a missing or invalid count.
  const questionCount = asInteger(fields.questionCount, 1, SELF_TEST_LIMITS.questions);
  const minutes = asInteger(fields.minutes, 1, SELF_TEST_LIMITS.minutes);
  if (!title || !type || !questionCount || !isRevision(fields.revision) || typeof fields.free !== "boolean")
    return null;
  // A timed test can't do without its minutes; a drill just loses them below.
  if (type === "timed" && !minutes) return null;
  // Only a literal true turns shuffling on, and an order that is missing or out of range becomes
  // 0.
  return {
    id: fields.id,
    packId: fields.packId,
    title,
    type,
    questionCount,
    free: fields.free,
    revision: fields.revision,
    ...(type === "timed" && minutes && { minutes }),
    ...(isValidChapterId(fields.chapterId) && { chapterId: fields.chapterId }),
    shuffle: fields.shuffle === true,
    order: asInteger(fields.order, 0, 100_000) ?? 0,
  };
}

export function parseSelfTestSummaries(value: unknown): SelfTestSummary[] {
  // The cut comes before parsing, so unreadable entries use up places too.
  const tests = (asArray(value) ?? []).slice(0, SELF_TEST_LIMITS.tests).map(parseSelfTestSummary);
  // Equal orders fall back to comparing ids as text, which puts "t-10" before "t-2".
  return uniqueBy(
    tests.filter((test) => test !== null),
    (test) => test.id,
  ).sort((a, b) => a.order - b.order || a.id.localeCompare(b.id));
}

/** Null when the answer is none, is for another test or has no question that can be read. */
export function parseSelfTestContent(value: unknown, expectedId: string): SelfTestContent | null {
  const fields = asFields(value);
  const premium = asOneOf(fields?.premium, PREMIUM_STATES);
  if (fields?.schemaVersion !== 1 || fields.id !== expectedId || !isRevision(fields.revision) || !premium)
    return null;
  const passages = parsePassages(fields.passages);
  const content = { id: expectedId, revision: fields.revision, premium, passages };
  // Only an explicit null means held back. A missing field goes on as an empty list and ends in
  // null for the whole content.
  if (fields.questions === null) return { ...content, questions: null };
  const questions = uniqueBy(
    (asArray(fields.questions) ?? [])
      .slice(0, SELF_TEST_LIMITS.questions)
      .map((question) => parseQuestion(question, passages))
      .filter((question) => question !== null),
    (question) => question.id,
  );
  return questions.length > 0 ? { ...content, questions } : null;
}

function parsePassages(value: unknown): Map<string, string> {
  const passages = new Map<string, string>();
  for (const entry of (asArray(value) ?? []).slice(0, MAX_PASSAGES)) {
    const fields = asFields(entry);
    const text = shortText(fields?.text, SELF_TEST_LIMITS.passage);
    // Ids run from p-1 to p-9999. When an id comes twice, the later text replaces the earlier.
    if (typeof fields?.id === "string" && /^p-[1-9]\d{0,3}$/.test(fields.id) && text)
      passages.set(fields.id, text);
  }
  return passages;
}

function parseQuestion(value: unknown, passages: ReadonlyMap<string, string>): SelfTestQuestion | null {
  const fields = asFields(value);
  const text = shortText(fields?.text, SELF_TEST_LIMITS.question);
  const options = parseOptions(fields?.options);
  if (!fields || typeof fields.id !== "string" || !/^q-[1-9]\d{0,14}$/.test(fields.id) || !text || !options)
    return null;
  const correct = asInteger(fields.correct, 0, options.length - 1);
  // Compared with null because 0, the first option, is a valid answer.
  if (correct === null) return null;
  const hasImage = fields.image !== undefined && fields.image !== null;
  const image = hasImage ? parseCardImage({ ...asFields(fields.image), pack: true }) : null;
  // No image is fine, but one that was given and can't be read drops the question, which would
  // otherwise appear without its picture.
  if (hasImage && !image) return null;
  // An explanation that is too long is cut further down rather than costing the question.
  const explain = typeof fields.explain === "string" ? fields.explain.trim() : "";
  const passage = typeof fields.passage === "string" && passages.has(fields.passage) ? fields.passage : null;
  const optionNotes = parseOptionNotes(fields.optionNotes, options.length, correct);
  return {
    id: fields.id,
    text,
    options,
    correct,
    explain: cutText(explain, SELF_TEST_LIMITS.explain),
    lock: fields.lock === true,
    ...(image && { image }),
    ...(passage && { passage }),
    ...(optionNotes && { optionNotes }),
  };
}

function parseOptions(value: unknown): string[] | null {
  const given = asArray(value) ?? [];
  const options = given
    .map((option) => shortText(option, SELF_TEST_LIMITS.option))
    .filter((option) => option !== null);
  // One unreadable option refuses them all, because dropping it would shift the rest: of four
  // options without the second, `correct` 2 would point at the former fourth.
  const isWhole = options.length === given.length;
  return isWhole && options.length >= 2 && options.length <= SELF_TEST_LIMITS.options ? options : null;
}

/** All or none: a note at the right option means that they are out of order. */
function parseOptionNotes(value: unknown, options: number, correct: number): string[] | null {
  const given = asArray(value);
  if (given?.length !== options) return null;
  // An invalid note adds nothing to the list, so the length check below notices it. An empty note
  // stays, as an option may go without one.
  const notes = given.flatMap((note) =>
    typeof note === "string" && note.length <= SELF_TEST_LIMITS.optionNote ? note.trim() : [],
  );
  // Notes that are all empty count as none.
  return notes.length === options && !notes[correct] && notes.some(Boolean) ? notes : null;
}
