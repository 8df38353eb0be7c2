import { waitFor } from "@testing-library/react-native";
import { testCard } from "@/cards/content/testCards";
import { startCards } from "@/cards/store/testStore";
import { companion, resetCompanion } from "@/companion/cards/testCompanion";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { createCardAssist } from "./cardAssist";

beforeEach(resetCompanion);
const card = testCard("c", "d");

function startAssist() {
  const openDrafts = jest.fn();
  const { state, operations } = createCardAssist(startCards, () => companion.gate, openDrafts);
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
