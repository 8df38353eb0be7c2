/*
 * Runs selfTestHint on one small made-up subject and checks which kind of hint comes out. The
 * subject has one deck with two cards of one chapter, a drill tied to that chapter and a timed
 * test. hintFor turns a few day counts into cards, schedules and a record, all measured from the
 * fixed time noon, so each row of the table names just what differs from the defaults.
 */
import { localDayKey } from "@/cards/content/cardDays";
import { testCard, testDeck } from "@/cards/content/testCards";
import type { Card } from "@/cards/content/types";
import { newSchedule, reviewSchedule } from "@/cards/scheduling/fsrs";
import { DAY, noon } from "@/cards/store/testStore";
import type { Subject } from "@/cards/subjects/subjects";
import type { SelfTestSummary } from "./selfTestFormat";
import { dismissHint, selfTestHint } from "./selfTestHint";
import { EMPTY_SELF_TESTS, type SelfTestsRecord } from "./selfTestsRecord";

const CHAPTER = "ch-00000001";
const summary = (id: string, rest: Partial<SelfTestSummary> = {}): SelfTestSummary => ({
  id,
  packId: "cp-1",
  title: id,
  type: "drill",
  questionCount: 3,
  free: true,
  revision: "0".repeat(16),
  shuffle: false,
  order: 0,
  ...rest,
});
const tests = [summary("t-1", { chapterId: CHAPTER }), summary("t-2", { type: "timed", minutes: 5 })];

function hintFor({ examIn = 30, studied = 2, takenDaysAgo = 0, dismissed = [] as string[] }) {
  const chapters = [{ id: CHAPTER, title: "فصل", free: true }];
  const deck = testDeck("d-cp-1", {
    pack: { id: "cp-1", revision: "0".repeat(16), complete: true, chapters },
  });
  // Created one day before noon, so the cards alone are too young for the weekly hint when no test
  // has been taken.
  const cards = ["a", "b"].map((id) =>
    testCard(id, deck.id, { createdAt: noon - DAY, pack: { chapterId: CHAPTER } as Card["pack"] }),
  );
  const schedules = new Map(
    cards
      .slice(0, studied)
      .map(({ id }) => [id, reviewSchedule(newSchedule(id, noon), 3, noon, { examDate: null })]),
  );
  const subject = {
    id: "s-1",
    archivedAt: null,
    examDate: localDayKey(noon + examIn * DAY),
    deckIds: [deck.id],
  } as unknown as Subject;
  const attempt = { at: noon - takenDaysAgo * DAY, score: 1, total: 3, wrong: [] };
  // Zero stands for a drill that was never taken, not for one taken today.
  const results: SelfTestsRecord["results"] = takenDaysAgo
    ? { "t-1": { first: attempt, last: attempt } }
    : {};
  const record = dismissed.reduce((held, id) => dismissHint(held, subject.id, id), {
    ...EMPTY_SELF_TESTS,
    results,
  });
  return selfTestHint({ subject, tests, record, view: { decks: [deck], cards, schedules }, now: noon })?.kind;
}

// The rows sit on both sides of each limit: 10 days to the exam still counts and 11 does not, 6
// days since a test is too early and 7 is enough. Moving the exam from day 10 to day 9 changes the
// hint's id, so the old dismissal no longer covers it.
test.each([
  [{ studied: 1 }, undefined],
  [{}, "chapter"],
  [{ examIn: 10 }, "timed"],
  [{ examIn: 11, studied: 1 }, undefined],
  [{ examIn: 10, dismissed: ["timed:2024-03-20"] }, "chapter"],
  [{ examIn: 9, dismissed: ["timed:2024-03-20"] }, "timed"],
  [{ takenDaysAgo: 6 }, undefined],
  [{ takenDaysAgo: 7 }, "week"],
])("%j suggests %s", (given, kind) => expect(hintFor(given)).toBe(kind));
