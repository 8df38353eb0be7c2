/*
 * Defines the record of self-tests and reads it back from stored data, member by member. The
 * parsers differ in how much they give up: a run or a quick test with a broken essential part is
 * dropped whole, while an attempt can lose its answers and keep its score. Ids tie the parts
 * together, as results and runs are filed under test ids and answers under question ids. Pruning
 * works on a record already read and removes old quick tests along with all that hangs on them.
 */
import { asMoment, keepMembers, parseMembers } from "@/cards/content/members";
import { isDeckKey, isPlaceId } from "@/cards/subjects/subjectIds";
import { asArray, asFields, asInteger, asOneOf, asString, parseJson } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import { isSelfTestId, QUICK_TEST_RETEST_MS, SELF_TEST_LIMITS } from "./selfTestFormat";

export const QUICK_TESTS_KEPT = 20;
export const MAX_DISMISSED_HINTS = 30;
export const QUICK_QUESTION_LIMITS = { text: 220, option: 90, explain: 160 } as const;

const MAX_QUICK_QUESTIONS = 15;
/**
 * 48 hours in milliseconds: 48 × 3,600,000.
 */
const MAX_ELAPSED_MS = 172_800_000;

export type ById<T> = Readonly<Record<string, T>>;

export interface SelfTestAttempt {
  at: number;
  score: number;
  total: number;
  /** The wrong answers, then the missing ones. */
  wrong: readonly string[];
  /**
   * `order` and `answers` come together or not at all when an attempt is read; without them only
   * the score and the wrong ids are known.
   */
  order?: readonly string[];
  answers?: ById<number>;
  /** Of the test that the answers were given to. */
  revision?: string;
}

export interface SelfTestResult {
  first: SelfTestAttempt;
  last: SelfTestAttempt;
}

export interface SelfTestRun {
  testId: string;
  revision: string;
  mode: "full" | "mistakes";
  /**
   * Null stands for no limit and has to be written out: `parseRun` refuses a run where the field
   * is missing.
   */
  limitMs: number | null;
  order: readonly string[];
  /** Each question's options in the order in which they are shown. */
  options: ById<readonly number[]>;
  /** By the option's own index, never by the place where it is shown. */
  answers: ById<number>;
  flags: readonly string[];
  /**
   * The place in `order`, counted from 0.
   */
  index: number;
  elapsedMs: number;
  startedAt: number;
}

/** In the companion's short names: card, text, options, answer, explanation. */
export interface QuickTestQuestion {
  k: string;
  t: string;
  o: readonly string[];
  a: number;
  e: string;
}

export interface QuickTestRecord {
  subjectId: string;
  at: number;
  questions: readonly QuickTestQuestion[];
}

export interface SelfTestsRecord {
  version: 1;
  results: ById<SelfTestResult>;
  /** The unfinished run of each test. */
  active: ById<SelfTestRun>;
  quick: ById<QuickTestRecord>;
  /** When each card was last put into a quick test. */
  tested: ById<number>;
  hints: ById<{ dismissed: readonly string[] }>;
}

/**
 * This same object is handed out whenever nothing could be read, so a change has to build a new
 * record and not write into it.
 */
export const EMPTY_SELF_TESTS: SelfTestsRecord = {
  version: 1,
  results: {},
  active: {},
  quick: {},
  tested: {},
  hints: {},
};

const matching =
  (form: RegExp) =>
  (value: unknown): value is string =>
    typeof value === "string" && form.test(value);

export const isQuickTestId = matching(/^n-[0-9a-f-]{8,64}$/);
/**
 * Neither q-0 nor q-01 passes, so each place has a single spelling.
 */
const isQuestionId = matching(/^q-[1-9][0-9]{0,14}$/);
const isHintId = matching(/^[a-z]{2,10}:[A-Za-z0-9:-]{1,40}$/);
const isRunRevision = matching(/^[a-z0-9-]{1,80}$/);
const isAnyTestId = (id: string) => isSelfTestId(id) || isQuickTestId(id);

/**
 * The request id must be 8 to 64 characters of 0-9, a-f and hyphens, or `isQuickTestId` refuses
 * the result and the test is dropped at the next reading.
 */
export const quickTestId = (requestId: string) => `n-${requestId}`;

export function parseSelfTests(text: string | null): SelfTestsRecord {
  return (text ? parseSelfTestsValue(parseJson(text)) : null) ?? EMPTY_SELF_TESTS;
}

/** A member that cannot be read is dropped. */
export function parseSelfTestsValue(value: unknown): SelfTestsRecord | null {
  const fields = asFields(value);
  // An unknown version gives null and not an empty record, which leaves the choice to the caller;
  // `parseSelfTests` falls back to the empty one.
  if (fields?.version !== 1) return null;
  return {
    version: 1,
    results: parseMembers(fields.results, 1000, isAnyTestId, parseResult),
    active: parseMembers(fields.active, 200, isAnyTestId, (run, id) => parseRun(id, run)),
    quick: parseMembers(fields.quick, 2 * QUICK_TESTS_KEPT, isQuickTestId, parseQuickTest),
    tested: parseMembers(fields.tested, 2000, isDeckKey, asMoment),
    hints: parseMembers(fields.hints, 500, isPlaceId, parseHints),
  };
}

function parseResult(value: unknown): SelfTestResult | null {
  const first = parseAttempt(asFields(value)?.first);
  const last = parseAttempt(asFields(value)?.last);
  return first && last && { first, last };
}

export function parseAttempt(value: unknown): SelfTestAttempt | null {
  const fields = asFields(value) ?? {};
  const at = asMoment(fields.at);
  const total = asInteger(fields.total, 1, SELF_TEST_LIMITS.questions);
  // With an unreadable total the bound is 0, which does no harm because the check below refuses
  // the attempt anyway.
  const score = asInteger(fields.score, 0, total ?? 0);
  const wrong = asArray(fields.wrong);
  if (at === null || total === null || score === null || !wrong) return null;
  // Doubles go first, then the list is cut to `total`, so it cannot name more questions than were
  // asked.
  const attempt = { at, score, total, wrong: [...new Set(wrong.filter(isQuestionId))].slice(0, total) };
  const order = parseOrder(fields.order);
  // The answers are kept only if the order names exactly `total` questions. A total of 10 with 9
  // ids keeps the score and the wrong ids but loses order, answers and revision.
  if (order?.length !== total || !asFields(fields.answers)) return attempt;
  const asked = new Set(order);
  const answers = parseMembers(
    fields.answers,
    total,
    (id) => asked.has(id),
    (answer) => asInteger(answer, 0, SELF_TEST_LIMITS.options - 1),
  );
  // A revision that does not fit spreads `false`, which adds no member.
  return { ...attempt, order, answers, ...(isRunRevision(fields.revision) && { revision: fields.revision }) };
}

export function parseRun(testId: string, value: unknown): SelfTestRun | null {
  const fields = asFields(value) ?? {};
  const { revision } = fields;
  const mode = asOneOf(fields.mode, ["full", "mistakes"] as const);
  const order = parseOrder(fields.order);
  const startedAt = asMoment(fields.startedAt);
  // An empty or missing order gives the range 0 to -1, which no index fits, so the run is refused
  // here; `parseOrder` alone would pass it as an empty list.
  const index = asInteger(fields.index, 0, (order?.length ?? 0) - 1);
  const elapsedMs = asInteger(fields.elapsedMs, 0, MAX_ELAPSED_MS);
  const limitMs = asInteger(fields.limitMs, 1, SELF_TEST_LIMITS.minutes * 60_000);
  if (!isRunRevision(revision) || !mode || !order || !startedAt || index === null || elapsedMs === null)
    return null;
  // A limit that is present but unreadable refuses the run; otherwise a timed test would come back
  // as one without a limit.
  if (limitMs === null && fields.limitMs !== null) return null;

  const options: Record<string, number[]> = {};
  for (const id of order) {
    // One question without a readable option order loses the whole run, since the loop is what
    // fills `options` for every id in `order`.
    const shown = parseOptionOrder(asFields(fields.options)?.[id]);
    if (!shown) return null;
    options[id] = shown;
  }
  // `isQuestionId` comes first because `in` also finds inherited names such as "constructor",
  // which are no question ids.
  const isAsked = (id: unknown): id is string => isQuestionId(id) && id in options;
  const answers = parseMembers(fields.answers, SELF_TEST_LIMITS.questions, isAsked, (answer, id) =>
    asInteger(answer, 0, options[id]!.length - 1),
  );
  const flags = [...new Set((asArray(fields.flags) ?? []).filter(isAsked))];
  return { testId, revision, mode, limitMs, order, options, answers, flags, index, elapsedMs, startedAt };
}

function parseOrder(value: unknown): string[] | null {
  const given = asArray(value) ?? [];
  const order = [...new Set(given.filter(isQuestionId))];
  // Filtering and the set can only shorten the list, so equal lengths prove that no id was
  // malformed or doubled.
  return order.length === given.length && order.length <= SELF_TEST_LIMITS.questions ? order : null;
}

function parseOptionOrder(value: unknown): number[] | null {
  const given = asArray(value) ?? [];
  const shown = [...new Set(given.flatMap((index) => asInteger(index, 0, SELF_TEST_LIMITS.options) ?? []))];
  const isWhole = shown.length === given.length;
  return isWhole && shown.length >= 2 && shown.length <= SELF_TEST_LIMITS.options ? shown : null;
}

function parseQuickTest(value: unknown): QuickTestRecord | null {
  const fields = asFields(value) ?? {};
  const at = asMoment(fields.at);
  // Cutting from the end before reading leaves the places of the first questions as they were.
  const given = (asArray(fields.questions) ?? []).slice(0, MAX_QUICK_QUESTIONS);
  // If the second of three were merely skipped, the third would become q-2 and take over its
  // answers. The check below therefore compares the lengths.
  const questions = given.flatMap((question) => parseQuickQuestion(question) ?? []);
  // Questions are known by their places, so none may be missing.
  if (!isPlaceId(fields.subjectId) || !at || given.length === 0 || questions.length < given.length)
    return null;
  return { subjectId: fields.subjectId, at, questions };
}

export function parseQuickQuestion(value: unknown): QuickTestQuestion | null {
  const { k, t, o, a, e } = asFields(value) ?? {};
  const given = asArray(o) ?? [];
  // One bad option refuses the question, because `a` is an index into the list and would point
  // elsewhere after a gap.
  const options = given.filter((option) => isTextWithin(option, QUICK_QUESTION_LIMITS.option));
  const answer = asInteger(a, 0, given.length - 1);
  if (!isDeckKey(k) || !isTextWithin(t, QUICK_QUESTION_LIMITS.text) || answer === null) return null;
  if (options.length !== given.length || options.length < 3 || options.length > 4) return null;
  // An explanation that is too long is cut and a missing one becomes empty, whereas a text or
  // option that is too long refuses the question.
  const explain = cutText(asString(e)?.trim() ?? "", QUICK_QUESTION_LIMITS.explain);
  return { k, t: t.trim(), o: options, a: answer, e: explain };
}

function isTextWithin(value: unknown, most: number): value is string {
  // The length is measured with the surrounding spaces, before any trimming.
  return typeof value === "string" && value.trim() !== "" && value.length <= most;
}

function parseHints(value: unknown): { dismissed: string[] } | null {
  const ids = (asArray(asFields(value)?.dismissed) ?? []).filter(isHintId);
  // Only the last 30 ids of the list stay. With none left the member is null, so a place without
  // dismissed hints is not kept.
  return ids.length > 0 ? { dismissed: [...new Set(ids)].slice(-MAX_DISMISSED_HINTS) } : null;
}

/** Old quick tests go, with their results and runs. */
export function pruneSelfTests(record: SelfTestsRecord, now: number): SelfTestsRecord {
  const newest = Object.entries(record.quick).sort(([, a], [, b]) => b.at - a.at);
  const quick = Object.fromEntries(newest.slice(0, QUICK_TESTS_KEPT));
  // The age of quick tests decides only about quick test ids; results and runs of other tests
  // always stay.
  const isKept = (id: string) => !isQuickTestId(id) || id in quick;
  // A card's `tested` mark goes once it is `QUICK_TEST_RETEST_MS` old, independently of whether
  // the quick test that set it is kept.
  return {
    ...record,
    quick,
    results: keepMembers(record.results, isKept),
    active: keepMembers(record.active, isKept),
    tested: keepMembers(record.tested, (_id, at) => now - at < QUICK_TEST_RETEST_MS),
  };
}
