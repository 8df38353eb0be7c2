/*
 * Plays five days of study against a fake store and checks that four separate counts of today's
 * cards agree before and after each sitting. The clock is shared: the test moves it a day at a
 * time, and the visit under test reads the same time through the mocked Date.now. Cards are
 * reloaded from storage each day, so the counts have to come from stored targets and schedules.
 */
import { localDayKey } from "@/cards/content/cardDays";
import { reviewOptions } from "@/cards/progress/reviewScope";
import { dayShare, studyDay } from "@/cards/progress/studyDay";
import { deckSnapshot, studySnapshot } from "@/cards/progress/studySnapshot";
import { DEFAULT_STUDY_PREFERENCES } from "@/cards/scheduling/studyState";
import type { Cards } from "@/cards/store/cards";
import { addDeck, clock, DAY, emptyDevice, loadedCards, noon } from "@/cards/store/testStore";
import { SUBJECTS_KEY } from "@/cards/subjects/subjectsRecord";
import { keyValueStore } from "@/platform/keyValue.fake";
import { waysOn } from "./reviewBatch";
import { createReviewVisit } from "./reviewVisit";

const ALL = { deckId: null, chapterId: null, scope: null };
const DECKS = ["exam", "own", "free"];

/** What is left today as the tab, each deck's page and the end of a review tell it. */
function told(cards: Cards) {
  const day = studyDay(studySnapshot(cards), clock.now);
  const page = (id: string) =>
    reviewOptions(deckSnapshot(cards, id), clock.now, cards.introducedToday, id, null);
  return {
    tab: [null, ...DECKS].map((id) => dayShare(day, id === null ? null : [id]).left),
    pages: DECKS.map((id) => page(id).today.cardIds.length),
    ends: [null, ...DECKS].map((deckId) => waysOn(cards, { ...ALL, deckId }, clock.now).today),
    scopes: DECKS.map((id) => waysOn(cards, { ...ALL, scope: new Set([id]) }, clock.now).today),
  };
}

/**
 * Relies on the order within told: tab and ends start with the total for all decks, while pages
 * and scopes hold only the three decks. The total must also equal their sum, so the 60 cards of
 * the archived deck would show up here if they were counted.
 */
function expectOneNumber(cards: Cards): number {
  const { tab, pages, ends, scopes } = told(cards);
  const [all, ...decks] = tab;
  expect({ pages, ends, scopes }).toEqual({ pages: decks, ends: tab, scopes: decks });
  expect(all).toBe(decks.reduce((sum, count) => sum + count));
  return all!;
}

test("the tab, a deck's page and the end of a review tell one number, until the exam has passed", async () => {
  await emptyDevice();
  // The visit calls Date.now itself, while told passes clock.now; without the mock the two would
  // count for different days.
  jest.spyOn(Date, "now").mockImplementation(() => clock.now);
  await addDeck("exam", 30, { examDate: localDayKey(noon + 3 * DAY) });
  await addDeck("own", 40, { sortOrder: 1 });
  await addDeck("free", 40, { sortOrder: 2 });
  await addDeck("archived", 60, { sortOrder: 3 });
  const subjects = ["u-00000001", "u-00000002"].map((id) => ({ id, title: id, createdAt: 1 }));
  const [exam, archived] = subjects.map(({ id }) => id);
  keyValueStore.entries.set(
    SUBJECTS_KEY,
    JSON.stringify({
      version: 1,
      custom: subjects,
      links: { exam, own: exam, archived },
      archived: { [archived!]: 1 },
    }),
  );

  // Its new cards pause with its subject once the exam has passed.
  const first = await loadedCards();
  await first().setStudyPreferences("own", { ...DEFAULT_STUDY_PREFERENCES, newPerDay: 6 });

  // The exam is at day 3, so days 0 to 2 lie before it, day 3 is the exam day and day 4 comes
  // after it.
  for (let day = 0; day < 5; day += 1) {
    clock.now = noon + day * DAY;
    // A restart each day: nothing but what was stored counts.
    const getCards = await loadedCards();
    let left = expectOneNumber(getCards());
    const visit = createReviewVisit(getCards, ALL, { kind: "due", cardIds: null, isFirstOfDeck: false });
    for (let sitting = 0; left > 0 && sitting < 3; sitting += 1) {
      visit.startBatch("today");
      for (let card = 0; !visit.state.get().end; card += 1) {
        // submit returns null for a card that is not revealed, and this loop would then not reach
        // an end.
        visit.reveal();
        // Every fourth card is graded 1, which the visit counts as forgotten.
        await visit.submit(card % 4 === 3 ? 1 : 3);
      }
      const next = expectOneNumber(getCards());
      expect(visit.state.get().end!.ways.today).toBe(next);
      expect(next).toBeLessThan(left);
      left = next;
    }
  }
  jest.restoreAllMocks();
});
