import type * as TestCompanion from "@/companion/cards/testCompanion";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings as subjects } from "@/core/texts/cardSubjectsStrings";
import { type App, openApp } from "./openApp";

jest.mock("@/companion/cards/entry", () => require("@/companion/cards/testCompanion").presentCompanion);

const { generate, drafts, recite, review, assist } = cardsStrings;

let app: App;
let companion: typeof TestCompanion.companion;

/** A deck with one card, and a draft that waits for it. */
beforeEach(async () => {
  app = await openApp();
  const { testCard, testDeck } = require("@/cards/content/testCards");
  const card = testCard("c", "d");
  const draft = {
    ...card,
    id: "draft",
    front: "مسودة",
    batchId: "b",
    batchTitle: "الخلية",
    newDeckTitle: null,
    replacesCardId: null,
    baseVersion: null,
    operationId: null,
    sortOrder: 0,
  };
  await app.does(async () => {
    await require("@/cards/database/cardWrites").insertDeckWithCards(testDeck("d"), [card]);
    await require("@/cards/database/draftWrites").insertDrafts([draft]);
  });
  await app.restart();
  companion = require("@/companion/cards/testCompanion").companion;
});

async function press(...names: (string | RegExp)[]) {
  for (const name of names) {
    await app.pass(600);
    await app.press(name);
  }
}

test("a photo that is picked while the app is in the background leads to the drafts, where one is approved", async () => {
  companion.photos = ["data:image/jpeg;base64,/9j/"];
  companion.answers = [{ result: { batches: [{ cards: [{ front: "مسودة", back: "جواب" }] }] } }];
  await app.go("/cards");
  await press(subjects.add, subjects.create, subjects.ways.photo.title, generate.sheet.gallery);
  await app.leave();
  await app.comeBack();
  await press(generate.sheet.send);
  await app.see(drafts.intro);
  companion.operations.approve.mockResolvedValue({
    added: 1,
    kept: [],
    approvedCards: [{ id: "c", deckId: "d", chapterId: null }],
  } as never);
  await press(drafts.approve);
  await app.see(drafts.approved(1));
  expect(companion.operations.approve.mock.calls).toEqual([[["draft"]]]);
});

test("a turned card is explained", async () => {
  companion.answers = [{ result: { explanation: "هذا شرحها" } }];
  await app.go("/cards-review?deck=d");
  await press(review.showAnswer, assist.explain);
  await app.see(/هذا شرحها/);
});

test("a recitation's grades are saved, and the page that follows says so", async () => {
  companion.answers = [{ result: { verdict: "good", explanation: "أحسنت" } }];
  await app.go("/cards-deck?id=d");
  await press(cardsStrings.deck.more, recite.menu, recite.start);
  await app.type(recite.answer, "جوابي");
  await press(recite.send);
  await app.pass(600);
  const firstTap = Date.now();
  await app.press(recite.finish);
  // The second half of a double tap must not throw the grades away.
  jest.setSystemTime(firstTap + 150);
  await app.press(recite.restart);
  await press(recite.save(1));
  await app.see(recite.saved(1));
  expect(app.path()).toBe("/cards-deck");
});

test("a similar question that is missed is saved, and brings its card back", async () => {
  const record = { version: 1, cards: { c: { k: "n:1", at: 1, correct: "جواب", trap: "الإشارة" } } };
  await app.does(() => require("@/cards/mistakes/mistakesRecord").updateMistakes(() => record));
  companion.answers = [{ result: { question: "سؤال آخر عن الإشارة", choices: ["صح", "غلط"], answer: 0 } }];
  await app.go("/cards-review?deck=d");
  await press(review.showAnswer, assist.similar, "ب. غلط", assist.similarSave);
  await app.see(assist.similarSaved);
  await press(assist.continueAfterMiss);
  await app.see(review.returnSession);
  expect(companion.requests).toMatchObject([{ mode: "similar", trap: "الإشارة" }]);
});

test("a draft is edited, and a late rewrite is offered in its card's editor", async () => {
  const { editor, deck } = cardsStrings;
  const suggestion = {
    id: "s",
    cardId: "c",
    baseVersion: 1,
    kind: "basic",
    front: "أوضح",
    back: "جواب",
    hint: "",
    operationId: null,
    createdAt: 1,
  };
  await app.does(() => require("@/cards/database/draftWrites").insertSuggestion(suggestion));
  await app.restart();
  const { operations } = require("@/companion/cards/testCompanion").companion as typeof companion;

  await app.go("/cards-drafts");
  await press(/^.?مسودة$/);
  await app.type(editor.back, "جواب أدق");
  await press(editor.save);
  expect(operations.editDraft.mock.calls).toMatchObject([[{ id: "draft" }, { back: "جواب أدق" }]]);

  await app.go("/cards-deck?id=d&card=c");
  await press(editor.fromWyla, assist.useSuggestion);
  expect(operations.applySuggestion.mock.calls).toMatchObject([[{ id: "s" }]]);
  expect([app.shows(editor.editTitle), app.shows(deck.addCard)]).toEqual([false, true]);
});
