/*
 * Runs review visits against a loaded test store with a deck of 30 cards, following grades through
 * to the stored schedules and the ways on at the end. Each test starts from an emptied device at a
 * fixed noon, so that what is due or new today does not depend on when it runs. Most tests open a
 * visit, turn and grade its cards, and read the visit's state.
 */
import type { ReviewGrade } from "@/cards/scheduling/fsrs";
import type { Cards } from "@/cards/store/cards";
import { addDeck, emptyDevice, loadedCards, noon } from "@/cards/store/testStore";
import { type ReviewTarget, waysOn } from "./reviewBatch";
import { createReviewVisit, type ReviewOpening, type ReviewVisit } from "./reviewVisit";

let getCards: () => Cards;
beforeEach(async () => {
  // The clock is fixed before the deck is added and the cards are loaded, so that all of it falls
  // on the same day.
  jest.spyOn(Date, "now").mockReturnValue(noon);
  await emptyDevice();
  await addDeck("d", 30);
  getCards = await loadedCards();
});
afterEach(() => jest.restoreAllMocks());

function open(opening: Partial<ReviewOpening> = {}, target: Partial<ReviewTarget> = {}, cards = getCards) {
  return createReviewVisit(
    cards,
    { deckId: "d", chapterId: null, scope: null, ...target },
    { kind: "today", cardIds: null, isFirstOfDeck: false, ...opening },
  );
}

const queueOf = (visit: ReviewVisit) => visit.state.get().session.queue;

/**
 * submit gives null for a card that is not turned, so each grade needs a reveal first.
 */
function turnAndGrade(visit: ReviewVisit, grade: ReviewGrade) {
  visit.reveal();
  return visit.submit(grade);
}

test("batch follows batch without a card twice, until the day's plan is done", async () => {
  const visit = open();
  const seen: string[] = [];
  do {
    // Opening the visit has already started the first batch, so the first round skips this.
    if (seen.length > 0) visit.startBatch("today");
    seen.push(...queueOf(visit));
    while (!visit.state.get().end) await turnAndGrade(visit, 3);
  } while (visit.state.get().end!.ways.today > 0);
  expect(seen.length).toBeGreaterThan(7);
  // There is one schedule for each graded card, so a card met twice would leave fewer schedules
  // than ids seen.
  expect(getCards().schedules.size).toBe(seen.length);
  expect(visit.state.get().end!.ways.more).toBeGreaterThan(0);
});

// Unknown ids are dropped and the given order is kept. Nothing has been graded yet, so no card is
// due.
test("the first batch is what the address asks for", () => {
  expect(queueOf(open({ cardIds: ["d-7", "gone", "d-2"] }))).toEqual(["d-7", "d-2"]);
  expect(queueOf(open({ isFirstOfDeck: true }))).toHaveLength(5);
  expect(queueOf(open({ kind: "due" }))).toEqual([]);
});

test("a reload during a deck's first cards goes on with the rest, and afterwards starts no others", async () => {
  const begin = () => open({ isFirstOfDeck: true });
  const visit = begin();
  const five = queueOf(visit);
  // begin opens a second visit on the same store, as a reload would. With three left it gets the
  // last three of the five; with none left its queue is empty and it has ended at once.
  for (const left of [3, 0]) {
    while (visit.state.get().session.position < five.length - left) await turnAndGrade(visit, 3);
    expect(queueOf(begin())).toEqual(five.slice(five.length - left));
  }
  expect(begin().state.get().end?.ways.today).toBeGreaterThan(0);
});

// The mock fails on its first call alone. The failed grade leaves the card turned and in place; of
// two submits at once, one gets through, which makes two calls in all.
test("a card is graded once, only when turned, and stays when its grade cannot be stored", async () => {
  const grade = jest.fn(getCards().grade).mockRejectedValueOnce(new Error("disk"));
  const visit = open({}, {}, () => ({ ...getCards(), grade }));
  expect(await visit.submit(3)).toBeNull();
  await expect(turnAndGrade(visit, 3)).rejects.toThrow("disk");
  expect(visit.state.get()).toMatchObject({ revealed: true, busy: false, session: { position: 0 } });
  await Promise.all([visit.submit(3), visit.submit(3)]);
  expect([grade.mock.calls.length, visit.state.get().session.position]).toEqual([2, 1]);
});

// Grade 1 brings "d-0" back, so the queue holds it twice and two undos are needed. The first
// reopens the ended sitting; the second removes the return, the schedule and the count of new
// cards.
test("an undo after the last grade brings the card back turned, without its schedule", async () => {
  const visit = open({ cardIds: ["d-0"] });
  await turnAndGrade(visit, 1);
  await turnAndGrade(visit, 3);
  expect(visit.state.get().end?.line).toEqual(expect.any(String));
  await visit.undo();
  await visit.undo();
  expect(visit.state.get()).toMatchObject({ end: null, revealed: true, session: { queue: ["d-0"] } });
  expect([getCards().schedules.size, getCards().introducedToday]).toEqual([0, 0]);
});

test("once today's mistakes are done, what is left today of their subject comes next", async () => {
  await addDeck("mistakes", 1, { sortOrder: 1 });
  // Loaded again, so that the store includes the deck just added.
  const cards = await loadedCards();
  const subjectDecks = new Set(["mistakes", "d"]);
  const visit = open({}, { deckId: "mistakes", subjectDecks }, cards);
  await turnAndGrade(visit, 3);
  const { inSubject } = visit.state.get().end!.ways;
  expect(inSubject).toBeGreaterThan(0);
  // The visit's count has to match a fresh one over the whole subject, not just the deck of
  // mistakes.
  expect(inSubject).toBe(waysOn(cards(), { deckId: null, chapterId: null, scope: subjectDecks }, noon).today);
});
