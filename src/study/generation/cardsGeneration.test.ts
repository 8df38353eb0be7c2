import { waitFor } from "@testing-library/react-native";
import { cleanupCardImages } from "@/cards/database/cardWrites";
import { sanitizeGeneratedBatches } from "@/cards/drafts/generatedBatches";
import { cardImageUri } from "@/cards/images/cardImages";
import { loadMistakes } from "@/cards/mistakes/mistakesRecord";
import type { Cards } from "@/cards/store/cards";
import { addDeck, emptyDevice, loadedCards } from "@/cards/store/testStore";
import {
  clearPendingGeneration,
  PENDING_GENERATION_KEY,
  savePendingGeneration,
} from "@/companion/cards/pendingGeneration";
import { companion, resetCompanion } from "@/companion/cards/testCompanion";
import { randomId } from "@/core/hash";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createCardsGeneration } from "./cardsGeneration";

const DRAFTS = {
  result: { title: "الخلية", batches: [{ cards: [{ front: "سؤال", back: "جواب" }, { front: "" }] }] },
};
const ANYWHERE = { deckId: null, chapterId: null, mistake: false };
const PHOTO = "data:image/jpeg;base64,/9j/4AAQSkZJRg==";

let getCards: () => Cards;
beforeEach(async () => {
  resetCompanion();
  companion.photos = [PHOTO, PHOTO];
  await emptyDevice();
  await addDeck("mistakes", 0);
  getCards = await loadedCards();
});

function openPage() {
  const page = { onNotice: jest.fn(), openDrafts: jest.fn(), isPresented: jest.fn(() => true) };
  const generation = createCardsGeneration({
    ...page,
    getCards,
    getGate: () => companion.gate,
  });
  const state = generation.state.get;
  async function press() {
    await Promise.all([generation.submit(), generation.submit()]);
    await waitFor(() => expect(state().busy).toBe(false));
  }
  function writeText() {
    generation.open("text", ANYWHERE);
    generation.change({ text: "درس" });
  }
  return { ...page, generation, state, press, writeText };
}

test.each([
  ["text", { text: " درس " }, { text: "درس" }],
  ["youtube", { link: "https://youtu.be/abcdefghijk" }, { video: "abcdefghijk" }],
  ["pdf", { firstPage: "3", lastPage: "5" }, { file: "pages 3-5", pages: { from: 3, to: 5 } }],
  ["photo", { photos: [PHOTO, PHOTO] }, { images: [PHOTO, PHOTO] }],
] as const)(
  "%s becomes drafts by one request, however often the button is pressed",
  async (way, material, sent) => {
    const { generation, state, press, openDrafts } = openPage();
    companion.answers = [DRAFTS];
    generation.open(way, ANYWHERE);
    await new Promise(setImmediate);
    generation.change(material);
    await press();
    expect(companion.requests).toMatchObject([{ mode: "drafts", ...sent }]);
    expect(getCards().drafts).toMatchObject([
      { front: "سؤال", newDeckTitle: "الخلية", operationId: `generate:${companion.requests[0]!.requestId}` },
    ]);
    expect([state().way, companion.pending, openDrafts.mock.calls.length]).toEqual([null, null, 1]);
  },
);

test("a PDF offers, and sends, no more pages than the wallet allows", async () => {
  const { generation, state, press } = openPage();
  generation.open("pdf", ANYWHERE);
  await waitFor(() => expect(state().lastPage).toBe("5"));
  generation.change({ lastPage: "6" });
  await press();
  expect(companion.requests).toEqual([]);
});

test("a press that collects an earlier answer leaves the material that was never sent", async () => {
  const { generation, state, press, writeText } = openPage();
  companion.answers = ["connection", DRAFTS];
  writeText();
  await press();
  generation.open("photo", ANYWHERE);
  await generation.choosePhoto("camera");
  await press();
  expect(companion.requests).toHaveLength(1);
  expect(getCards().drafts).toHaveLength(1);
  expect(state().photos).toEqual([PHOTO]);
});

test("an answer that the chat has fetched is not called expired, and uses up its text", async () => {
  const { state, press, writeText, openDrafts } = openPage();
  companion.answers = ["connection", DRAFTS];
  writeText();
  await press();
  await clearPendingGeneration(companion.requests[0]!.requestId);
  await press();
  expect([getCards().drafts.length, openDrafts.mock.calls.length, companion.requests.length]).toEqual([
    1, 1, 1,
  ]);
  expect(state()).toMatchObject({ text: "", notice: null, pending: null });
});

test("cards that were approved in the chat lead to no empty page of drafts", async () => {
  const { state, press, writeText, openDrafts } = openPage();
  companion.answers = ["connection", DRAFTS];
  writeText();
  await press();
  const { requestId } = companion.requests[0]!;
  const { wyla } = getCards();
  const placement = { deckId: "mistakes", chapterId: null, replaces: null, newDeckTitle: "" };
  await wyla.addGenerated(requestId, sanitizeGeneratedBatches(DRAFTS.result.batches), placement);
  await wyla.approve(getCards().drafts.map(({ id }) => id));
  await clearPendingGeneration(requestId);
  await press();
  expect([state().way, getCards().cards.length, openDrafts.mock.calls.length]).toEqual([null, 1, 0]);
});

test("an answer that comes after the user has left is stored, opens nothing, and uses up its text", async () => {
  const { state, press, writeText, isPresented, openDrafts } = openPage();
  companion.answers = [DRAFTS];
  isPresented.mockImplementation(() => companion.requests.length === 0);
  writeText();
  await press();
  expect(getCards().drafts).toHaveLength(1);
  expect([state().text, openDrafts.mock.calls.length]).toEqual(["", 0]);
});

test.each([
  ["was lost", "connection"],
  ["lacked its cards", {}],
] as const)("an answer that %s arrives exactly once when the app is opened again", async (_how, first) => {
  const before = openPage();
  companion.answers = [first, DRAFTS, DRAFTS];
  before.writeText();
  await before.press();
  const after = openPage();
  await Promise.all([after.generation.recover(), after.generation.recover()]);
  await after.generation.recover();
  expect(getCards().drafts).toHaveLength(1);
  expect(after.openDrafts).not.toHaveBeenCalled();
  expect(after.onNotice.mock.lastCall[0].action).toBeDefined();
});

test("drafts that the chat had ordered in place of others replace them here too", async () => {
  const { generation, press, writeText } = openPage();
  companion.answers = [DRAFTS, DRAFTS];
  writeText();
  await press();
  const [old] = companion.requests;
  const requestId = randomId();
  await savePendingGeneration({
    requestId,
    createdAt: Date.now(),
    deckId: null,
    chapterId: null,
    replaces: null,
    replacing: old!.requestId,
    origin: null,
  });
  await generation.recover();
  expect(getCards().drafts).toMatchObject([{ operationId: `generate:${requestId}` }]);
});

test.each(["failed", "balance", "not_ordered", { result: { batches: [] } }] as const)(
  "after the answer %j the text is still there and nothing is pending",
  async (answer) => {
    const { state, press, writeText } = openPage();
    companion.answers = [answer];
    writeText();
    await press();
    expect(state()).toMatchObject({
      way: "text",
      text: "درس",
      pending: null,
      notice: { text: expect.any(String) },
    });
    expect(companion.pending).toBeNull();
    expect(companion.gate.refused).toHaveBeenCalledTimes(answer === "balance" ? 1 : 0);
  },
);

test("a lesson's photos are neither sent as a mistake nor lost to one", () => {
  const { generation, state } = openPage();
  generation.open("photo", ANYWHERE);
  generation.change({ photos: [PHOTO, PHOTO] });
  generation.open("photo", { deckId: "mistakes", chapterId: null, mistake: true });
  expect(state().photos).toEqual([]);
  generation.open("photo", ANYWHERE);
  expect(state().photos).toHaveLength(2);
});

test("a photographed mistake lands in its deck with its figure", async () => {
  const { generation, state, press } = openPage();
  const figure = { left: 100, top: 100, right: 600, bottom: 500 };
  companion.answers = [{ result: { card: { front: "سؤال", back: "جواب" }, trap: "الإشارة", figure } }];
  generation.open("photo", { deckId: "mistakes", chapterId: null, mistake: true });
  await generation.choosePhoto("gallery");
  expect(state().photos).toHaveLength(1);
  await press();
  await cleanupCardImages();
  const [card] = getCards().cards;
  expect(card).toMatchObject({ deckId: "mistakes", id: state().savedMistake?.cardId });
  expect(cardImageUri(card!.frontImage!.id)).not.toBeNull();
  expect((await loadMistakes()).cards[card!.id]).toMatchObject({ trap: "الإشارة" });
});

test("a lost mistake whose deck was deleted meanwhile gets a new one, and holds up nothing", async () => {
  const { generation, press } = openPage();
  companion.answers = ["connection", { result: { card: { front: "سؤال", back: "جواب" } } }];
  generation.open("photo", { deckId: "mistakes", chapterId: null, mistake: true });
  await generation.choosePhoto("gallery");
  await press();
  await getCards().removeDeck("mistakes");
  await press();
  expect(getCards().cards).toMatchObject([{ front: "سؤال", deckId: getCards().decks[0]?.id }]);
  expect(companion.pending).toBeNull();
});

test("cards that wait in another account are told of once, and no more on the next day", async () => {
  const toldBy = async (createdAt: number) => {
    const request = { requestId: randomId(), createdAt, wallet: "another" };
    keyValueStore.entries.set(PENDING_GENERATION_KEY, JSON.stringify(request));
    const pages = [openPage(), openPage()];
    for (const { generation } of pages) await generation.recover();
    return pages.map(({ onNotice }) => onNotice.mock.calls.length);
  };
  expect(await toldBy(Date.now())).toEqual([1, 0]);
  expect(await toldBy(Date.now() - 25 * 3_600_000)).toEqual([0, 0]);
});
