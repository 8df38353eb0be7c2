/*
 * Follows generated cards and changes from their arrival to approval, suggestion or undo. Each
 * test starts with a loaded store over one deck, d, whose single card is d-0. Texts come in
 * through generate or through refine, explain and draft, and are then approved, applied or
 * reverted. After each test a second store is loaded over the same data and compared with the
 * first, so a change that was shown but not stored, or stored but not shown, fails there.
 */
import { sanitizeGeneratedBatches } from "@/cards/drafts/generatedBatches";
import type { DraftPlacement } from "@/cards/wyla/newDrafts";
import { keyValueStore } from "@/platform/keyValue.fake";
import type { Cards } from "./cards";
import { addDeck, emptyDevice, loadedCards } from "./testStore";

/**
 * Version 1 is the one that d-0 has when it is added, so both of these speak of the card as it
 * stands.
 */
const REPLACES = { replaces: { cardId: "d-0", version: 1 } };
const NEW_BACK = { cardId: "d-0", baseVersion: 1, front: null, back: "أدق", hint: null };

let get: () => Cards;
beforeEach(async () => {
  await emptyDevice();
  await addDeck("d", 1);
  get = await loadedCards();
});

/** Nothing is read again after a change, so what is shown must be what a restart finds. */
afterEach(async () => {
  // Decks and cards are sorted, because their order may differ after a restart; drafts and
  // suggestions must match in order too.
  const texts = ({ decks, cards, drafts, suggestions }: Cards) => [
    decks.map(({ id }) => id).sort(),
    cards
      .map((card) => [card.id, card.deckId, card.front, card.back, card.wylaNote, card.version].join())
      .sort(),
    drafts,
    suggestions,
  ];
  expect(texts((await loadedCards())())).toEqual(texts(get()));
});

/**
 * The default id makes a second call the same answer again; a different id makes it a new one. The
 * result holds the ids of all waiting drafts, also those of earlier calls.
 */
async function generate(fronts: string[], placement: Partial<DraftPlacement> = {}, id = "r") {
  const batches = sanitizeGeneratedBatches([
    { cards: fronts.map((front) => ({ front, back: "ج", sourcePage: 3 })) },
  ]);
  const anywhere = { deckId: null, chapterId: null, replaces: null, newDeckTitle: "الخلية" };
  await get().wyla.addGenerated(id, batches, { ...anywhere, ...placement }, { kind: "pdf", label: "كتاب" });
  return get().drafts.map((draft) => draft.id);
}
const card = (id: string) => get().cards.find((held) => held.id === id);

test("an answer that comes twice and is approved twice at once makes each card once, in one new deck", async () => {
  await generate(["أ", "ب"]);
  const ids = await generate(["أ", "ب"]);
  // The first approval takes ب alone. The second names both, finds ب already done and adds just أ,
  // hence 1 and 1.
  const results = await Promise.all([get().wyla.approve(ids.slice(1)), get().wyla.approve(ids)]);
  expect(results.map(({ added }) => added)).toEqual([1, 1]);
  expect(get().decks.filter(({ source }) => source === "wyla")).toMatchObject([{ title: "الخلية" }]);
  expect(get().cards.slice(1)).toMatchObject([
    { front: "ب", source: { page: 3, label: "كتاب" } },
    { front: "أ" },
  ]);
});

test("the second draft of a split does not say that the deleted card was kept", async () => {
  // The first approval deletes d-0. The two that follow replace a card that is already gone, and
  // must not report it as kept.
  for (const id of await generate(["أ", "ب", "ت"], REPLACES)) {
    expect(await get().wyla.approve([id])).toMatchObject({ added: 1, kept: [] });
    expect(card("d-0")).toBeUndefined();
  }
});

test("a card that is improved twice keeps its progress, and the user's words in the first answer stay", async () => {
  const { next } = await get().grade("d-0", 3);
  await generate(["أوضح"], REPLACES, "first");
  const [first] = get().drafts;
  await get().wyla.editDraft(first!, { ...first!, front: "كلماتي" });
  const ids = await generate(["أدق"], REPLACES, "second");
  // Approves both answers. The newer one rewrites d-0, while the edited draft becomes a card of
  // its own, so neither text is lost.
  await get().wyla.approve(ids);
  expect(card("d-0")).toMatchObject({ front: "أدق", version: 2 });
  expect(get().schedules.get("d-0")).toEqual(next);
  expect(get().cards.filter(({ front }) => front === "كلماتي")).toHaveLength(1);
});

// Version 1 matches the demo card, which is rewritten in its deck. Version 7 does not, so the card
// is kept and the new text needs a second deck.
test.each([
  { version: 1, isKept: false, decks: 1 },
  { version: 7, isKept: true, decks: 2 },
])("a demo card's only rewrite, of version $version, makes a deck only when it needs one", async (given) => {
  await emptyDevice();
  // Clears the setting that marks the demo deck as removed, so that loading brings it back.
  keyValueStore.reset();
  get = await loadedCards();
  const { id, front } = get().cards[0]!;
  const ids = await generate(["أوضح"], { replaces: { cardId: id, version: given.version } });
  expect((await get().wyla.approve(ids)).kept).toEqual(given.isKept ? [id] : []);
  expect(card(id)?.front).toBe(given.isKept ? front : "أوضح");
  expect(get().decks).toHaveLength(given.decks);
});

test("after a restart and a generation, earlier changes are known and can be undone once", async () => {
  const { back } = card("d-0")!;
  expect(await get().wyla.refine("p:0", NEW_BACK)).toBe("applied");
  await get().wyla.explain("p:1", "d-0", "شرح");
  const fields = { front: "س", back: "ج", hint: "", wylaNote: "", batchTitle: "", baseVersion: null };
  await get().wyla.draft("p:2", { ...fields, targetId: "d" });
  const operations = ["p:2", "p:1", "p:0"];
  // Taken before the restart, to show that the new store knows the same three operations.
  const prints = operations.map(get().wyla.fingerprint);
  get = await loadedCards();
  expect(operations.map(get().wyla.fingerprint)).toEqual(prints);
  await generate(["أ"]);
  // Newest first, so that each undo meets the state its change left behind.
  for (const id of operations) await get().wyla.revert(id);
  // The old text is back, but the version went on to 3 instead of returning to 1.
  expect(card("d-0")).toMatchObject({ back, wylaNote: "", version: 3 });
  // The draft from p:2 is gone; the generated one stays.
  expect(get().drafts).toHaveLength(1);
  await expect(get().wyla.revert("p:0")).rejects.toThrow("nothing_to_undo");
});

test("a refinement of an older version waits as a suggestion", async () => {
  // The refinement was made for version 0 while the card is at 1, so it must not overwrite the
  // card unasked.
  expect(await get().wyla.refine("p:0", { ...NEW_BACK, baseVersion: 0 })).toBe("suggested");
  expect(card("d-0")?.version).toBe(1);
  await get().wyla.applySuggestion(get().suggestions[0]!);
  expect([card("d-0")?.back, get().suggestions]).toEqual(["أدق", []]);
});
