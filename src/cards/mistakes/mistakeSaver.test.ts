/*
 * Runs the mistake saver, the mistakes record and the backup over a fake key-value store and
 * checks what they leave behind. The tests share `getCards`, which is set anew before each of
 * them, and build their questions with `item`. The saving tests compare the cards in the store
 * with the entries in the record, because a card and its entry have to come and go together. The
 * size tests fill the record directly, since `updateMistakes` applies its limits to each changed
 * record.
 */
import { createMistakesPart, MISTAKES_BACKUP_CHARS } from "@/cards/backup/mistakesPart";
import { CARD_LIMITS } from "@/cards/content/cardContent";
import { testCard } from "@/cards/content/testCards";
import { EMPTY_SELF_TESTS } from "@/cards/selftests/selfTestsRecord";
import { changeSelfTests, currentSelfTests } from "@/cards/selftests/selfTestsStore";
import type { Cards } from "@/cards/store/cards";
import { emptyDevice, loadedCards, noon } from "@/cards/store/testStore";
import { changeSubjects, EMPTY_SUBJECTS } from "@/cards/subjects/subjectsRecord";
import { randomId } from "@/core/hash";
import { keyValueStore } from "@/platform/keyValue.fake";
import {
  mistakeCardContent,
  mistakeExtras,
  mistakeFace,
  type MistakeItem,
  savedMistakes,
} from "./mistakeCard";
import { createMistakeSaver } from "./mistakeSaver";
import { heldMistakes, loadMistakes, MISTAKES_KEY, updateMistakes } from "./mistakesRecord";
import { parsePhotoMistake } from "./photoMistake";

/**
 * The key has the `t-…:q-…` form that `SOURCE_KEY` accepts; an entry with another form is refused
 * when the record is parsed. Both `correct` and `chosen` count from 0, so the right answer here is
 * the third option and the user's choice the first.
 */
const item = (number: number, rest: Partial<MistakeItem> = {}): MistakeItem => ({
  key: `t-1:q-${number}`,
  question: `سؤال ${number}`,
  options: ["أول", "ثانٍ", "ثالث"],
  correct: 2,
  chosen: 0,
  explain: "لأن",
  ...rest,
});
const items = [1, 2, 3].map((number) => item(number));
/**
 * Goes through `loadMistakes`, which answers a failed read with an empty record, so such a failure
 * shows up here as missing keys.
 */
const storedKeys = async () => Object.values((await loadMistakes()).cards).map(({ k }) => k);

let getCards: () => Cards;
// The device is emptied before the cards are loaded, so that the store does not start with the
// cards of the test before.
beforeEach(async () => {
  await emptyDevice();
  await changeSubjects(() => EMPTY_SUBJECTS);
  getCards = await loadedCards();
});

test("two saves at once share one deck, keep each other's entries and add no question twice", async () => {
  const saver = createMistakeSaver(getCards);
  // The shared queue starts the second save when the first has ended. The first adds questions 1
  // and 2; the second finds both saved and adds only 3, hence 2 added, then 1 added and 2 skipped.
  const [first, second] = await Promise.all([
    saver.save("free", "", items.slice(0, 2)),
    saver.save("free", "", items),
  ]);
  expect([first.added, second.added, second.skipped]).toEqual([2, 1, 2]);
  expect(getCards().decks.map(({ id }) => id)).toEqual([first.deckId]);
  // The order holds too, because `keepEntries` puts the entries it keeps before the new ones.
  expect(await storedKeys()).toEqual(items.map(({ key }) => key));

  // An entry whose card is gone no longer counts as saved, so one question is added again while
  // the other two are skipped.
  await getCards().removeCard(getCards().cards[0]!.id);
  expect(await saver.save("free", "", items)).toMatchObject({ added: 1, skipped: 2 });
});

test("the cards before a failure keep their entries, so that a retry adds only the rest", async () => {
  // Spreads the current store at each call, so the saver still sees the cards added so far. The
  // first two additions reach the real store and the third rejects.
  const failing = (): Cards => ({
    ...getCards(),
    addCard: (...card) =>
      getCards().cards.length < 2 ? getCards().addCard(...card) : Promise.reject(new Error("disk")),
  });
  await expect(createMistakeSaver(failing).save("free", "", items)).rejects.toThrow("disk");
  // The `finally` in `save` writes the two finished entries before the error reaches the caller,
  // and `heldMistakes` changes only after that write.
  expect(Object.keys(heldMistakes.get()!.cards)).toHaveLength(2);
  expect(await createMistakeSaver(getCards).save("free", "", items)).toMatchObject({ added: 1 });
  expect(getCards().cards).toHaveLength(3);
});

test("cards whose entries cannot be written are taken back", async () => {
  const saver = createMistakeSaver(getCards);
  const { deckId } = await saver.save("free", "", [item(9)]);
  const photo = parsePhotoMistake({ card: { front: "سؤال", back: "جواب" } })!;
  // Set only after the first save, whose card must survive. Whatever the two failing saves add has
  // to be gone again, which leaves one card.
  keyValueStore.failWrites = new Error("disk");
  await expect(saver.save("free", "", items)).rejects.toThrow();
  await expect(saver.savePhoto(deckId!, randomId(), photo)).rejects.toThrow();
  expect(getCards().cards).toHaveLength(1);
});

test("a photograph is saved once however often it is sent, and not into a deck that is gone", async () => {
  const saver = createMistakeSaver(getCards);
  const deck = await getCards().createDeck("صور");
  const photo = parsePhotoMistake({ card: { front: "سؤال", back: "جواب" }, trap: "فخ" })!;
  const request = randomId();
  // Both calls carry the same request id, so the second finds the entry `p:<request>` and answers
  // the id of the card that the first one made.
  const ids = await Promise.all([1, 2].map(() => saver.savePhoto(deck.id, request, photo)));
  expect(ids).toEqual(Array(2).fill(getCards().cards[0]!.id));
  expect((await loadMistakes()).cards).toMatchObject({ [ids[0]!]: { correct: "جواب", trap: "فخ" } });
  await expect(saver.savePhoto("gone", randomId(), photo)).rejects.toThrow("missing_deck");
});

// The letter takes two bytes. 500 passages of 3000 letters are 3,000,000 bytes, but dropping the
// oldest texts is enough, so all entries stay. 5000 right answers of 300 letters come to as much,
// and `correct` is never dropped from an entry, so whole entries go. 5001 is one more than
// `MAX_MISTAKES`.
test.each([
  ["long passages", 500, { passage: "ن".repeat(3000) }, true],
  ["long answers", 5000, { options: ["ن".repeat(300), "ب"], correct: 0 }, false],
  ["more entries than a read takes", 5001, {}, false],
])(
  "with %s the record stays readable on Android, at the cost of the oldest",
  async (_name, count, rest, keepsAll) => {
    // The moments rise with the index, which makes `c-0` the oldest. They start at 1 because
    // `parseExtras` refuses a moment of 0.
    const entries = Array.from({ length: count }, (_, index) => [
      `c-${index}`,
      mistakeExtras(item(1, rest), index + 1),
    ]);
    await updateMistakes(() => ({ version: 1, cards: Object.fromEntries(entries) }));
    // Counts bytes, not characters: Arabic text takes about twice as many bytes as its length
    // says.
    expect(Buffer.byteLength(keyValueStore.entries.get(MISTAKES_KEY)!)).toBeLessThan(2_000_000);
    const { cards } = await loadMistakes();
    expect(["c-0" in cards, `c-${count - 1}` in cards]).toEqual([keepsAll, true]);
    if (keepsAll) expect(cards[`c-${count - 1}`]).toMatchObject(rest);
  },
);

test.each([
  ["as it was saved", (front: string) => front, ["سؤال 1", 3]],
  ["with its question reworded", (front: string) => front.replace("سؤال", "مسألة"), ["مسألة 1", 3]],
  ["with an option rewritten", (front: string) => front.replace("ثالث", "رابع"), null],
])("a card %s", (_name, edit, expected) => {
  // Only the front is edited; the entry keeps the options as they were saved. A new wording of the
  // question is shown as it now stands, but an option that no longer matches gives no face at all.
  const face = mistakeFace(edit(mistakeCardContent(item(1)).front), mistakeExtras(item(1), 1));
  expect(face && [face.question, face.options?.length]).toEqual(expected);
});

test("a long explanation gives way to the right answer and the user's choice", () => {
  // The explanation alone is 8000 characters, 2000 times 4.
  const { back } = mistakeCardContent(item(1, { explain: "شرح ".repeat(2000), note: "فخ" }));
  expect(back.length).toBeLessThanOrEqual(CARD_LIMITS.back);
  // Without the `m` flag `^` and `$` are the ends of the whole back, so the right answer must open
  // it and the choice and note must close it, with whatever is left of the explanation between
  // them.
  expect(back).toMatch(/^الصحيح: ثالث\n[^]*اخترتَ: أول\nفخ$/);
});

test("a backup carries results and mistakes, but no paused run, to an empty device", async () => {
  await createMistakeSaver(getCards).save("free", "", items);
  const attempt = { at: noon, score: 1, total: 2, wrong: ["q-1"] };
  const results = { "t-1": { first: attempt, last: attempt } };
  await changeSelfTests((record) => ({ ...record, results }));
  // The round trip through JSON leaves only what a written backup can carry.
  const backup = JSON.parse(JSON.stringify(await getCards().createBackup()));

  await emptyDevice();
  await changeSelfTests(() => EMPTY_SELF_TESTS);
  const restored = await loadedCards();
  await restored().restoreBackup(backup);
  expect(await currentSelfTests()).toMatchObject({ results, active: {} });
  // `savedMistakes` matches the entries with the restored cards, so three keys mean that each
  // entry found its card again.
  expect([...savedMistakes(await loadMistakes(), restored().cards).keys()].sort()).toEqual(
    items.map(({ key }) => key),
  );
});

test("a restore keeps the earliest first attempt and the latest last one", async () => {
  const taken = (first: number, last: number) => {
    const attempt = (at: number) => ({ at, score: 1, total: 2, wrong: [] });
    return { "t-1": { first: attempt(first), last: attempt(last) } };
  };
  // The backup holds 1 and 3, the device then 2 and 4. The expected 1 and 4 take one end from
  // each, so neither side may simply replace the other.
  await changeSelfTests(() => ({ ...EMPTY_SELF_TESTS, results: taken(1, 3) }));
  const backup = await getCards().createBackup();
  await changeSelfTests(() => ({ ...EMPTY_SELF_TESTS, results: taken(2, 4) }));
  await getCards().restoreBackup(backup);
  expect((await currentSelfTests()).results).toEqual(taken(1, 4));
});

test("a backup keeps the newest mistakes within its budget", () => {
  const cards = Array.from({ length: 1000 }, (_, index) => testCard(`c-${index}`, "d"));
  const entries = cards.map(({ id }, at) => [
    id,
    mistakeExtras(item(1, { passage: "ن".repeat(3000) }), at + 1),
  ]);
  const part = createMistakesPart({ version: 1, cards: Object.fromEntries(entries) }, cards)!;
  // This budget is in characters, unlike the record's limit in bytes. The passages alone are
  // 3,000,000 characters, so the oldest entries have to give way.
  expect(JSON.stringify(part.cards).length).toBeLessThanOrEqual(MISTAKES_BACKUP_CHARS + 2);
  expect(["c-0", "c-999"].map((id) => id in part.cards)).toEqual([false, true]);
});
