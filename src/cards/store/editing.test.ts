/*
 * Drives a cards store through edits of decks, chapters, cards and study preferences, and checks
 * both what is shown and what a reload reads back. Each test starts with a deck "d" of three
 * cards, put in place before the store is created. The store's clock moves on by one at each
 * reading, so that changes made one after another get different times.
 */
import { cardsInDeck } from "@/cards/content/cardCollection";
import { studySnapshot } from "@/cards/progress/studySnapshot";
import { DEFAULT_STUDY_PREFERENCES } from "@/cards/scheduling/studyState";
import { buildTodayQueue } from "@/cards/scheduling/todayQueue";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { createCardsStore } from "./cardsStore";
import { addDeck, clock, emptyDevice } from "./testStore";

let store: ReturnType<typeof createCardsStore>;
/**
 * Asks the store anew at each call. A result that is kept goes on showing the state of its moment.
 */
const now = () => store.cards.get();
const content = { front: "سؤال", back: "جواب", hint: "" };

/** What is shown must be what the next start reads. */
async function expectSameAfterRestart() {
  // Taken before the reload, which replaces the state that `now` returns.
  const { decks, cards, drafts } = now();
  await now().reload();
  expect(now()).toMatchObject({ decks, cards, drafts });
}

beforeEach(async () => {
  await emptyDevice();
  await addDeck("d", 3);
  store = createCardsStore(() => (clock.now += 1));
});

test("decks, chapters and cards are shown as they are kept", async () => {
  // The space and line break around the text are dropped, and its 90 letters are cut to 80.
  const deck = await now().createDeck(` ${"a".repeat(90)}\n`);
  expect(deck).toMatchObject({ title: "a".repeat(80), source: "user", sortOrder: 1 });
  // `adoptLoose` puts the three cards that have no chapter yet into the new one.
  const chapter = await now().addChapter("d", "فصل", { adoptLoose: true });
  expect((await now().addChapter("d", "فصل")).title).toBe("فصل 2");
  // No chapter is named for the card, yet it goes to the first one and not to "فصل 2", which was
  // added last.
  const card = await now().addCard("d", content);
  expect(card.chapterId).toBe(chapter.id);
  await now().addAllCards(deck.id, [{ ...content, kind: "basic" }], null);
  await now().updateDeck("d", { examDate: "2030-01-01" });
  await now().renameChapter("d", chapter.id, "مدخل");
  await now().setCardsChapter([card.id], null);
  await expectSameAfterRestart();
  await now().removeChapter("d", chapter.id);
  // The three first cards and the added one are all still there: removing a chapter loosens its
  // cards and deletes none.
  expect(cardsInDeck(now().cards, "d").map(({ chapterId }) => chapterId)).toEqual([null, null, null, null]);
  await now().removeCard("d-0");
  await now().removeDeck(deck.id);
  await expectSameAfterRestart();
  // Five cards existed, four in "d" and one in the created deck. Removing "d-0" leaves four, and
  // the removed deck takes its own card along.
  expect(now().cards).toHaveLength(3);
  await expect(now().createDeck(" ")).rejects.toThrow("invalid_title");
});

test("the cards of a chosen chapter stay in the plan when the chapter is removed", async () => {
  const chapter = await now().addChapter("d", "فصل", { adoptLoose: true });
  // The plan is narrowed to a chapter that is about to go. If the choice kept naming it, none of
  // the three cards would be planned.
  await now().setStudyPreferences("d", { ...DEFAULT_STUDY_PREFERENCES, chapters: [chapter.id] });
  await now().removeChapter("d", chapter.id);
  expect(buildTodayQueue(now(), clock.now, 0).newCount).toBe(3);
});

test("an edit from an old editor is stale, and leaves other decks' lists alone", async () => {
  await addDeck("other", 2);
  await now().load();
  // Kept for the identity check below.
  const other = cardsInDeck(now().cards, "other");
  const [opened] = now().cards;
  // Null means the edit was stored. It raises the card's version from 1 to 2, while `opened` still
  // carries version 1.
  expect(await now().editCard(opened!, content, "ملاحظة")).toBeNull();
  // The same old card is sent again, so this edit is refused and its text must not appear.
  expect(await now().editCard(opened!, { ...content, back: "متأخر" }, "")).toBe("stale");
  // `toBe` asks for the very same array, so an edit in one deck must not rebuild the list of
  // another.
  expect(cardsInDeck(now().cards, "other")).toBe(other);
  expect(now().cards.find(({ id }) => id === opened!.id)).toMatchObject({
    back: "جواب",
    version: 2,
    wylaNote: "ملاحظة",
  });
  await expectSameAfterRestart();
});

test("a shared deck keeps its order, and gets names where it has none", async () => {
  // Places 0 and 1 exist, 5 lies beyond the two chapters and null means none, so the last two
  // cards end up loose.
  const cards = [0, 1, 5, null].map((chapter, index) => ({ ...content, front: `سؤال ${index}`, chapter }));
  const deck = await now().importDeck({ title: "", chapters: ["فصل", "فصل"], cards });
  expect(deck.title).toBe(cardsStrings.share.importedTitle);
  expect(deck.chapters?.map(({ title }) => title)).toEqual(["فصل", "فصل 2"]);
  const [first, second] = deck.chapters!;
  await now().reload();
  expect(cardsInDeck(now().cards, deck.id).map(({ front, chapterId }) => [front, chapterId])).toEqual([
    ["سؤال 0", first!.id],
    ["سؤال 1", second!.id],
    ["سؤال 2", null],
    ["سؤال 3", null],
  ]);
});

test("a deck moved into another brings its cards and their schedules", async () => {
  await addDeck("target", 1);
  await now().load();
  // The schedule is kept to show that it follows the card into the other deck.
  const { next } = await now().grade("d-0", 3);
  await now().moveDeckInto("d", "target");
  expect(now().decks.map(({ id }) => id)).toEqual(["target"]);
  expect(now().schedules.get("d-0")).toEqual(next);
  await expectSameAfterRestart();
  await expect(now().moveDeckInto("target", "target")).rejects.toThrow("invalid_merge");
});

test("a deck that is moved into another takes none of its new cards out of the day's plan", async () => {
  await addDeck("source", 8, { sortOrder: 1 });
  await addDeck("target", 2, { sortOrder: 2 });
  await now().load();
  await now().grade("target-0", 3);
  const planned = () => buildTodayQueue(studySnapshot(now()), clock.now, 1).cardIds;
  const before = planned();
  // Nine are the eight cards of "source" and the one of "target" that was not graded. With the
  // three of "d" that makes twelve.
  expect(before).toHaveLength(9 + cardsInDeck(now().cards, "d").length);
  await now().moveDeckInto("source", "target");
  // Sorted on both sides, because the merge may change the order but not which cards are planned.
  expect([...planned()].sort()).toEqual([...before].sort());
});

test.each([
  [{ minutes: 0 }, false],
  [{ minutes: 30, newPerDay: 5 }, true],
  [{ newPerDay: 301 }, false],
  [{ chapters: [] }, false],
  [{ chapters: ["__loose__"] }, true],
  [{ chapters: ["ch-0000000f"] }, false],
])("study preferences %j", async (change, stored) => {
  await now().load();
  const preferences = {
    minutes: null,
    chapters: null,
    order: "sequence",
    review: "mixed",
    ...change,
  } as const;
  expect(await now().setStudyPreferences("d", preferences)).toBe(stored);
  // A deck that does not exist is refused even when the preferences themselves are fine.
  expect(await now().setStudyPreferences("gone", preferences)).toBe(false);
  expect(now().study.preferences.d).toEqual(stored ? preferences : undefined);
  // After loading the deck has a target. Stored preferences take it away, and refused ones leave
  // it in place.
  expect(now().study.targets.d === undefined).toBe(stored);
});
