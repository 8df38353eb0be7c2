/*
 * Times the calculations behind the card screens on made-up decks. `storeWith` empties the
 * database, fills it and loads a store from it; `measure` runs a piece of work and prints its time
 * beside the aim. The steps depend on their order, since they share the stored data and some of
 * them write to it. A missed aim is only printed, whereas work that did not do its job throws, so
 * that it cannot pass for fast.
 */
import { testCard, testDeck } from "@/cards/content/testCards";
import type { CardSchedule } from "@/cards/content/types";
import { mergeCardsRecords } from "@/cards/database/cardWrites";
import { emptyCardsDatabase } from "@/cards/database/testDatabase";
import { createMistakeSaver } from "@/cards/mistakes/mistakeSaver";
import { updateMistakes } from "@/cards/mistakes/mistakesRecord";
import { parsePastedList } from "@/cards/paste/parsePastedList";
import { beyondToday, dayShare, studyDay } from "@/cards/progress/studyDay";
import { studySnapshot } from "@/cards/progress/studySnapshot";
import { paceDecks } from "@/cards/progress/subjectPace";
import { createReviewVisit } from "@/cards/review/reviewVisit";
import { createSelfTestRun } from "@/cards/selftests/selfTestRun";
import { changeSelfTests } from "@/cards/selftests/selfTestsStore";
import { createCardsStore } from "@/cards/store/cardsStore";
import { cardSearch, prepareSearch } from "@/cards/text/cardSearch";
import { resetDatabases } from "@/platform/database.fake";
import { deckFigures, deckPage } from "@/study/deck/deckPage";
import { print, time } from "./figures";

const DAY = 86_400_000;
const now = Date.now();
const range = (count: number) => Array.from({ length: count }, (_, index) => index);

/** A single run is not warmed up: it is the first time that counts there. */
async function measure(label: string, aim: number, runs: number, work: () => unknown) {
  const start = performance.now();
  // The comma awaits the work first and reads the clock only afterwards, so a single run is timed
  // to its end.
  const ms = runs > 1 ? await time(runs, work) : (await work(), performance.now() - start);
  print(`${label} (aim: under ${aim} ms)`, `${ms.toFixed(1)} ms`);
}

/** Two of five cards were met before, and some of those are due. */
async function storeWith(deckCount: number, cardCount: number) {
  await emptyCardsDatabase();
  // The number of decks goes into the ids, which keeps those of the three calls apart: d10-0, d1-0
  // and d2-0.
  const prefix = `d${deckCount}`;
  const examDate = new Date(now + 60 * DAY).toISOString().slice(0, 10);
  const decks = range(deckCount).map((deck) =>
    testDeck(`${prefix}-${deck}`, { examDate: deck === 0 ? examDate : null }),
  );
  const cards = decks.flatMap(({ id }) =>
    range(cardCount).map((index) =>
      testCard(`c-${id}-${index}`, id, {
        front: `ما العضيّة التي تُنتج الطاقة في الخلية؟ ${index}`,
        back: "الميتوكوندريا (ATP)",
      }),
    ),
  );
  const memory = {
    state: "review",
    lastReview: now - 20 * DAY,
    stability: 30,
    difficulty: 5,
    reps: 4,
    lapses: 0,
  } as const;
  // The first two of every five pass, so 5,000 cards get 2,000 schedules. The second `index`
  // counts only those that passed: its remainders by 130 spread the due times from a day ago to
  // 128 days ahead, and the remainders 0 and 1 are due already.
  const schedules = cards
    .filter((_, index) => index % 5 < 2)
    .map(({ id }, index): CardSchedule => ({ ...memory, cardId: id, due: now + ((index % 130) - 1) * DAY }));
  await mergeCardsRecords({ decks, cards, schedules });
  const store = createCardsStore().cards;
  await store.get().load();
  return { getCards: store.get, decks, cards };
}

console.log("\nThe card screens' figures, without drawing");
{
  const { getCards, decks } = await storeWith(10, 5000);
  const half = new Set(decks.slice(0, 5).map(({ id }) => id));
  let day = studyDay(studySnapshot(getCards()), now);
  // Each run replaces `day`, and the measurements below work on the last one.
  await measure("the tab, 10 decks of 5,000", 150, 7, () => (day = studyDay(studySnapshot(getCards()), now)));
  await measure("another scope", 30, 7, () => dayShare(day, half));
  await measure("another scope with an exam ahead", 30, 7, () =>
    paceDecks(day.snapshot, [...half], null, now),
  );
  await measure("another scope that is done for today", 30, 7, () => beyondToday(day, half));
}

const { getCards, decks } = await storeWith(1, 10_000);
const deck = decks[0]!;
await measure("a deck of 10,000", 300, 7, () =>
  deckFigures(deckPage(deck, getCards().cards, undefined)!, getCards(), now),
);
await measure("the search field's first focus", 100, 1, () => prepareSearch(getCards().cards));
// The query ends its word in ه where the cards have ة, so a plain comparison of the texts would
// find nothing.
await measure("a letter of the search", 10, 7, () => getCards().cards.filter(cardSearch("الخليه 99")));

const target = { deckId: deck.id, chapterId: null, scope: null };
const visit = createReviewVisit(getCards, target, { kind: "today", cardIds: null, isFirstOfDeck: false });
await measure("a grade to the next card", 50, 3, async () => {
  visit.reveal();
  if (!(await visit.submit(3))) throw new Error("Nothing was graded");
});

// Three shapes of nearly the same length: one unbroken run of blanks, a single line of 12,000
// words, and 300 lines of 198 characters with a dash in the middle.
for (const [name, text] of Object.entries({
  blanks: `a${" ".repeat(60_000)}ب`,
  words: "cell خلية ".repeat(6000),
  lines: `${"cell ".repeat(20)}- ${"خلية ".repeat(19)}\n`.repeat(300),
})) {
  await measure(`a paste of 60,000 characters, ${name}`, 50, 5, () => parsePastedList(text, null));
}

const attempt = { at: now, score: 50, total: 100, wrong: range(50).map((index) => `q-${index + 1}`) };
const questions = range(15).map((index) => ({
  k: `c-${index}`,
  t: "سؤال",
  o: ["أ", "ب", "ج"],
  a: 0,
  e: "شرح",
}));
// Fills the record with 500 results and 20 quick tests, whose ids run from n-10000000 to
// n-10000019. The run below opens the first of these.
await changeSelfTests((record) => ({
  ...record,
  results: Object.fromEntries(
    range(500).map((index) => [`t-${index + 1}`, { first: attempt, last: attempt }]),
  ),
  quick: Object.fromEntries(
    range(20).map((index) => [`n-${10_000_000 + index}`, { subjectId: "free", at: now, questions }]),
  ),
}));
const runner = createSelfTestRun("n-10000000", null, "full");
runner.start();
// Subscribes in the same turn as the start, so a change that comes in a later turn is not missed.
// Whatever the new status is, the next line insists on a running test.
await new Promise((resolve) => runner.status.subscribe(() => resolve(null)));
if (runner.status.get().kind !== "running") throw new Error("The test did not open");
let position = 0;
// Moves on before it answers, so each run picks an option at a new position: 1, then 2 and so on.
// The 15 questions leave room for the seven runs.
await measure("a pick to its mark, beside 500 results", 50, 7, () => {
  runner.go((position += 1));
  runner.answer(1);
});

const crowded = await storeWith(2, 2500);
// One mistake for each card of the two decks, 5,000 in all, under the card's id.
await updateMistakes(() => ({
  version: 1,
  cards: Object.fromEntries(
    crowded.cards.map(({ id }, index) => [
      id,
      { k: `n:${index}`, at: now, correct: "أ", options: ["أ", "ب"] },
    ]),
  ),
}));
const missed = range(100).map((index) => ({
  key: `t-1:q-${index + 1}`,
  question: "سؤال",
  options: ["أ", "ب"],
  correct: 0,
  chosen: 1,
  explain: "",
}));
await measure("saving 100 mistakes beside 5,000", 2000, 1, async () => {
  if ((await createMistakeSaver(crowded.getCards).save("free", "", missed)).added !== 100)
    throw new Error("Mistakes were lost");
});
resetDatabases();
