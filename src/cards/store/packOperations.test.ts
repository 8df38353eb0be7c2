/*
 * Checks how savePack adds a pack and brings its deck up to date, and what it leaves alone. Before
 * each test the device is emptied and a new store is built over the shared clock, so the first
 * save starts without decks. The tests go through the public store, and changed content comes from
 * calling pack again with another revision.
 */
import type { PackContent } from "@/cards/packs/packContent";
import { changeSubjects } from "@/cards/subjects/subjectsRecord";
import { createCardsStore } from "./cardsStore";
import { addDeck, clock, emptyDevice } from "./testStore";

let store: ReturnType<typeof createCardsStore>;
const now = () => store.cards.get();

/**
 * A card's id comes from its position, so a later revision speaks of the same cards: pack(["أ"],
 * "2") keeps the id that ends in 0 and leaves out the one that ends in 1.
 */
function pack(fronts: readonly string[], revision = "1"): PackContent {
  const cards = fronts.map((front, index) => ({
    id: `k-00000000000${index}`,
    kind: "basic" as const,
    front,
    back: "جواب",
    hint: "",
  }));
  const chapter = { id: "ch-00000001", title: "فصل", free: true, cards };
  return { id: "cp-1", revision: revision.repeat(16), premium: "none", chapters: [chapter] };
}

beforeEach(async () => {
  await emptyDevice();
  store = createCardsStore(() => clock.now);
});

test("saving a new pack twice at once makes one deck", async () => {
  // Both saves are under way before either ends; the second must find the first one's deck by its
  // pack id.
  const [first, second] = await Promise.all([
    now().savePack(pack(["أ", "ب"]), " حزمة "),
    now().savePack(pack(["أ", "ب"]), "حزمة"),
  ]);
  expect(first).toMatchObject({ added: 2, retired: 0, isNew: true, deck: { title: "حزمة", sortOrder: 0 } });
  expect(second).toMatchObject({ added: 0, isNew: false });
  expect(now().decks).toHaveLength(1);
  expect(now().cards.map((card) => card.front)).toEqual(["أ", "ب"]);
});

test("a card that left its pack is not shown, studied or lost", async () => {
  await now().savePack(pack(["أ", "ب"]), "حزمة");
  const gone = now().cards[1]!.id;
  const { next } = await now().grade(gone, 3);
  expect(await now().savePack(pack(["أ"], "2"), "حزمة")).toMatchObject({ retired: 1 });
  expect(now().cards).toHaveLength(1);
  await expect(now().grade(gone, 3)).rejects.toThrow("stale_card");
  await now().savePack(pack(["أ", "ب"], "3"), "حزمة");
  // The schedule waited under the card's id while the card was away.
  expect(now().schedules.get(gone)).toEqual(next);
});

test("an overtaken save writes nothing", async () => {
  // True for the check at the start of the turn, false for the one after loading.
  const isCurrent = jest.fn().mockReturnValueOnce(true).mockReturnValue(false);
  await expect(now().savePack(pack(["أ"]), "حزمة", isCurrent)).rejects.toThrow("obsolete_pack_sync");
  expect(now().decks).toEqual([]);
});

test("a pack that joins a subject whose day is done waits until tomorrow", async () => {
  await addDeck("d", 1);
  await changeSubjects((record) => ({ ...record, links: { d: "pack:cp-1" } }));
  await now().load();
  await now().grade("d-0", 3);
  const { deck } = await now().savePack(pack(["أ"]), "حزمة");
  expect(now().study.deferredNew?.deckIds).toEqual([deck.id]);
  expect(now().study.targets[deck.id]?.newTarget).toBe(0);
});
