import { waitFor } from "@testing-library/react-native";
import { testCard } from "@/cards/content/testCards";
import { addDeck, emptyDevice, loadedCards, startCards } from "@/cards/store/testStore";
import { PENDING_GENERATION_KEY } from "@/companion/cards/pendingGeneration";
import { companion, resetCompanion } from "@/companion/cards/testCompanion";
import { randomId } from "@/core/hash";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createCardAssist } from "./cardAssist";

beforeEach(resetCompanion);
const card = testCard("c", "d");

function startAssist(getCards = startCards) {
  const openDrafts = jest.fn();
  const { state, operations } = createCardAssist(getCards, () => companion.gate, openDrafts);
  return {
    ...operations,
    openDrafts,
    state: state.get,
    idle: () => waitFor(() => expect(state.get().busy).toBeNull()),
  };
}

test("a second similar question names the first, so that it is another", async () => {
  const { askSimilar, idle, state } = startAssist();
  companion.answers = ["أول", "ثانٍ"].map((question) => ({
    result: { question, choices: ["1", "2"], answer: 0 },
  }));
  for (let times = 0; times < 2; times += 1) {
    askSimilar(card, "الإشارة");
    askSimilar(card, "الإشارة");
    await idle();
  }
  expect(companion.requests.map(({ previous }) => previous)).toEqual([undefined, "أول"]);
  expect(state().similar?.question.question).toBe("ثانٍ");
});

test.each([
  ["connection", true],
  ["failed", false],
] as const)("a rewriting that ends with %s leaves a record to be fetched: %s", async (issue, isKept) => {
  const { refine, idle, state, openDrafts } = startAssist();
  companion.answers = [issue];
  refine(card);
  await idle();
  expect(companion.pending?.replaces).toEqual(isKept ? { cardId: "c", version: 1 } : undefined);
  expect(state().message).toBe(cardsStrings.generate.issues[issue]);
  expect(openDrafts).not.toHaveBeenCalled();
});

const REWORDED = { result: { batches: [{ title: "", cards: [{ front: "أوضح", back: "جواب" }] }] } };

test.each([
  ["has waited for it is fetched, and not asked for again", "d-0", [REWORDED], 1, 1],
  ["never arrived is sent anew", "d-0", ["expired", REWORDED], 2, 1],
  ["was another card's comes too, and keeps this one waiting no longer", "d-1", [REWORDED, REWORDED], 2, 2],
  ["can't be reached yet is not paid for twice", "d-0", ["connection"], 1, 0],
] as const)("a rewriting that %s", async (_what, next, answers, sent, drafts) => {
  await emptyDevice();
  await addDeck("d", 2);
  const cards = await loadedCards();
  const { refine, idle, openDrafts } = startAssist(cards);
  const find = (id: string) => cards().cards.find((one) => one.id === id)!;
  companion.answers = ["connection", ...answers];
  refine(find("d-0"));
  await idle();
  await refine(find(next));
  await idle();
  expect([companion.requests.length, cards().drafts.length, openDrafts.mock.calls.length]).toEqual([
    sent,
    drafts,
    Math.min(drafts, 1),
  ]);
  expect(companion.pending === null).toBe(drafts > 0);
});

test("a lesson whose answer was lost is left to the page or chat that it came from", async () => {
  await emptyDevice();
  const cards = await loadedCards();
  const { refine, idle } = startAssist(cards);
  const lesson = { requestId: randomId(), createdAt: Date.now() };
  keyValueStore.entries.set(PENDING_GENERATION_KEY, JSON.stringify(lesson));
  companion.answers = [REWORDED];
  await refine(card);
  await idle();
  expect([cards().drafts, companion.pending]).toEqual([[], lesson]);
});
