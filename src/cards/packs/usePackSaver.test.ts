import { act, renderHook, waitFor } from "@testing-library/react-native";
import { CardsProvider, useCards } from "@/cards/CardsProvider";
import { createCardsStore } from "@/cards/store/cardsStore";
import { emptyDevice } from "@/cards/store/testStore";
import { packChapterId } from "@tests/servers/packs/packShelf";
import cardPacks, { PACK_CONTENT_ROUTE, PACK_ROUTE } from "@tests/servers/services/cardPacks";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { createPackSaver, packStartFailure } from "./packSaver";
import { requestCatalog } from "./packSession";
import { packStudyScope } from "./packStudyScope";
import { usePackDeckSync } from "./usePackSaver";

jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
const servers = standInForEachTest();

const pack = (number: number) => ({ id: `cp-${number}`, title: `حزمة ${number}` });
const soon = (check: () => void) => waitFor(check, { timeout: 10_000 });
let cards: ReturnType<typeof createCardsStore>["cards"]["get"];
let saver: ReturnType<typeof createPackSaver>;

beforeEach(async () => {
  // The device is emptied before the store is created, so the store does not begin with the decks
  // of an earlier test.
  await emptyDevice();
  cards = createCardsStore().cards.get;
  saver = createPackSaver(cards);
});

test("a new pack takes its exam's date, also one that was set while it was on its way", async () => {
  await requestCatalog();
  const first = await saver.start(pack(1));
  // Holding back the content of pack 2 lets the date be set after its start has begun and before
  // it ends. The second deck must still get that date. Pack 4 ends with null, so a date is not
  // simply copied to every new deck.
  const release = servers.stallNext(PACK_CONTENT_ROUTE);
  const second = saver.start(pack(2));
  await cards().updateDeck(first, { examDate: "2031-06-01" });
  release();
  await second;
  await saver.start(pack(4));
  expect(cards().decks.map(({ examDate }) => examDate)).toEqual(["2031-06-01", "2031-06-01", null]);

  // Saving a deck that exists must leave its cleared date alone, although the first deck still has
  // one that a new deck would take.
  await cards().updateDeck(await second, { examDate: null });
  await saver.save(pack(2));
  expect(cards().decks[1]!.examDate).toBeNull();
});

test("a start brings the hidden tab back, but not one that failed", async () => {
  await cards().setTabEnabled(false);
  // A 429 is told as "connection" and a broken answer as "other". After both, there must be no
  // deck and the tab must still be hidden.
  servers.failNext(PACK_CONTENT_ROUTE, { status: 429 });
  expect(await saver.start(pack(1)).catch(packStartFailure)).toBe("connection");
  servers.breakNext(PACK_CONTENT_ROUTE);
  expect(await saver.start(pack(1)).catch(packStartFailure)).toBe("other");
  await cards().load();
  expect(cards()).toMatchObject({ decks: [], settings: { tabEnabled: false } });
  await saver.start(pack(1));
  expect(cards().settings.tabEnabled).toBe(true);
});

test("the scope counts the chosen chapters, and tells what has not arrived", async () => {
  const { deck } = await saver.save(pack(8));
  for (const { id } of cards().cards) await cards().grade(id, 3);
  const scope = (chapters: string[] | null, one?: string) =>
    packStudyScope(deck, cards().cards, cards().schedules, { chapters }, one);
  // Every delivered card has been graded, so the first pass counts as complete although two
  // chapters are missing. Choosing only chapter 2, one of the missing ones, leaves nothing to have
  // passed and turns that to false.
  const whole = { kind: "download", missingChapters: 2, availableCount: 5, firstPassComplete: true };
  expect(scope(null)).toMatchObject(whole);
  expect(scope([packChapterId(8, 2)])).toMatchObject({ missingChapters: 1, firstPassComplete: false });
  expect(scope(null, packChapterId(1, 1))).toMatchObject({ kind: null, availableCount: 0 });
});

describe("a shown deck", () => {
  async function show(number: number) {
    const onUpdated = jest.fn();
    const view = renderHook(
      (id: string) => {
        // The deck is looked up by pack id on each render and is null until it is loaded. A
        // rerender with another id therefore switches decks within the same mounted hook.
        const shown = useCards();
        const deck = shown.decks.find((one) => one.pack?.id === id) ?? null;
        return { ...shown, isSyncing: usePackDeckSync(deck, onUpdated) };
      },
      { wrapper: CardsProvider, initialProps: `cp-${number}` },
    );
    await act(view.result.current.load);
    return { ...view, onUpdated };
  }

  test("follows a new revision and keeps its progress", async () => {
    await saver.save(pack(3));
    const [studied, leaving] = cards().cards;
    const { next } = await cards().grade(studied!.id, 3);
    // Two cards are added and one is retired, hence the report [2, 1, false]; the last value is
    // false because the deck was not incomplete before. The graded card is not the retired one, so
    // its schedule must come through unchanged.
    servers.service(cardPacks).revise("cp-3", {
      add: [
        ["س", "ج"],
        ["ص", "ج"],
      ],
      retire: [leaving!.front],
    });
    const { result, onUpdated } = await show(3);
    expect(result.current.isSyncing).toBe(false);
    await soon(() => expect(onUpdated.mock.calls).toEqual([[2, 1, false]]));
    expect(result.current.schedules.get(studied!.id)).toEqual(next);
  });

  // Each row holds a title, what the server is told to do, and the reports expected. A failed sync
  // reports nothing, yet it must still end the syncing state.
  test.each([
    ["is completed", () => servers.service(cardPacks).deliverWhole("cp-8"), [[3, 0, true]]],
    ["stays so when the server fails", () => servers.failNext(PACK_ROUTE, { status: 500 }), []],
  ])("that is incomplete shows the work, and %s", async (_, prepare, told) => {
    await saver.save(pack(8));
    prepare();
    // The pack request is held open so that the syncing state can be seen before the answer ends
    // it.
    const release = servers.stallNext(PACK_ROUTE);
    const { result, onUpdated } = await show(8);
    expect(result.current.isSyncing).toBe(true);
    release();
    await soon(() => expect(result.current.isSyncing).toBe(false));
    expect(onUpdated.mock.calls).toEqual(told);
  });

  test("that is left while its content is on the way stays as it was", async () => {
    // Both packs get a new question, so either deck would report an update if its sync were
    // carried through.
    for (const number of [2, 3]) {
      await saver.save(pack(number));
      servers.service(cardPacks).revise(`cp-${number}`, { add: [[`سؤال ${number}`, "جواب"]] });
    }
    const release = servers.stallNext(PACK_CONTENT_ROUTE);
    const { result, rerender, onUpdated } = await show(2);
    // The two saves account for the first two content requests; the third belongs to the sync of
    // deck 2. Switching decks before it would not test content that is on the way.
    await servers.waitFor(PACK_CONTENT_ROUTE, 3);
    rerender("cp-3");
    release();
    await soon(() => expect(onUpdated).toHaveBeenCalledTimes(1));
    expect(
      result.current.cards.map(({ front }) => front).filter((front) => front.startsWith("سؤال")),
    ).toEqual(["سؤال 3"]);
  });
});
