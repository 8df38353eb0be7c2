/*
 * Runs the card database's write functions against a real database and checks what the tables hold
 * afterwards. A test puts in a deck with cards, makes one or more writes, and then reads back
 * through `loadCardsData` or counts rows. The tests look above all at what a write must leave
 * alone: edits made in the meantime, rows saved by another call, and anything from a call that
 * failed. They share one database, so the order of steps inside a test matters, while the tests
 * themselves don't build on one another.
 */
import { testCard, testDeck } from "@/cards/content/testCards";
import type { CardDraft, CardSchedule } from "@/cards/content/types";
import { loadRecentActions, readAction, runLoggedAction } from "./actionLog";
import { getDatabase } from "./cardsDatabase";
import { deleteCard, insertDeckWithCards, mergeCardsRecords, updateCardContent } from "./cardWrites";
import { deleteDeck, mergeDeckInto, saveDeck } from "./deckWrites";
import { approveDrafts, insertDrafts } from "./draftWrites";
import { applyPackSync } from "./packWrites";
import { loadCardsData } from "./readCards";
import { recordReview, undoReview } from "./reviewWrites";
import { emptyCardsDatabase } from "./testDatabase";

// The tests use the same ids again and again, such as deck "d" and card "c", so rows left by an
// earlier test would clash with the next one's inserts and spoil its counts.
beforeEach(emptyCardsDatabase);

const deck = testDeck("d");

/**
 * A schedule for a card that was reviewed once; `rest` comes last in the spread, so it overrides
 * both the due time and the memory values.
 */
function testSchedule(cardId: string, rest: Partial<CardSchedule> = {}): CardSchedule {
  const memory = { stability: 1.5, difficulty: 5, reps: 1, lapses: 0, lastReview: 5 };
  return { cardId, state: "review", due: 10, ...memory, ...rest };
}

/**
 * The content comes from `testCard`, so a draft and a card with the same id read alike. Drafts
 * made here share batch "b" and replace no card.
 */
function testDraft(id: string, deckId: string): CardDraft {
  const { kind, front, back, hint, wylaNote } = testCard(id, deckId);
  const none = { newDeckTitle: null, replacesCardId: null, baseVersion: null, operationId: null };
  const batch = { batchId: "b", batchTitle: "b", createdAt: 1, sortOrder: 0 };
  return { id, deckId, kind, front, back, hint, wylaNote, chapterId: null, source: null, ...none, ...batch };
}

async function count(table: string): Promise<number> {
  // A table name can't be a bound parameter, so it is put into the SQL text; pass literal names
  // here. COUNT without grouping gives one row even for an empty table, which is why `row!` holds.
  const row = await (await getDatabase()).first<{ count: number }>(`SELECT COUNT(*) AS count FROM ${table}`);
  return row!.count;
}

test("a card whose id exists undoes everything that was saved with it", async () => {
  // 81 different cards, and then the first one again as the 82nd, so that the clash comes from
  // inside the call itself and not from a row stored before.
  const cards = Array.from({ length: 81 }, (_, index) => testCard(`c-${index}`, "d"));
  await expect(insertDeckWithCards(deck, [...cards, cards[0]!])).rejects.toThrow();
  // The deck must be gone too, not just the cards: the same deck and the same 81 cards are
  // inserted again right after this.
  expect(await count("decks")).toBe(0);
  await insertDeckWithCards(deck, cards);
  expect(await count("cards")).toBe(81);
});

test("an edit from an old version writes nothing", async () => {
  await insertDeckWithCards(deck, [testCard("c", "d", { version: 3 })]);
  const edited = testCard("c", "d", { version: 3, front: "جديد" });
  // The second argument is the version that the edit started from. The stored card is at 3, so an
  // edit that started from 2 is refused with false and no error.
  expect(await updateCardContent(edited, 2)).toBe(false);
  expect((await loadCardsData()).cards[0]?.front).not.toBe("جديد");
  // Here the edit started from 3, which is what is stored, so it goes through and the card takes
  // the version that it brings along, 4.
  expect(await updateCardContent({ ...edited, version: 4 }, 3)).toBe(true);
  expect((await loadCardsData()).cards[0]).toMatchObject({ front: "جديد", version: 4 });
});

test("a saved deck keeps its cards and the time of its creation", async () => {
  await insertDeckWithCards(deck, [testCard("c", "d")]);
  // `createdAt: 99` is handed in on purpose: the expected deck below still has its first creation
  // time, while title, source and `updatedAt` are taken over.
  await saveDeck({ ...deck, title: "آخر", source: "import", createdAt: 99, updatedAt: 99 });
  const { decks, cards } = await loadCardsData();
  expect(decks).toEqual([{ ...deck, title: "آخر", source: "import", updatedAt: 99 }]);
  expect(cards).toHaveLength(1);
});

test("a deck takes all that hangs on it along, but no drafts", async () => {
  await insertDeckWithCards(deck, [testCard("c", "d")]);
  await recordReview(testSchedule("c"), 3, "new", 5);
  await insertDrafts([testDraft("draft", "d")]);
  await deleteDeck("d");
  for (const table of ["cards", "schedules", "review_log"]) expect(await count(table)).toBe(0);
  // The draft names the deleted deck, yet its row stays.
  expect(await count("drafts")).toBe(1);
});

test("a merge keeps the cards and drafts that came after its plan", async () => {
  const target = testDeck("target", { chapters: [{ id: "ch-00000001", title: "a" }] });
  await insertDeckWithCards(target, []);
  // Card "late" has a chapter that the target deck doesn't have, and the plan below doesn't
  // mention the card.
  await insertDeckWithCards(deck, [testCard("1", "d"), testCard("late", "d", { chapterId: "ch-0000000f" })]);
  await insertDrafts([testDraft("late draft", "d")]);
  const cards = [{ id: "1", chapterId: "ch-00000001" }];
  // The plan lists card "1" and no drafts. What it leaves out must still move before the source
  // deck goes, or it would be lost with that deck.
  await mergeDeckInto({ deck: target, cards, drafts: [], sourceId: "d" });
  const data = await loadCardsData();
  expect(data.decks.map(({ id }) => id)).toEqual(["target"]);
  // Card "1" gets the chapter from the plan; "late" moves as well, but with null, since its old
  // chapter means nothing in the target.
  expect(data.cards.map(({ id, deckId, chapterId }) => [id, deckId, chapterId])).toEqual([
    ["1", "target", "ch-00000001"],
    ["late", "target", null],
  ]);
  expect(data.drafts[0]?.deckId).toBe("target");
});

test("a review saved beside another's failure stays saved", async () => {
  await insertDeckWithCards(deck, [testCard("c", "d")]);
  // Not awaited, so that the review starts while this insert is still under way. It fails because
  // card "c" exists already, and its rollback must not take the review along.
  const failing = insertDeckWithCards(testDeck("other"), [testCard("new", "other"), testCard("c", "other")]);
  const review = recordReview(testSchedule("c"), 3, "new", 5);
  await expect(failing).rejects.toThrow();
  await review;
  expect((await loadCardsData()).schedules.get("c")).toEqual(testSchedule("c"));
  // One deck means that "other" was rolled back while "d" stayed.
  expect(await count("decks")).toBe(1);
});

test("an undone review brings the earlier schedule back, or none", async () => {
  await insertDeckWithCards(deck, [testCard("c", "d")]);
  const first = await recordReview(testSchedule("c"), 3, "new", 5);
  const second = await recordReview(testSchedule("c", { reps: 2 }), 3, "review", 6);
  // Undone from the latest back to the first: the caller hands in the schedule to restore, here
  // the one with `reps` 1 that the second review had replaced.
  await undoReview(second, testSchedule("c"), "c");
  expect((await loadCardsData()).schedules.get("c")).toEqual(testSchedule("c"));
  // Before the first review there was no schedule, so null removes the row instead of writing one.
  await undoReview(first, null, "c");
  expect((await loadCardsData()).schedules.size).toBe(0);
  expect(await count("review_log")).toBe(0);
});

test("a restore adds what is new and leaves what is there", async () => {
  // A media id is 64 hexadecimal digits, so a repeated letter serves as one.
  const frontAudio = { id: "a".repeat(64), format: "mp3" as const };
  await insertDeckWithCards(deck, [testCard("c", "d")]);
  const records = {
    decks: [{ ...deck, title: "من النسخة" }],
    cards: [testCard("c", "d", { front: "من النسخة" }), testCard("new", "d", { frontAudio })],
    schedules: [testSchedule("c"), testSchedule("new")],
  };
  // The result counts added cards: "new" is added and "c" was there, which gives 1. The two added
  // schedules don't count, and a second run finds nothing left to add.
  expect(await mergeCardsRecords(records)).toBe(1);
  expect(await mergeCardsRecords(records)).toBe(0);
  const { decks, cards, schedules } = await loadCardsData();
  expect(decks).toEqual([deck]);
  expect(cards).toEqual([testCard("c", "d"), testCard("new", "d", { frontAudio })]);
  expect(schedules.size).toBe(2);
  // A schedule whose card is neither stored nor among the records makes the merge fail.
  await expect(
    mergeCardsRecords({ decks: [], cards: [], schedules: [testSchedule("lost")] }),
  ).rejects.toThrow();
});

test("a pack update passes over the card that the user edited", async () => {
  await insertDeckWithCards(deck, [testCard("edited", "d", { version: 2 }), testCard("same", "d")]);
  // The update expects version 1. Card "edited" is stored at 2, so it is passed over, while "same"
  // is still at 1 and takes the new front.
  const update = (id: string) => ({
    card: testCard(id, "d", { front: "من الحزمة", version: 2 }),
    expectedVersion: 1,
  });
  const frontAudio = { id: "a".repeat(64), format: "m4a" as const };
  await applyPackSync({
    deck: { ...deck, title: "الحزمة" },
    inserts: [testCard("new", "d")],
    updates: [update("edited"), update("same")],
    audio: [{ cardId: "new", front: frontAudio, back: null }],
  });
  const data = await loadCardsData();
  expect(data.decks[0]?.title).toBe("الحزمة");
  // The cards come back as "edited", "new", "same", so the first keeps the user's text and the
  // last has the pack's.
  expect(data.cards.map((card) => card.front)).toEqual(["سؤال edited", "سؤال new", "من الحزمة"]);
  expect(data.cards[1]?.frontAudio).toEqual(frontAudio);
  // Null for both sides takes the card's pack audio away, row and all, rather than leaving an
  // empty row.
  const silent = [{ cardId: "new", front: null, back: null }];
  await applyPackSync({ deck, inserts: [], updates: [], audio: silent });
  expect(await count("pack_audio")).toBe(0);
});

test("approving drafts keeps the cards that the user edited meanwhile", async () => {
  // Cards "a" and "b" are at version 1, "c" and "d" at 2. The approval below expects 1 throughout,
  // so "c" and "d" count as edited meanwhile.
  const cards = ["a", "b", "c", "d"].map((id) => testCard(id, "d", { version: id < "c" ? 1 : 2 }));
  await insertDeckWithCards(deck, cards);
  await insertDrafts([testDraft("draft", "d")]);
  const rewrite = (id: string) => ({
    card: testCard(id, "d", { front: "مصاغ", version: 2 }),
    expectedVersion: 1,
    fallback: testCard(`${id}-new`, "d"),
  });
  const { kept } = await approveDrafts({
    decks: [],
    cards: [],
    replaced: [
      { id: "a", version: 1 },
      { id: "c", version: 1 },
    ],
    rewritten: [rewrite("b"), rewrite("d")],
    draftIds: ["draft"],
  });
  // Both kinds of conflict are reported: "c" should have been removed and "d" rewritten.
  expect(kept).toEqual(["c", "d"]);
  const data = await loadCardsData();
  // "a" was removed and "b" rewritten in place. "c" stays, and "d" stays beside its fallback
  // "d-new", so neither the user's edit nor the new text is lost.
  expect(data.cards.map(({ id }) => id)).toEqual(["b", "c", "d", "d-new"]);
  expect(data.cards[0]?.front).toBe("مصاغ");
  expect(data.drafts).toEqual([]);
});

test("an operation runs once, and leaves no log when it fails", async () => {
  // Seven days in milliseconds.
  const week = 604_800_000;
  await insertDeckWithCards(deck, [testCard("1", "d"), testCard("2", "d")]);
  const entry = { operationId: "o", kind: "delete", createdAt: week, before: { a: 1 } };
  const fail = () => Promise.reject(new Error("no"));
  // The failed run must leave no entry under "o"; otherwise the next call with the same id would
  // be taken for a repeat and skipped.
  await expect(runLoggedAction(entry, fail)).rejects.toThrow("no");
  expect(await runLoggedAction(entry, (runner) => runner.run("DELETE FROM cards WHERE id = '1'"))).toBe(true);
  // False means that the callback didn't run: it would have emptied the table, but one card is
  // left.
  expect(await runLoggedAction(entry, (runner) => runner.run("DELETE FROM cards"))).toBe(false);
  expect(await count("cards")).toBe(1);
  expect(await readAction("o")).toEqual({ ...entry, after: null, undoneAt: null });
  expect(await readAction("p")).toBeNull();
  // The log keeps a week.
  await runLoggedAction({ operationId: "p", kind: "none", createdAt: 2 * week }, async () => undefined);
  // "o" is now exactly a week older than "p", which is still within the limit, so both stay.
  expect(await loadRecentActions(0)).toHaveLength(2);
  await runLoggedAction({ operationId: "q", kind: "none", createdAt: 2 * week + 1 }, async () => undefined);
  // One millisecond more puts "o" past the week, and logging "q" drops it.
  expect((await loadRecentActions(0)).map(({ operationId }) => operationId)).toEqual(["p", "q"]);
  await deleteCard("2");
});
