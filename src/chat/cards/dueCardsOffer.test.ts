/*
 * Runs the due-cards offer, its stored daily mark and the cards shelf against a real cards store
 * on an emptied test device. The shared clock sets the time, and the setup moves it forward so
 * that graded cards fall due again. Each offer is created first, then allowed and opened, since it
 * counts nothing before both have happened. The stored mark is read back to see what a later
 * opening would compare with.
 */
import { createCardsStore } from "@/cards/store/cardsStore";
import { addDeck, clock, DAY, emptyDevice } from "@/cards/store/testStore";
import { toLocalDayKey } from "@/core/time/days";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createCardsShelf, startsToday } from "./cardsShelf";
import { createDueCardsOffer } from "./dueCardsOffer";
import { DUE_CARDS_SEEN_KEY, readDueCardsSeen } from "./dueCardsSeen";

let cards: ReturnType<typeof createCardsStore>["cards"];

/** Three cards are due. */
beforeEach(async () => {
  await emptyDevice();
  await addDeck("d", 3);
  ({ cards } = createCardsStore(() => clock.now));
  await cards.get().load();
  await cards.get().setTabEnabled(true);
  // Grading gives each card a schedule; the jump of 60 days then carries all three past their due
  // dates.
  for (const { id } of cards.get().cards) await cards.get().grade(id, 3);
  clock.now += 60 * DAY;
});

/**
 * Creating the offer starts its own read of the mark. Awaiting another read lets that one settle,
 * as the offer shows 0 until then.
 */
async function startOffer() {
  const offer = createDueCardsOffer(cards, () => clock.now);
  await readDueCardsSeen();
  return offer;
}

// Three cards are due in each case. A mark from yesterday does not count, and today's mark of 2 is
// exceeded. With 5 the offer stays silent but lowers the mark to 3, which is why the stored count
// is 3 even there. A count of 3.5 is no integer, so the whole record is dropped.
test.each([
  { daysAgo: 1, count: 9, shown: 3 },
  { daysAgo: 0, count: 2, shown: 3 },
  { daysAgo: 0, count: 3, shown: 0 },
  { daysAgo: 0, count: 5, shown: 0 },
  { daysAgo: 0, count: 3.5, shown: 3 },
])("after $count were told of $daysAgo days ago, $shown are", async ({ daysAgo, count, shown }) => {
  const day = toLocalDayKey(clock.now - daysAgo * DAY);
  keyValueStore.entries.set(DUE_CARDS_SEEN_KEY, JSON.stringify({ day, count }));
  const offer = await startOffer();
  offer.allow(true);
  offer.open();
  expect(offer.due.get()).toBe(shown);
  offer.markShown();
  expect(await readDueCardsSeen()).toEqual({ day: toLocalDayKey(clock.now), count: 3 });
});

test("the offer waits until it is allowed, follows reviews, and is made once", async () => {
  const offer = await startOffer();
  const close = offer.open();
  // Nothing is shown before permission, so this call must neither write a mark nor use up the
  // opening's single one.
  offer.markShown();
  expect([offer.due.get(), await readDueCardsSeen()]).toEqual([0, null]);
  offer.allow(true);
  offer.markShown();
  await cards.get().grade("d-0", 3);
  expect(offer.due.get()).toBe(2);
  close();
  // The mark says 3 and only 2 are due now, so the second opening offers nothing.
  offer.open();
  expect(offer.due.get()).toBe(0);
});

test("what Wyla keeps under one name lies in one deck of his, beside the user's own of that name", async () => {
  const shelf = createCardsShelf(cards.get);
  const { id: own } = await cards.get().createDeck("ملخص");
  const first = await shelf.keep("ملخص", [
    { front: "س", back: "ج" },
    { front: "بلا جواب", back: " " },
  ]);
  expect(first).toEqual({ added: 1, deckId: expect.not.stringMatching(own) });
  // The name is trimmed before it is matched, so this card joins the deck made by the first call.
  expect(await shelf.keep(" ملخص\n", [{ front: "س2", back: "ج" }])).toEqual(first);
  await cards.get().setTabEnabled(false);
  await expect(shelf.keep("ملخص", [])).rejects.toThrow("cards_unavailable");
});

test("new cards start today; with the tab off nothing is offered", async () => {
  const { id: deckId } = await cards.get().createDeck("الخلية");
  const card = (front: string) => ({ kind: "basic", front, back: "ج", hint: "" }) as const;
  await cards.get().addAllCards(deckId, [card("س"), card("س2")], null);
  const ids = cards.get().cards.flatMap((added) => (added.deckId === deckId ? added.id : []));
  expect(startsToday(cards.get(), deckId, ids, clock.now)).toEqual({ today: 2, total: 2, batch: 2 });
  // One id without a card makes the whole answer null.
  expect(startsToday(cards.get(), deckId, [...ids, "deleted"], clock.now)).toBeNull();

  await cards.get().setTabEnabled(false);
  const offer = await startOffer();
  offer.allow(true);
  offer.open();
  expect(offer.due.get()).toBe(0);
});
