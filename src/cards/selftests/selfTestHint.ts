/*
 * Decides which self test to put before the user, from the subject, its tests, the study state and
 * the record of results and dismissals. A hint carries an id, and dismissHint adds that id to the
 * subject's list, which later calls look through before they suggest anything. The functions store
 * nothing themselves: dismissHint returns a new record that the caller has to keep. The time comes
 * in as an argument, so the same input gives the same hint.
 */
import { cardsInDeck } from "@/cards/content/cardCollection";
import { localDayKey } from "@/cards/content/cardDays";
import { ownEntry } from "@/cards/content/ownEntry";
import type { Card } from "@/cards/content/types";
import { packDeckId } from "@/cards/packs/packIds";
import type { StudyView } from "@/cards/scheduling/studyState";
import { examCountdown, type Subject } from "@/cards/subjects/subjects";
import { DAY_MS } from "@/core/time/days";
import { QUICK_TEST_MIN_STUDIED, type SelfTestSummary } from "./selfTestFormat";
import { MAX_DISMISSED_HINTS, type SelfTestsRecord } from "./selfTestsRecord";
import { latestFullRun, studiedCards, subjectQuickTests } from "./selfTestStatus";

export const FIRST_TEST_HINT = "first:once";

/**
 * Inclusive: an exam exactly 10 days away is near.
 */
const EXAM_NEAR_DAYS = 10;
const RECENT_STUDY_MS = 3 * DAY_MS;
const WEEK_MS = 7 * DAY_MS;

export interface SelfTestHint {
  /** What a dismissal is remembered by: another exam date or a later test makes another one. */
  id: string;
  kind: "timed" | "chapter" | "week";
  /**
   * Null for the weekly hint, which points to no particular test.
   */
  testId: string | null;
  /**
   * The test's title for a timed hint, the chapter's title for a chapter hint, and empty for the
   * weekly one.
   */
  name: string;
}

interface SubjectTests {
  subject: Subject;
  tests: readonly SelfTestSummary[];
  record: SelfTestsRecord;
}

interface HintInput extends SubjectTests {
  view: Pick<StudyView, "decks" | "cards" | "schedules">;
  now: number;
}

/** The test that is worth suggesting now. */
export function selfTestHint(input: HintInput): SelfTestHint | null {
  if (input.subject.archivedAt !== null) return null;
  const dismissed = dismissedHints(input.record, input.subject.id);
  // A dismissed hint counts as absent, so the next candidate gets its turn instead of the search
  // ending.
  const isWanted = (hint: SelfTestHint | null) => hint !== null && !dismissed.includes(hint.id);
  // Order is priority: the near exam first, then finished chapters in the order of the tests. The
  // weekly hint is worked out when none of these is left.
  const specific = [timedHint(input), ...input.tests.map((test) => chapterHint(input, test))].find(isWanted);
  return specific ?? [weekHint(input)].find(isWanted) ?? null;
}

function timedHint({ subject, tests, record, now }: HintInput): SelfTestHint | null {
  const days = examCountdown(subject, now);
  // A countdown of 0 is dropped along with a missing one, so the day of the exam brings no timed
  // hint.
  if (!days || days > EXAM_NEAR_DAYS) return null;
  const takenAt = (test: SelfTestSummary) => record.results[test.id]?.last.at ?? 0;
  // Untaken tests count as taken at 0 and come first, then the one taken longest ago. The filter
  // makes a new array, so sorting leaves the caller's list alone.
  const [test] = tests.filter(({ type }) => type === "timed").sort((a, b) => takenAt(a) - takenAt(b));
  // The id holds the exam date and not the test, so one dismissal silences the timed hint for all
  // timed tests until the date changes.
  return test ? { id: `timed:${subject.examDate}`, kind: "timed", testId: test.id, name: test.title } : null;
}

function chapterHint({ record, view }: HintInput, test: SelfTestSummary): SelfTestHint | null {
  const deck = view.decks.find(({ id }) => id === packDeckId(test.packId));
  const chapter = deck?.pack?.chapters.find(({ id }) => id === test.chapterId);
  if (!deck || !chapter || record.results[test.id]) return null;
  const cards = cardsInDeck(view.cards, deck.id).filter((card) => card.pack?.chapterId === chapter.id);
  // The length check matters because every() is true for an empty list, which would make a chapter
  // without cards look finished.
  const isDone = cards.length > 0 && cards.every((card) => view.schedules.get(card.id)?.lastReview);
  return isDone ? { id: `chapter:${test.id}`, kind: "chapter", testId: test.id, name: chapter.title } : null;
}

function weekHint({ subject, tests, record, view, now }: HintInput): SelfTestHint | null {
  const studied = studiedCards(view, subject);
  // Without ready tests a quick one must be possible, and that takes enough studied cards.
  if (tests.length === 0 && studied.length < QUICK_TEST_MIN_STUDIED) return null;
  const studiedAt = (card: Card) => view.schedules.get(card.id)?.lastReview ?? 0;
  if (!studied.some((card) => studiedAt(card) >= now - RECENT_STUDY_MS)) return null;
  // A quick test without a result counts from its own time while it is still active, and as 0
  // otherwise. The leading 0 keeps the maximum finite when there are no tests.
  const lastTest = Math.max(
    0,
    ...tests.map(({ id }) => record.results[id]?.last.at ?? 0),
    ...subjectQuickTests(record, subject.id).map(
      ({ id, at }) => record.results[id]?.last.at ?? (record.active[id] ? at : 0),
    ),
  );
  // With no test so far, the week runs from the creation of the oldest studied card.
  const since = lastTest || studied.reduce((earliest, card) => Math.min(earliest, card.createdAt), now);
  if (now - since < WEEK_MS) return null;
  // Taking a test on another day gives a new id, so a dismissal holds until then. "none" stays the
  // same until a first test.
  return { id: `week:${lastTest ? localDayKey(lastTest) : "none"}`, kind: "week", testId: null, name: "" };
}

function dismissedHints(record: SelfTestsRecord, subjectId: string): readonly string[] {
  return ownEntry(record.hints, subjectId)?.dismissed ?? [];
}

export function dismissHint(record: SelfTestsRecord, subjectId: string, hintId: string): SelfTestsRecord {
  // Taking the id out before appending it prevents duplicates and moves it to the newest end, so
  // the cut below drops the ids dismissed longest ago. With a limit of 2, dismissing c after a and
  // b would leave b and c.
  const others = dismissedHints(record, subjectId).filter((id) => id !== hintId);
  const dismissed = [...others, hintId].slice(-MAX_DISMISSED_HINTS);
  return { ...record, hints: { ...record.hints, [subjectId]: { dismissed } } };
}

/** Without a test it offers a quick one. */
export function firstTestOffer({ subject, tests, record, studied }: SubjectTests & { studied: number }): {
  test: SelfTestSummary | null;
} | null {
  if (subject.archivedAt !== null || dismissedHints(record, subject.id).includes(FIRST_TEST_HINT))
    return null;
  // A paused run counts as begun just as a finished one does.
  const hasBegun = tests.some(({ id }) => record.results[id] || record.active[id]);
  if (hasBegun || subjectQuickTests(record, subject.id).length > 0) return null;
  return tests.length > 0 || studied >= QUICK_TEST_MIN_STUDIED ? { test: tests[0] ?? null } : null;
}

export function mistakesNextTest({
  tests,
  record,
  hint,
}: Omit<SubjectTests, "subject"> & { hint: SelfTestHint | null }): {
  testId: string;
  resume: boolean;
} | null {
  // A run left open goes before any new test.
  const run = latestFullRun(record, tests);
  if (run) return { testId: run.testId, resume: true };
  const open = tests.filter(({ id }) => !record.results[id]);
  // The hinted test is taken if it has no result yet; a weekly hint has no test id and falls
  // through to the first open one.
  const test = open.find(({ id }) => id === hint?.testId) ?? open[0];
  return test ? { testId: test.id, resume: false } : null;
}
