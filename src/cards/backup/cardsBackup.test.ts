/*
 * Checks that a cards backup survives being written, turned to JSON and read again, and which
 * faults refuse it. The shared deck, card, schedule, picture and pack are valid together, so a
 * case can change one thing and look at the path that is reported.
 */
import { testCard, testDeck } from "@/cards/content/testCards";
import type { CardSchedule } from "@/cards/content/types";
import { createCardsBackup, emptyCardsBackup, parseCardsBackup } from "./cardsBackup";

const deck = testDeck("d");
const card = testCard("c", "d");
const schedule: CardSchedule = {
  cardId: "c",
  state: "review",
  due: 10,
  stability: 1,
  difficulty: 5,
  reps: 1,
  lapses: 0,
  lastReview: 5,
};
const image = { id: "a".repeat(64), width: 10, height: 10 };
const chapter = { id: "ch-00000001", title: "فصل" };
const pack = { id: "cp-1", revision: "0".repeat(16), complete: true, chapters: [{ ...chapter, free: true }] };
const link = {
  cardId: `k-${"0".repeat(12)}`,
  chapterId: chapter.id,
  free: true,
  retired: false,
  syncedVersion: 1,
};

/**
 * Lays a change over a valid backup and answers the first path reported, or undefined when the
 * backup is taken. A key in the change replaces the whole list, while the other lists stay valid.
 */
function refusedPath(change: object): string | undefined {
  const report = jest.fn();
  const backup = { version: 1, decks: [deck], cards: [card], schedules: [schedule], ...change };
  return parseCardsBackup(backup, report) ? undefined : report.mock.calls[0][0];
}

test("what is written can be read again, pictures, packs and voices included", () => {
  const decks = [testDeck("d", { chapters: [chapter] }), testDeck("p", { source: "pack", pack })];
  const frontAudio = { id: "b".repeat(64), format: "mp3" as const };
  // The first card has an empty front and passes by its picture alone. "constructor" is a name
  // that ordinary objects inherit, so a lookup by id in one would find something that is not a
  // card.
  const cards = [
    testCard("c", "d", { chapterId: chapter.id, frontImage: image, front: "" }),
    testCard("constructor", "p", { pack: link, frontAudio, source: { kind: "pdf", page: 1, label: "كتاب" } }),
  ];
  const backup = createCardsBackup({ decks, cards, schedules: new Map([["c", schedule]]) });
  expect(parseCardsBackup(JSON.parse(JSON.stringify(backup)))).toEqual(backup);
  expect(parseCardsBackup(emptyCardsBackup())).toEqual(emptyCardsBackup());
});

// A row holds a name, the change and the expected path. Places count from 0, so the second deck is
// decks.1. Cards are checked before schedules, which is why a refused card is named and not the
// schedule that depends on it.
test.each([
  ["version", { version: 2 }, "envelope"],
  ["1001 decks", { decks: Array(1001).fill(deck) }, "envelope"],
  ["1000 decks", { decks: Array(1000).fill(deck) }, undefined],
  ["a deck without a title", { decks: [deck, { ...deck, title: " " }] }, "decks.1"],
  ["an id from elsewhere", { decks: [{ ...deck, id: "@/cards/d" }] }, "decks.0"],
  ["two chapters of one id", { decks: [{ ...deck, chapters: [chapter, chapter] }] }, "decks.0"],
  ["a pack without a revision", { decks: [{ ...deck, pack: { ...pack, revision: "1" } }] }, "decks.0"],
  ["a card of another deck", { cards: [{ ...card, deckId: "other" }] }, "cards.0"],
  ["a card without a question", { cards: [{ ...card, front: "" }] }, "cards.0"],
  ["a broken picture", { cards: [{ ...card, frontImage: { ...image, width: 0 } }] }, "cards.0"],
  ["a broken source", { cards: [{ ...card, source: { kind: "pdf", page: 0, label: "a" } }] }, "cards.0"],
  ["a schedule without its card", { schedules: [{ ...schedule, cardId: "x" }] }, "schedules.0"],
])("a backup with %s", (_case, change, path) => {
  expect(refusedPath(change)).toBe(path);
});

test("a backup that could not be restored is not made", () => {
  // This is one chapter more than a pack may have. The padded ids stay distinct and well formed,
  // so the count is the only fault.
  const chapters = Array.from({ length: 201 }, (_, index) => ({
    id: `ch-${String(index).padStart(8, "0")}`,
    title: "فصل",
    free: true,
  }));
  const large = testDeck("p", { source: "pack", pack: { ...pack, chapters } });
  expect(() => createCardsBackup({ decks: [large], cards: [], schedules: new Map() })).toThrow(
    "cards_backup_refused: decks.0",
  );
});

test("a study plan that can't be read costs only itself", () => {
  const report = jest.fn();
  // The plan has a version that is not read. The subjects link one deck that the backup carries
  // and one that it doesn't; the second link is dropped without a report.
  const parts = {
    studyPlan: { version: 2 },
    subjects: { version: 1, links: { d: "u-00000001", other: "u-00000001" } },
  };
  const backup = parseCardsBackup({ version: 1, decks: [deck], cards: [], schedules: [], ...parts }, report);
  expect(report.mock.calls).toEqual([["studyPlan"]]);
  expect(backup?.subjects?.links).toEqual({ d: "u-00000001" });
  expect(backup).not.toHaveProperty("studyPlan");
});
