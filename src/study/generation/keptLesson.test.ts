/*
 * Checks the keeping of a typed lesson against a fake key-value store, where opening a page anew
 * stands for a restart. The save delay is passed on fake timers, and the state of a newly opened
 * page is then compared with what was typed or stored before.
 */
import { waitFor } from "@testing-library/react-native";
import { companion, resetCompanion } from "@/companion/cards/testCompanion";
import { TYPED_SAVE_DELAY } from "@/core/storage/keepTyped";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createCardsGeneration } from "./cardsGeneration";
import { keepLesson } from "./keptLesson";

const ANYWHERE = { deckId: null, chapterId: null, mistake: false };
const settled = () => jest.advanceTimersByTimeAsync(TYPED_SAVE_DELAY);

async function openPage(deckId: string | null = null) {
  const generation = createCardsGeneration({
    getCards: () => {
      throw new Error("no cards yet");
    },
    getGate: () => companion.gate,
    isPresented: () => true,
    onNotice: jest.fn(),
    openDrafts: jest.fn(),
  });
  const leave = keepLesson(generation, deckId);
  // The kept lesson is read asynchronously, so a page's state means nothing until this wait is
  // over.
  await settled();
  return { ...generation, leave };
}

beforeEach(() => {
  jest.useFakeTimers();
  resetCompanion();
  keyValueStore.entries.clear();
});
afterEach(() => jest.useRealTimers());

test("a lesson comes back after a restart on the page it was begun on, in its open sheet", async () => {
  const first = await openPage();
  first.open("text", ANYWHERE);
  first.change({ text: "النواة جزء الخلية" });
  first.leave();

  const elsewhere = await openPage("physics");
  expect(elsewhere.state.get()).toMatchObject({ text: "", way: null });
  elsewhere.open("text", ANYWHERE);
  elsewhere.change({ text: "السرعة" });
  await settled();
  // A blank lesson removes the entry of its own page only, so the one kept for deckId null must
  // outlive this.
  elsewhere.change({ text: "" });
  await settled();
  const second = await openPage();
  expect(second.state.get()).toMatchObject({ text: "النواة جزء الخلية", way: "text" });

  second.change({ way: null });
  await settled();
  expect((await openPage()).state.get()).toMatchObject({ text: "النواة جزء الخلية", way: null });
});

test("a lesson that was sent does not come back to be paid for again, unless its request has failed", async () => {
  const page = await openPage();
  page.open("text", ANYWHERE);
  page.change({ text: "درس" });
  await settled();
  companion.answers = ["balance"];
  const sent = page.submit();
  // A pending request makes the lesson count as blank, which empties the store; the failed answer
  // ends that, and the text is saved again.
  await waitFor(() => expect(keyValueStore.entries.size).toBe(0));
  await sent;
  await settled();
  expect((await openPage()).state.get().text).toBe("درس");
});

test("a lesson that an earlier version has kept, for one page alone, comes back there", async () => {
  // Without a `lessons` array the stored object itself is read as a list of one, and its deckId
  // "d1" matches just that page.
  keyValueStore.entries.set("@ostrel/cards/lesson-draft-v1", '{"text":"درس","way":"text","deckId":"d1"}');
  expect((await openPage()).state.get().text).toBe("");
  expect((await openPage("d1")).state.get()).toMatchObject({ text: "درس", way: "text" });
});
