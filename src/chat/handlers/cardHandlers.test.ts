/*
 * Gives the companion's card commands to the app and checks three sides of each: the answer, what
 * the companion is told afterwards, and the page that was opened. Each test begins with a deck
 * that has two chapters and two cards, a deck without cards and a demo deck. Several tests restart
 * between a command and its undo, so the undo has to work from what outlasts the restart.
 */
import { router } from "expo-router";
import { testCard, testDeck } from "@/cards/content/testCards";
import { insertDeckWithCards } from "@/cards/database/cardWrites";
import { addDeck } from "@/cards/store/testStore";
import { stagePlan } from "@/chat/commands/stagePlan";
import { receiveCardsToolRequest } from "@/chat/offers/cardsToolRequest";
import type { ActionArgs } from "@/chat/plans/wylaAction";
import { receiptText } from "@/chat/receipts/receiptText";
import { updateWorkflow } from "@/chat/workflow/workflowRecord";
import { ask, askAll, INVALID, restart, shown, stores, undo } from "./testCommands";

jest.mock("expo-router", () => ({ router: { push: jest.fn() } }));

/**
 * In the setup only this chapter is given a card; the deck's other card names no chapter.
 */
const FILLED = "ch-00000001";
const EMPTY = "ch-00000002";
const EXAM = "2026-06-01";
const cards = () => stores.cards.get();
const told = async (words?: string) => (await shown(words)).cards;
const deckOf = async (id: string) => (await told()).decks.find((deck: { id: string }) => deck.id === id);

beforeEach(async () => {
  const chapters = [FILLED, EMPTY].map((id) => ({ id, title: id }));
  await insertDeckWithCards(testDeck("a", { chapters }), [
    testCard("a-0", "a", { chapterId: FILLED }),
    testCard("a-1", "a", { createdAt: 2 }),
  ]);
  await addDeck("b", 0);
  await addDeck("demo", 0, { source: "demo" });
  await restart();
});

test("a subject is made with its decks, renamed and dated, and both are undone", async () => {
  // One demo deck in the list refuses the whole command, although deck a alone would do. That no
  // subject was left behind shows below, where the undo must bring back a list of exactly one.
  expect(await ask("cards.subject", { key: "create", text: "العلوم", id: "a,demo" })).toEqual(INVALID);
  // A space after the comma is accepted, and the subject's date reaches both decks as their exam
  // date.
  await ask("cards.subject", { key: "create", text: "العلوم", id: "a, b", date: EXAM });
  const [subject] = (await told()).subjects;
  const scope = subject.id;
  expect([await deckOf("a"), await deckOf("b")]).toMatchObject(
    Array(2).fill({ place: scope, examDate: EXAM }),
  );

  for (const args of [
    { key: "rename", text: "الأحياء" },
    { key: "date", clear: ["date"] },
  ] as ActionArgs[]) {
    // Each turn undoes its own change, so the second starts from the same subject as the first,
    // and both are compared with that one.
    expect((await ask("cards.subject", { ...args, scope })).status).toBe("done");
    expect((await told()).subjects).not.toEqual([subject]);
    await restart();
    expect([await undo(), (await told()).subjects]).toEqual(["done", [subject]]);
  }
  // Refused for its date alone, as the same command with a valid one would name an existing
  // subject.
  expect(await ask("cards.subject", { key: "date", scope, date: "2026-03-01" })).toEqual(INVALID);
  await ask("cards.subject", { key: "move", scope: "free", id: "b" });
  expect((await deckOf("b")).place).toBe("free");
});

test("a study plan changes only what is named, zero takes a limit away, and the undo puts it back", async () => {
  await ask("cards.study", {
    id: "a",
    budgetMinutes: 30,
    target: 20,
    text: `${FILLED},__loose__`,
    key: "sequence",
  });
  // Holds the limits and the chapter choice from the first command, which the undo has to restore
  // in full.
  const before = await deckOf("a");
  // Zero minutes and "all" both come back as null below, while the order was not named in this
  // command and stays "sequence".
  await ask("cards.study", { id: "a", budgetMinutes: 0, target: 0, text: "all", date: EXAM });
  expect((await deckOf("a")).study).toEqual({
    minutes: null,
    chapters: null,
    order: "sequence",
    review: "sequence",
  });
  await restart();
  expect([await undo(), await deckOf("a")]).toEqual(["done", before]);

  // A plan over nothing but an empty chapter is refused as a whole: the date that came with it
  // must not be set either.
  expect(await ask("cards.study", { id: "a", text: EMPTY, date: EXAM })).toEqual(INVALID);
  expect(await deckOf("a")).toEqual(before);
});

test("a review opens only where there are cards", async () => {
  // The id may be a deck's or a chapter's; neither of these two has a card to show.
  for (const id of ["b", EMPTY]) expect(await ask("cards.review", { id, value: "today" })).toEqual(INVALID);
  // The chapter's id is enough, and the route gets its deck as well. The single call expected
  // below also shows that the two refused reviews opened nothing.
  await ask("cards.review", { id: FILLED, value: "more" });
  expect(jest.mocked(router.push).mock.calls).toEqual([
    [{ pathname: "/cards-review", params: { deck: "a", chapter: FILLED, more: "1" } }, undefined],
  ]);
});

test("a study plan without options only opens its page, and the receipt claims no more", async () => {
  const action = { kind: "cards.study", args: { id: "a" } } as const;
  // Without options nothing is changed, so the receipt speaks only of opening the plan, and the
  // undo answers "stale" because there is nothing to take back.
  const results = await askAll([action]);
  expect(router.push).toHaveBeenLastCalledWith(
    { pathname: "/cards-deck", params: { id: "a", study: "1" } },
    undefined,
  );
  expect([receiptText({ actions: [action] }, results), await undo()]).toEqual([
    "فتحتُ خطة المجموعة «a».",
    "stale",
  ]);
});

test("half a card is refused, and nobody is told that it may have been written", async () => {
  // The first has a question without an answer, the second is a cloze that marks no gap. Both must
  // get the plain refusal, not an answer that leaves the outcome open.
  expect(await ask("cards.draft", { text: "ما وحدة القوة؟" })).toEqual(INVALID);
  expect(await ask("cards.draft", { text: "تقاس القوة بالنيوتن", kind: "cloze" })).toEqual(INVALID);
});

test("his wording for a card that has moved on waits as a suggestion", async () => {
  // The target does not fit the card as it now stands, so its front keeps the old words and the
  // new ones are held beside it. The undo then removes the suggestion and not a change to the
  // card.
  const result = await ask("cards.refine", { id: "a-0", target: 7, text: "صياغته" });
  expect([result.detail, cards().cards[0]!.front]).toEqual(["suggested", "سؤال a-0"]);
  expect([await undo(), cards().suggestions]).toEqual(["done", []]);
});

test("hiding the tab is undone after a restart, though hidden cards are not read", async () => {
  await cards().setTabEnabled(false);
  await restart();
  expect(await told()).toMatchObject({ tabEnabled: false, offerAvailable: true });
  // Still idle after the companion was told of the cards: with the tab hidden, that much comes
  // without loading them.
  expect(cards().status).toBe("idle");
  const actions = [{ kind: "cards.enable", args: { enabled: true } } as const];
  // Staged 899.5 seconds ago, half a second short of fifteen minutes, and that is still recent
  // enough to make a further offer unavailable.
  await stagePlan({
    id: "offer",
    createdAt: Date.now() - 899_500,
    message: "",
    intent: "suggestion",
    actions,
  });
  expect((await told()).offerAvailable).toBe(false);

  // Shown again first, so that the command really hides the tab and leaves something to undo.
  await cards().setTabEnabled(true);
  await ask("cards.enable", { enabled: false });
  await restart();
  expect([await undo(), cards().settings.tabEnabled]).toEqual(["done", true]);
});

test("cards are prepared from rows that he was shown, once the chat takes such requests", async () => {
  const history = ["q", "r"].map((id) => ({ id, role: "assistant" as const, text: "شرح" }));
  await updateWorkflow((workflow) => ({ ...workflow, history }));
  const args = { value: "dialogue", id: "q,r", target: 9 };
  // Nobody takes such requests yet, and the answer says so instead of refusing the arguments,
  // which are the same ones that succeed below.
  expect((await ask("cards.prepare", args)).detail).toBe("not_ready");
  const tool = jest.fn(() => true);
  const stop = receiveCardsToolRequest(tool);
  // "q" is a row of the dialogue but "a" is not, and one unknown id refuses the whole request.
  expect(await ask("cards.prepare", { ...args, id: "q,a" })).toEqual(INVALID);
  await ask("cards.prepare", args);
  stop();
  // Exactly one call: neither the early request nor the refused one reached the tool. The target
  // arrives as the count, and the id is split at its comma into two rows.
  expect(tool.mock.calls).toEqual([["text", undefined, { count: 9, dialogueIds: ["q", "r"] }]]);
});

test("he is shown the cards that the words name, shortened, and which chapters hold any", async () => {
  // All 21 cards match "cell" in some case of its letters, but only the last holds "wall" too. It
  // is added at the end, so its first place below can only come from the match.
  await insertDeckWithCards(testDeck("c"), [
    ...Array.from({ length: 20 }, (_, index) => testCard(`c-${index}`, "c", { back: "Cell" })),
    testCard("best", "c", { front: "س".repeat(161), back: "cell wall", createdAt: 9 }),
  ]);
  await restart();
  const { cards: list } = await told("the CELL wall");
  // Twelve is the limit, though more cards match; the cards of deck a match no word and take no
  // place.
  expect(list.map(({ deckId }: { deckId: string }) => deckId)).toEqual(Array(12).fill("c"));
  // The front of 161 letters is cut to 157 and an ellipsis, 158 characters in all.
  expect(list[0]).toMatchObject({ id: "best", text: `${"س".repeat(157)}…`, version: 1 });
  expect((await deckOf("a")).chapters).toMatchObject([{ available: true }, { available: false }]);
  // The mark is left out for the demo deck, not set to false.
  expect((await deckOf("demo")).own).toBeUndefined();
});
