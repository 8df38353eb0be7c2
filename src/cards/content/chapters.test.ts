/*
 * Checks how a card's chapter is resolved, found by title and chosen for new cards, and how new
 * ids are made. One deck with two chapters serves all tests.
 */
import { cardChapterId, defaultChapterId, matchingChapterId, newChapterId } from "./chapters";
import { testCard, testDeck } from "./testCards";

/**
 * The two blanks in the title are meant: the search below types only one.
 */
const cells = { id: "ch-00000001", title: "The  Cell" };
const genes = { id: "ch-00000002", title: "الوراثة" };
const deck = testDeck("d", { chapters: [cells, genes] });

test("a chapter that the deck no longer has counts as none", () => {
  expect(cardChapterId({ chapterId: cells.id }, deck)).toBe(cells.id);
  expect(cardChapterId({ chapterId: "ch-0000000f" }, deck)).toBeNull();
  expect(cardChapterId({ chapterId: cells.id }, null)).toBeNull();
});

test("a chapter is found by its title as people type it", () => {
  expect(matchingChapterId(deck, " the cell ")).toBe(cells.id);
  expect(matchingChapterId(deck, " ")).toBeNull();
});

test("a new card follows the user's last one, not those of the pack or of other decks", () => {
  const pack = { cardId: "k", chapterId: cells.id, free: true, retired: false, syncedVersion: 1 };
  const cards = [
    testCard("1", "d", { createdAt: 5, chapterId: cells.id }),
    testCard("2", "d", { createdAt: 5, chapterId: genes.id }),
    testCard("3", "d", { createdAt: 9, pack }),
    testCard("4", "other", { createdAt: 9, chapterId: cells.id }),
  ];
  // Cards 1 and 2 are equally old, so the later in the list decides. Card 3 is newer but comes
  // from a pack, and card 4 is in another deck.
  expect(defaultChapterId(deck, cards)).toBe(genes.id);
  expect(defaultChapterId(testDeck("d"), cards)).toBeNull();
});

test("a new chapter never takes an id in use", () => {
  // The first draw shortens to 00000002, which the second chapter has. The next one is lowercased
  // and filled up with zeros.
  const drawn = ["0000-0002-ffff", "A"];
  expect(newChapterId(deck, () => drawn.shift()!)).toBe("ch-a0000000");
});
