/*
 * Runs the garden store on a key-value store in memory, and checks which keys a change writes,
 * what a second store reads back, and what is left after damage or failed reads and writes. The
 * tests start from openGarden, then change the state through the store, or spoil a stored text
 * behind its back. Reading and writing are asynchronous, so a flush is awaited before entries are
 * compared.
 */
import { createMemoryKeyValueStore } from "@/platform/keyValue.fake";
import { parseGardenBackup } from "./gardenBackup";
import { observeGrowth, rememberGrowthCycle } from "./growthState";
import {
  cyclePieceKey,
  GROWTH_STORAGE_KEY as HEAD,
  growthPieceKey,
  LEGACY_GROWTH_STORAGE_KEY,
} from "./growthStorage";
import { createGrowthStore } from "./growthStore";
import { testGarden, testPlant } from "./testGarden";

/**
 * The seed doubles as the time of completion, so the list is already in bloom order: flowers(3,
 * 10) gives "10:1", "11:1" and "12:1".
 */
const flowers = (count: number, from = 1000) =>
  Array.from({ length: count }, (_, index) => testPlant(`${from + index}:1`, from + index));
/**
 * Its time is later than that of the flowers made above, so the new flower lands at the end.
 */
const round = (cycleSeed: number) =>
  ({
    cycleSeed,
    round: 1,
    final: false,
    completedAt: 9e9,
    durationSeconds: 1500,
    kind: "structured",
  }) as const;

/** A store over a garden in the earlier layout, which its first run has written in pieces. */
async function openGarden(count: number) {
  const storage = createMemoryKeyValueStore();
  storage.entries.set(LEGACY_GROWTH_STORAGE_KEY, JSON.stringify(testGarden(flowers(count))));
  // The first store turns the earlier layout into pieces; the second then starts from the pieces.
  // The spy comes after both, so these writes are not counted.
  await createGrowthStore(storage).flushGrowth();
  const store = createGrowthStore(storage);
  await store.flushGrowth();
  const write = jest.spyOn(storage, "multiSet");
  async function readAgain() {
    const next = createGrowthStore(storage);
    await next.flushGrowth();
    return next.getGrowthSnapshot().state;
  }
  // Each inner list holds the keys of one multiSet. The splice empties the record, so a call
  // reports only what was written since the last one.
  async function takeWrites() {
    await store.flushGrowth();
    return write.mock.calls.splice(0).map(([entries]) => entries.map(([key]) => key));
  }
  return { storage, store, readAgain, takeWrites };
}

test("a stage writes the head alone, a flower also its piece, and no change nothing", async () => {
  // One flower more than a piece holds: 250 fill piece 0, and the last one is alone in piece 1,
  // where the next will join it.
  const { storage, store, readAgain, takeWrites } = await openGarden(251);
  const before = store.getGrowthSnapshot().state.plants;
  store.updateGrowth((state) => observeGrowth(state, "7:1", 3));
  expect(await takeWrites()).toEqual([[HEAD]]);
  // A lower stage than the one reached, and half a second that is rounded down to 0, both give
  // back the same state.
  store.updateGrowth((state) => observeGrowth(state, "7:1", 2));
  store.recordGrowthFocusTotal(0.5);
  expect(await takeWrites()).toEqual([]);
  store.recordGrowthPause("7:1");
  store.recordGrowthCompletion(round(7));
  expect(await takeWrites()).toEqual([[growthPieceKey(1), HEAD]]);

  const { state } = store.getGrowthSnapshot();
  // The very same record, not just an equal one: pieces are compared by identity, so copied
  // flowers would cause every piece to be written again.
  expect(state.plants[250]).toBe(before[250]);
  expect(state.plants[251]).toMatchObject({ id: "7:1", calm: false });
  expect(await readAgain()).toEqual(state);
  expect(storage.entries.has(LEGACY_GROWTH_STORAGE_KEY)).toBe(true);
});

test("years of cycles leave the head small, and none of them is forgotten", async () => {
  const { storage, store, readAgain, takeWrites } = await openGarden(1);
  // Keys this large are no array indexes, so an object keeps them in the order in which they were
  // added.
  const seed = (index: number) => 1_772_000_000_000 + index;
  const answered = () => ({ outcome: "progressed", summaryDismissed: true }) as const;
  const cycles = Object.fromEntries(Array.from({ length: 35_000 }, (_, index) => [seed(index), answered()]));
  store.updateGrowth((state) => ({ ...state, cycles }));
  await takeWrites();
  expect(Math.max(...[...storage.entries.values()].map((text) => text.length))).toBeLessThan(50_000);

  store.updateGrowth((state) => rememberGrowthCycle(state, seed(35_000), answered()));
  // 35,000 cycles make 70 pieces of 500, and the last of them stays in the head. One more cycle
  // starts another, so piece 69 moves out to its own key.
  expect(await takeWrites()).toEqual([[cyclePieceKey(69), HEAD]]);
  // Index 600 lies in piece 1, which holds 500 to 999. The changed cycle keeps its place, so no
  // other piece is touched.
  store.updateGrowth((state) => rememberGrowthCycle(state, seed(600), { outcome: "unable" }));
  expect(await takeWrites()).toEqual([[cyclePieceKey(1), HEAD]]);
  expect(await readAgain()).toEqual(store.getGrowthSnapshot().state);
});

test("a restore of older flowers moves the pieces and the head in one write", async () => {
  const { store, readAgain, takeWrites } = await openGarden(250);
  // The flower without a proper record and the second "10:1" fall out in parsing. "1000:1" falls
  // out in the merge, as the garden has it already, and keeps its own look.
  const backup = parseGardenBackup({
    plants: [...flowers(3, 10), { id: "bad" }, ...flowers(1, 10), testPlant("1000:1", 1, "rose")],
  })!;
  await store.restoreGardenBackup(backup);
  // Three older flowers go to the front, which shifts all the others: piece 0 changes, and its
  // last three move to a new piece 1.
  expect(await takeWrites()).toEqual([[growthPieceKey(0), growthPieceKey(1), HEAD]]);
  expect(await readAgain()).toMatchObject({
    plants: [...flowers(3, 10), ...flowers(250)],
    firstBloomSeen: true,
  });

  await store.restoreGardenBackup((await store.createGardenBackup())!);
  expect(await takeWrites()).toEqual([]);
  expect(parseGardenBackup({ plants: {} })).toBeNull();
});

test.each([
  [HEAD, '{"layout":2,"pieces":0,"state":{}}', "Invalid focus growth head"],
  [HEAD, "{", "JSON"],
  [growthPieceKey(1), null, "Missing focus growth piece"],
  [growthPieceKey(1), "{}", "Invalid focus growth piece"],
  [growthPieceKey(1), '[{"id":"5:1","completedAt":5}]', "Invalid flower look"],
])("with %s as %s nothing is written, and new flowers wait for a repair", async (key, damaged, message) => {
  const { storage, readAgain } = await openGarden(251);
  const sound = storage.entries.get(key)!;
  if (damaged === null) storage.entries.delete(key);
  else storage.entries.set(key, damaged);
  const before = new Map(storage.entries);

  // A new store, since the one from openGarden has already read the garden. The flower is recorded
  // before the first read.
  const store = createGrowthStore(storage);
  store.recordGrowthCompletion(round(7));
  await expect(store.flushGrowth()).rejects.toThrow(message);
  expect(store.getGrowthSnapshot()).toMatchObject({ ready: false, failed: true, state: { plants: [] } });
  expect(await store.createGardenBackup()).toBeUndefined();
  expect(storage.entries).toEqual(before);

  // Once the text is sound again, the next flush reads the 251 flowers and adds the one that
  // waited.
  storage.entries.set(key, sound);
  await store.flushGrowth();
  expect((await readAgain()).plants).toHaveLength(252);
});

// The counts include the new flower. A damaged head loses none of the 251; without piece 0 just
// one old flower is left; in the last row, 250 and the two sound ones of piece 1 remain.
test.each([
  ["a head that is cut short", HEAD, '{"layout":1,"pie', 252],
  ["a head with an absurd count", HEAD, '{"layout":1,"pieces":9e15,"state":{}}', 252],
  ["a piece that is cut short", growthPieceKey(0), '[{"id":"10', 2],
  ["one bad flower", growthPieceKey(1), JSON.stringify([{ id: "5:1" }, ...flowers(2, 1250)]), 253],
])("the repair of %s keeps every sound flower, and the damaged text", async (_name, key, damaged, count) => {
  const { storage, store: before, readAgain } = await openGarden(251);
  before.updateGrowth((state) => rememberGrowthCycle(state, 1000, { title: "قراءة" }));
  await before.flushGrowth();
  storage.entries.set(key, damaged);
  const store = createGrowthStore(storage);
  store.recordGrowthCompletion(round(7));
  await store.repairGrowth();

  const garden = await readAgain();
  expect(store.getGrowthSnapshot()).toEqual({ state: garden, ready: true, failed: false, isDamaged: false });
  expect([garden.plants.length, garden.plants.at(-1)!.id]).toEqual([count, "7:1"]);
  // The only cycle is stored in the head, so its title is lost with the head but outlives a
  // damaged piece.
  expect(garden.cycles[1000]?.title).toBe(key === HEAD ? undefined : "قراءة");
  expect([...storage.entries.values()]).toContain(damaged);
});

test("neither a newer app's garden nor one that could not be read is repaired", async () => {
  const { storage } = await openGarden(1);
  const store = createGrowthStore(storage);
  // A failed read says nothing about what is stored, so the garden counts as failed but not as
  // damaged.
  storage.failReads = new Error("busy");
  await store.repairGrowth();
  expect(store.getGrowthSnapshot()).toMatchObject({ failed: true, isDamaged: false });
  storage.failReads = null;
  storage.entries.set(HEAD, '{"layout":2}');
  const before = new Map(storage.entries);
  await store.repairGrowth();
  expect(storage.entries).toEqual(before);
});

test("a flower whose write failed shows, and is written by the next flush", async () => {
  const { storage, store, readAgain } = await openGarden(1);
  storage.failWrites = new Error("full");
  store.recordGrowthCompletion(round(7));
  await expect(store.flushGrowth()).rejects.toThrow("full");
  expect(store.getGrowthSnapshot()).toMatchObject({ failed: true, state: { unseen: ["7:1"] } });
  storage.failWrites = null;
  await store.flushGrowth();
  expect(store.getGrowthSnapshot().failed).toBe(false);
  expect((await readAgain()).plants).toHaveLength(2);
});

test("changes that come during a write, or from a listener at its end, are stored too", async () => {
  const { store, readAgain } = await openGarden(1);
  // The first publication adds a flower in a microtask, while the flush is under way; the third
  // adds one from inside the listener itself.
  let publications = 0;
  store.subscribeGrowth(() => {
    publications += 1;
    if (publications === 1) queueMicrotask(() => store.recordGrowthCompletion(round(8)));
    if (publications === 3) store.recordGrowthCompletion(round(9));
  });
  store.recordGrowthCompletion(round(7));
  await store.flushGrowth();
  // Lets a write that the last listener call set off come to its end before the garden is read
  // again.
  await new Promise((resolve) => setTimeout(resolve));
  expect((await readAgain()).plants.map(({ id }) => id)).toEqual(["1000:1", "7:1", "8:1", "9:1"]);
});
