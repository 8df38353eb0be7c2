/*
 * Runs the read queries against a database that is emptied before each test. Rows go in through
 * the regular writes where a round trip is checked, and through raw SQL where the test needs
 * values that those writes would not produce.
 */
import { testCard, testDeck } from "@/cards/content/testCards";
import { getDatabase } from "./cardsDatabase";
import { insertDeckWithCards } from "./cardWrites";
import {
  countIntroducedSince,
  hasSavedCardActivity,
  loadCardsData,
  readStudyActivity,
  referencedCardImageIds,
  referencedPackAudio,
} from "./readCards";
import { emptyCardsDatabase } from "./testDatabase";

// The tests reuse ids such as "d" and "c", which would collide without this.
beforeEach(emptyCardsDatabase);

const hex = (digit: string) => digit.repeat(64);

test("records come back as they were stored", async () => {
  expect(await hasSavedCardActivity()).toBe(false);
  const chapter = { id: "ch-00000001", title: "فصل" };
  const pack = {
    id: "cp-1",
    revision: "0".repeat(16),
    complete: true,
    chapters: [{ ...chapter, free: true }],
  };
  const deck = testDeck("d-1", { examDate: "2030-01-01", chapters: [chapter] });
  const packDeck = testDeck("d-2", { source: "pack", pack, sortOrder: -1 });
  // The two cards share the optional values between them. Second 0 and `free: false` show that
  // falsy values do not come back as absent.
  const cards = [
    testCard("c-1", "d-1", {
      createdAt: 1,
      source: { kind: "youtube", videoId: "abcdefghijk", seconds: 0 },
      chapterId: chapter.id,
      frontImage: { id: hex("a"), width: 1, height: 2, alt: "صورة" },
    }),
    testCard("c-2", "d-1", {
      createdAt: 2,
      pack: { cardId: "k-1", chapterId: chapter.id, free: false, retired: true, syncedVersion: 3 },
      backImage: { id: hex("b"), width: 1, height: 2, pack: true },
    }),
  ];
  await insertDeckWithCards(packDeck, []);
  // The cards go in reversed, so their expected order can only come from `createdAt`.
  await insertDeckWithCards(deck, cards.toReversed());
  expect(await loadCardsData()).toEqual({
    decks: [packDeck, deck],
    cards,
    schedules: new Map(),
    drafts: [],
    suggestions: [],
  });
  // The image of "c-2" is marked as the pack's, so "own" leaves it out.
  expect(await referencedCardImageIds("own")).toEqual([hex("a")]);
  expect(await hasSavedCardActivity()).toBe(true);
});

test("damaged values read as absent and never hide a card", async () => {
  const database = await getDatabase();
  // Each value fails in its own way: a day that February lacks, a pack chapter without `free`, a
  // chapter id with a capital letter, a blank title, a kind in capitals, a pack card without its
  // synced version, and an image that is no JSON.
  await database.exec(`
    INSERT INTO decks (id, title, exam_date, source, created_at, updated_at, pack_id, pack_revision, pack_chapters, chapters)
      VALUES ('d', 'a', '2030-02-30', 'other', 1, 1, 'cp-1', '1', '[{"id":"ch-00000001","title":"a"}]',
        '[{"id":"ch-0000000A","title":"a"},{"id":"ch-0000000a","title":" "},{"id":"ch-0000000b","title":"b"}]');
    INSERT INTO cards (id, deck_id, kind, front, created_at, updated_at, source_kind, source_ref,
        source_position, pack_card_id, pack_chapter_id, front_image)
      VALUES ('c', 'd', 'CLOZE', 'a', 1, 1, 'pdf', 'a', 0, 'k-1', 'ch-00000001', '{');
    INSERT INTO pack_audio VALUES ('c', '{"id":"${hex("1")}","format":"wav"}', '{"id":"${hex("2")}","format":"mp3"}');
    INSERT INTO schedules VALUES ('c', 'lost', 1, 1, 1, 1, 1, NULL);
  `);
  const { decks, cards, schedules } = await loadCardsData();
  // One bad chapter costs the deck its whole pack, but its own chapters are dropped singly, so the
  // third survives.
  expect(decks[0]).toMatchObject({
    examDate: null,
    source: "user",
    pack: null,
    chapters: [{ id: "ch-0000000b", title: "b" }],
  });
  const backAudio = { id: hex("2"), format: "mp3" };
  expect(cards[0]).toMatchObject({ kind: "basic", source: null, pack: null, frontImage: null, backAudio });
  // The key itself is missing, not null, because `mapCardRow` sets it only for readable audio.
  expect(cards[0]).not.toHaveProperty("frontAudio");
  expect(schedules.get("c")?.state).toBe("new");
  expect(await referencedPackAudio()).toEqual([backAudio]);
});

test("today's study tells new cards from those met before", async () => {
  await insertDeckWithCards(testDeck("d"), [testCard("old", "d"), testCard("new", "d")]);
  const database = await getDatabase();
  // "old" was new at 99, just before the start, so its entry at 100 counts as a review only. "new"
  // at exactly 100 is included.
  await database.exec(`INSERT INTO review_log (card_id, grade, reviewed_at, previous_state) VALUES
    ('old', 1, 99, 'new'), ('old', 3, 100, 'learning'), ('new', 1, 100, 'new'), ('new', 3, 101, 'learning')`);
  const activity = await readStudyActivity(100);
  expect(activity.introducedCardIds).toEqual(["new"]);
  // Sorted because the query promises no order.
  expect([...activity.reviewedCardIds].sort()).toEqual(["new", "old"]);
  expect(await countIntroducedSince(100)).toBe(1);
});

// The hour counts from local midnight of the tested day and may lie outside it; the third value is
// the noted day, or null.
test.each([
  ["this morning, before the day was noted", 8, null, true],
  ["noted today, before a flight to the west", -5, "2026-03-20", true],
  ["noted today, before a flight to the east", 30, "2026-03-20", true],
  ["noted yesterday, before a flight to the east", 3, "2026-03-19", false],
  ["with a clock that was a year ahead, before the day was noted", 8760, null, false],
  ["with a clock that was a day ahead", 30, "2026-03-21", false],
])("an answer %s counts for today or not", async (_name, hour, day, counts) => {
  await insertDeckWithCards(testDeck("d"), [testCard("c", "d")]);
  // Months count from 0, so 2 is March.
  const since = new Date(2026, 2, 20).getTime();
  const database = await getDatabase();
  // Where a day is noted it decides over the time: hour 30 falls on the next day, yet counts with
  // "2026-03-20", and hour 3 does not with "2026-03-19".
  await database.run(
    "INSERT INTO review_log (card_id, grade, reviewed_at, previous_state, day) VALUES ('c', 3, ?, 'new', ?)",
    [since + hour * 3_600_000, day],
  );
  expect((await readStudyActivity(since)).reviewedCardIds).toEqual(counts ? ["c"] : []);
});
