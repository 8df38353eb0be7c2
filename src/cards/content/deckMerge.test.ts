/*
 * Plans merges between two small decks and compares the whole result. Both decks hold a chapter
 * with the same id and title, so the source's chapter has to get a new id and a numbered title.
 * The drafts are shared by all tests, while cards and decks are given for each case, and the clock
 * and id maker are fixed, so the expected ids can be written out.
 */
import { planDeckMerge } from "./deckMerge";
import { testCard, testDeck } from "./testCards";
import type { CardDraft, Deck } from "./types";

const chapter = { id: "ch-00000001", title: "مدخل" };
const target = testDeck("target", { title: "أحياء", chapters: [chapter] });
const source = testDeck("source", { title: "كيمياء", chapters: [chapter], examDate: "2030-01-01" });
/**
 * The cast stands in for full drafts, as the plan reads only these three fields. "other" already
 * belongs to the target, so it must not appear among the moves.
 */
const drafts = [
  { id: "kept", deckId: "source", chapterId: chapter.id },
  { id: "loose", deckId: "source", chapterId: null },
  { id: "other", deckId: "target", chapterId: null },
] as CardDraft[];

/**
 * Counting starts at 1, the number of the target's own chapter, so the first new id is
 * ch-00000002.
 */
function plan(from: Deck, into: Deck, cards = [testCard("1", from.id)]) {
  let count = 1;
  const newId = () => `ch-0000000${(count += 1)}`;
  return planDeckMerge({ source: from, target: into, cards, drafts, now: 9, newId });
}

test("chapters keep their cards, and loose cards stay together under the old deck's name", () => {
  const cards = [testCard("1", "source", { chapterId: chapter.id }), testCard("2", "source")];
  expect(plan(source, target, cards)).toEqual({
    deck: {
      ...target,
      updatedAt: 9,
      examDate: "2030-01-01",
      chapters: [chapter, { id: "ch-00000002", title: "مدخل 2" }, { id: "ch-00000003", title: "كيمياء" }],
    },
    cards: [
      { id: "1", chapterId: "ch-00000002" },
      { id: "2", chapterId: "ch-00000003" },
    ],
    drafts: [
      { id: "kept", chapterId: "ch-00000002" },
      { id: "loose", chapterId: "ch-00000003" },
    ],
  });
  // The plan works on a copy of the chapter list, so the deck that was passed in keeps its single
  // chapter.
  expect(target.chapters).toEqual([chapter]);
});

test("an empty deck leaves a chapter of its name", () => {
  const { deck, drafts: moved } = plan(testDeck("source", { title: "كيمياء" }), target, []);
  expect(deck.chapters?.at(-1)?.title).toBe("كيمياء");
  // "kept" names a chapter that this source deck doesn't list, so it falls back to the chapter
  // made from the title.
  expect(moved[0]).toEqual({ id: "kept", chapterId: deck.chapters?.at(-1)?.id });
});

test("what can't be merged is refused", () => {
  const pack = { id: "cp-1", revision: "1", complete: true, chapters: [] };
  expect(() => plan(target, target)).toThrow("invalid_merge");
  expect(() => plan(source, { ...target, pack })).toThrow("invalid_merge");
  // Ten cards in the target and 9,991 in the source make 10,001, one too many. Leaving out the
  // first gives exactly 10,000, which still fits.
  const many = Array.from({ length: 10_001 }, (_, index) =>
    testCard(`${index}`, index < 10 ? "target" : "source"),
  );
  expect(() => plan(source, target, many)).toThrow("deck_full");
  expect(() => plan(source, target, many.slice(1))).not.toThrow();
  // To these 99 come the source's one chapter and another for its loose card, 101 in all.
  const full = Array.from({ length: 99 }, (_, index) => ({ id: `${index}`, title: `${index}` }));
  expect(() => plan(source, { ...target, chapters: full })).toThrow("too_many_chapters");
});
