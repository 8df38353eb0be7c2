/*
 * Reads from a self-tests record what the screens tell: the cards and tests that belong to a
 * subject, the run that can be resumed, the mode a test opens in, and its status lines. These
 * functions return new values and leave the record as it is; the one thing kept between calls is
 * the cache of studied cards. Most questions about an unfinished test go through `fullRunOf`, so a
 * retry of mistakes does not pass for a paused test. The quick test's opening mode and history
 * line read the active run directly, because there a retry does count.
 */
import { cardsInDeck } from "@/cards/content/cardCollection";
import { daysUntil, localDayKey } from "@/cards/content/cardDays";
import { ownEntry } from "@/cards/content/ownEntry";
import type { Card } from "@/cards/content/types";
import type { StudyView } from "@/cards/scheduling/studyState";
import { FREE_SCOPE } from "@/cards/subjects/subjectIds";
import type { Subject, SubjectsView } from "@/cards/subjects/subjects";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { remainingMs } from "./runEngine";
import { attemptPercent } from "./runOutcome";
import type { SelfTestSummary } from "./selfTestFormat";
import type { SelfTestMode } from "./selfTestRun";
import type { QuickTestRecord, SelfTestRun, SelfTestsRecord } from "./selfTestsRecord";

type Tests = readonly SelfTestSummary[];
type Schedules = StudyView["schedules"];

// Several parts of a screen ask at each drawing. A change always comes as a new list or new schedules.
const studied = new WeakMap<Schedules, WeakMap<readonly Card[], readonly Card[]>>();

/**
 * The cache goes by the identity of both arguments, first the schedules, then the card list. A
 * list changed in place would keep its old answer, and weak keys let entries go once the lists are
 * no longer used.
 */
function studiedOf(schedules: Schedules, cards: readonly Card[]): readonly Card[] {
  const known = studied.get(schedules) ?? new WeakMap<readonly Card[], readonly Card[]>();
  studied.set(schedules, known);
  // A card counts as studied once its schedule has a `lastReview`; one without a schedule is left
  // out.
  const found = known.get(cards) ?? cards.filter((card) => schedules.get(card.id)?.lastReview);
  known.set(cards, found);
  return found;
}

/** What a quick test may ask about. The store's list is without the cards that left their pack. */
export function studiedCards(
  { cards, schedules }: Pick<StudyView, "cards" | "schedules">,
  subject: Subject,
): Card[] {
  // The deck of mistakes is passed over, and the rest follow in the order of `deckIds`.
  return subject.deckIds
    .filter((deckId) => deckId !== subject.mistakesDeckId)
    .flatMap((deckId) => studiedOf(schedules, cardsInDeck(cards, deckId)));
}

export function subjectTests(tests: Tests, subject: Subject | null): Tests {
  // Only a library subject has packs to match; with no subject or another kind the list is empty.
  return subject?.kind === "library" ? tests.filter((test) => subject.packIds.includes(test.packId)) : [];
}

/** A subject that has left the list leaves its quick tests to free study, until it comes back. */
export function placeQuickTests(
  record: SelfTestsRecord,
  { subjects, archived }: SubjectsView,
): SelfTestsRecord {
  const listed = new Set([...subjects, ...archived].map(({ id }) => id));
  // Only the returned copy names free study. The record passed in keeps the real `subjectId`,
  // which is how a returning subject finds its tests again.
  const quick = Object.entries(record.quick).map(([id, test]) => [
    id,
    listed.has(test.subjectId) ? test : { ...test, subjectId: FREE_SCOPE },
  ]);
  return { ...record, quick: Object.fromEntries(quick) };
}

/** The newest first. */
export function subjectQuickTests(
  record: SelfTestsRecord,
  subjectId: string,
): (QuickTestRecord & { id: string })[] {
  return Object.entries(record.quick)
    .filter(([, quick]) => quick.subjectId === subjectId)
    .map(([id, quick]) => ({ ...quick, id }))
    .sort((a, b) => b.at - a.at);
}

/** A paused retry of the mistakes is no paused test. */
export function fullRunOf(record: SelfTestsRecord, testId: string): SelfTestRun | null {
  const run = ownEntry(record.active, testId);
  return run?.mode === "full" ? run : null;
}

export function latestFullRun(record: SelfTestsRecord, tests: readonly { id: string }[]): SelfTestRun | null {
  // `?? []` makes `flatMap` drop the tests without a full run. The result is a new array, so
  // sorting it in place below touches nothing shared.
  const runs = tests.flatMap(({ id }) => fullRunOf(record, id) ?? []);
  return runs.sort((a, b) => b.startedAt - a.startedAt)[0] ?? null;
}

export function minutesLeft(run: SelfTestRun): number | null {
  const left = remainingMs(run);
  // Not rounded: 90,000 ms gives 1.5.
  return left === null ? null : left / 60_000;
}

export function pausedRun(record: SelfTestsRecord, subjectId: string, tests: Tests) {
  // The given tests and the subject's quick tests compete together, and the run started last wins.
  const run = latestFullRun(record, [...tests, ...subjectQuickTests(record, subjectId)]);
  // `index` counts from 0, so index 4 is shown as question 5.
  return run && { run, question: run.index + 1, total: run.order.length, minutes: minutesLeft(run) };
}

/** A test that was taken opens on its result, unless it is being taken again. */
export function openingMode(record: SelfTestsRecord, testId: string): "full" | "review" {
  // With a result and only a paused retry of mistakes, this still gives "review", since
  // `fullRunOf` passes over the retry.
  return record.results[testId] && !fullRunOf(record, testId) ? "review" : "full";
}

/** A quick test opens on what its line tells, which may be a retry of its mistakes. */
export function quickOpeningMode(record: SelfTestsRecord, testId: string): SelfTestMode {
  return record.active[testId]?.mode ?? openingMode(record, testId);
}

/** Null until a test is done. */
export function resultsLine(record: SelfTestsRecord, tests: readonly { id: string }[]): string | null {
  // Tests without a result are left out of the average but still counted in `tests.length`. Last
  // attempts of 80 and 91 percent among five tests give 85.5, rounded to 86, with 2 of 5 done.
  const percents = tests
    .flatMap(({ id }) => record.results[id] ?? [])
    .map(({ last }) => attemptPercent(last));
  // This must come before the sum, because `reduce` without a starting value throws on an empty
  // array.
  if (percents.length === 0) return null;
  const average = Math.round(percents.reduce((sum, value) => sum + value) / percents.length);
  const { row } = selfTestStrings;
  return percents.length === 1
    ? row.lastResult(average)
    : row.progress(percents.length, tests.length, average);
}

export function testStatusLine(record: SelfTestsRecord, testId: string): string {
  const { hub } = selfTestStrings;
  const run = fullRunOf(record, testId);
  const result = record.results[testId];
  if (result) {
    // A finished test that is being taken again tells where to resume, not its old score.
    if (run) return hub.statusResume(run.index + 1);
    const [first, last] = [attemptPercent(result.first), attemptPercent(result.last)];
    // Equal percentages are shown once, even if the attempts differ in their answers.
    return first === last ? hub.statusDone(last) : hub.statusDoneTwice(first, last);
  }
  if (!run) return hub.statusNew;
  const minutes = minutesLeft(run);
  return minutes === null
    ? hub.statusStopped(run.index + 1, run.order.length)
    : hub.statusStoppedTimed(run.index + 1, run.order.length, minutes);
}

export function quickTestHistoryLine(
  record: SelfTestsRecord,
  quick: { id: string; at: number },
  now: number,
): string {
  const { hub } = selfTestStrings;
  const run = record.active[quick.id];
  const last = record.results[quick.id]?.last;
  // The line is dated by the start of the unfinished run, else by the last attempt, else by the
  // making of the test.
  const moment = new Date(run?.startedAt ?? last?.at ?? quick.at);
  // Null in the current year, so that the year is passed on only when it differs from that of
  // `now`.
  const year = moment.getFullYear() === new Date(now).getFullYear() ? null : moment.getFullYear();
  const daysAgo = -daysUntil(localDayKey(moment.getTime()), now);
  const score =
    last && `${hub.historyScore(last.score, last.total, attemptPercent(last))} · ${hub.reviewSuffix}`;
  // An unfinished run of either mode goes before the score. Without a last attempt `score` is
  // undefined, and the test counts as new.
  const state = run ? hub.statusStopped(run.index + 1, run.order.length) : (score ?? hub.statusNew);
  return hub.historyLine(hub.historyDay(daysAgo, moment.getDate(), moment.getMonth() + 1, year), state);
}
