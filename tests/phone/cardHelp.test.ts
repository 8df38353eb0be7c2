import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings as subjects } from "@/core/texts/cardSubjectsStrings";
import wylaCards, { CARDS_ROUTE, JOB_ROUTE } from "@tests/servers/services/wylaCards";
import wylaWallets from "@tests/servers/services/wylaWallets";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { documents } from "./device/documentPicker";
import { takeFaults } from "./faults";
import { type App, openApp } from "./openApp";

const { generate, drafts, recite, review, assist } = cardsStrings;
const { wylaAllowance, wylaCredit } = appStrings;
const accept = wylaCredit.consentAccept;

let app: App;
let servers: StandIn;

/** A deck with one card, and a draft that waits for it. */
beforeEach(async () => {
  servers = await startStandIn();
  app = await openApp({ settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin } });
  // Required here, after openApp, and not imported above, as are the database modules below.
  const { testCard, testDeck } = require("@/cards/content/testCards");
  const card = testCard("c", "d");
  // A copy of the card under its own id. It replaces no card and names no new deck, so approving
  // it adds a second card to the deck it was copied from.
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
  // The rows were written behind the app's back, so it has to start again to read them.
  await app.restart();
});
afterEach(() => servers.close());

/**
 * Lets 600 milliseconds pass before each press, so that none is taken for the second half of a
 * double tap. A test that wants two quick taps has to use app.press itself.
 */
async function press(...names: (string | RegExp)[]) {
  for (const name of names) {
    await app.pass(600);
    await app.press(name);
  }
}

test("a lesson that is written while the app leaves and returns leads to the drafts, and shows in the usage", async () => {
  await app.go("/cards");
  await press(subjects.add, subjects.create, subjects.ways.text.title);
  await app.type(generate.sheet.text, "النواة تحفظ المادة الوراثية");
  // The app leaves after the text is typed and before it is sent, so the sheet has to keep the
  // text.
  await app.leave();
  await app.comeBack();
  await press(generate.sheet.send, accept);
  await app.see(drafts.intro);
  await press(drafts.approveAll);
  // Two: the draft that was there from the start and the one written from the lesson.
  await app.see(drafts.approved(2));
  await app.restart();
  await app.go("/wyla-usage");
  await app.see("95%");
});

test("a PDF's answer that the closed app has missed is fetched by the page that its push opens", async () => {
  await app.go("/cards");
  // A PDF with a single page, which is the number the sheet must show before anything is sent.
  const pdf = `%PDF-1.4
1 0 obj <</Type /Catalog /Pages 2 0 R>> endobj
2 0 obj <</Type /Pages /Kids [3 0 R] /Count 1>> endobj
3 0 obj <</Type /Page /Parent 2 0 R /MediaBox [0 0 595 842]>> endobj
trailer <</Root 1 0 R>>
%%EOF`;
  documents.push({ name: "الأحياء.pdf", content: pdf });
  await press(subjects.add, subjects.create, subjects.ways.pdf.title);
  await app.see(generate.sheet.pdfPages(1));
  // Both are arranged before the request goes out. The question after the job fails once with a
  // 503, while the job itself goes on at the service until finish is called.
  servers.failNext(JOB_ROUTE, { status: 503 });
  const finish = servers.service(wylaCards).takeLong();
  await press(generate.sheet.send, accept);
  await app.see(generate.issues.connection);
  // The fault is expected here, and taking it confirms that the failed request was recorded, and
  // that it was the only one.
  expect(takeFaults()).toEqual([expect.stringContaining("http_503")]);
  finish();
  await app.restart();
  await app.go("/cards-drafts");
  await app.see(/ما أهم ما في الصفحة/);
  // The cards were ordered once. After the restart the app fetched the finished answer and did not
  // pay for a second one.
  expect(servers.received(CARDS_ROUTE)).toHaveLength(1);
});

test("a rewrite that ends after the user has gone on waits among the drafts, and opens nothing", async () => {
  await app.go("/cards-deck?id=d&card=c");
  const finish = servers.service(wylaCards).takeLong();
  await press(/سؤال/, assist.refine, accept);
  // The user may leave only when the app is already asking after the job. Earlier, there might be
  // no rewrite that could end late.
  await app.until(() => servers.received(JOB_ROUTE).length > 0, "the rewrite is not asked for");
  await app.go("/cards");
  finish();
  // Gives the app six seconds to ask again and store the answer.
  await app.pass(6000);
  const stored = await require("@/cards/database/readCards").loadCardsData();
  // The first draft and the rewrite make two, and the path shows that its arrival has not moved
  // the user.
  expect([stored.drafts.length, app.path()]).toEqual([2, "/cards"]);
});

test("a turned card is explained", async () => {
  await app.go("/cards-review?deck=d");
  await press(review.showAnswer, assist.explain, accept);
  await app.see(/اربط السؤال بجوابه/);
});

test("at the day's limit every request asks before it takes extra points, until the user has agreed", async () => {
  const { wallets, issue } = servers.service(wylaWallets);
  issue("allowance");
  await app.go("/cards-review?deck=d");
  await press(review.showAnswer, assist.explain, accept);
  await app.see(/اربط السؤال بجوابه/);
  await app.go("/wyla-usage");
  await press(wylaAllowance.autoExtraTitle);
  const [wallet] = wallets;
  // The day's use is changed on the service's own wallet, so the app learns of the limit only when
  // a request is refused.
  wallet!.used = { chat: 20, cardSets: 3 };

  await app.go("/cards-deck?id=d");
  await press(cardsStrings.deck.more, recite.menu, recite.start);
  await app.type(recite.answer, "جوابي");
  await press(recite.send);
  await app.see(wylaAllowance.extraQuestion);
  // While the question is open nothing has been taken: the balance is still 40.
  expect(wallet!.balance).toBe(40);
  // After a refusal the same answer can be sent again, and the question returns. Agreeing takes
  // one point, from 40 to 39.
  await press(appStrings.smartWyla.notNow, recite.send, wylaAllowance.useExtra);
  await app.until(() => wallet!.balance === 39, "the answer is not graded");

  await app.go("/cards-review?deck=d");
  // No question is answered this time: the earlier agreement holds, and the explanation takes the
  // next point, from 39 to 38.
  await press(review.showAnswer, assist.explain);
  await app.see(/اربط السؤال بجوابه/);
  expect(wallet!.balance).toBe(38);
  expect(takeFaults()).toEqual([expect.stringContaining("http_429")]);
});

test("a recitation's grades are saved, and the page that follows says so", async () => {
  await app.go("/cards-deck?id=d");
  await press(cardsStrings.deck.more, recite.menu, recite.start, accept);
  await app.type(recite.answer, "جوابي");
  await press(recite.send);
  // The pause that the press helper would make is made by hand, since the two taps that follow
  // must come close together.
  await app.pass(600);
  // Read before the tap, so that the second one can be set to exactly 150 milliseconds later,
  // whatever time the first press took.
  const firstTap = Date.now();
  await app.press(recite.finish);
  // The second half of a double tap must not throw the grades away.
  jest.setSystemTime(firstTap + 150);
  await app.press(recite.restart);
  // The helper waits before it presses, so this tap counts. The button names one grade, which
  // would be gone had the quick tap started the recitation again.
  await press(recite.save(1));
  await app.see(recite.saved(1));
  expect(app.path()).toBe("/cards-deck");
});

test("who goes back half-way through a recitation keeps what was graded", async () => {
  await app.go("/cards-deck?id=d");
  await press(cardsStrings.deck.more, recite.menu, recite.start, accept);
  await app.type(recite.answer, "جوابي");
  await press(recite.send);
  await app.pass(600);
  // Going back without finishing must save the one grade given so far and return to the deck.
  await app.back();
  await app.see(recite.saved(1));
  expect(app.path()).toBe("/cards-deck");
});

test("a similar question that is missed is saved, and brings its card back", async () => {
  const record = { version: 1, cards: { c: { k: "n:1", at: 1, correct: "جواب", trap: "الإشارة" } } };
  // The mistake has to be on record before the review opens, because its trap goes out with the
  // request for a similar question.
  await app.does(() => require("@/cards/mistakes/mistakesRecord").updateMistakes(() => record));
  await app.go("/cards-review?deck=d");
  // The option pressed here is a wrong one: the offer to save the question and the way on after a
  // miss both depend on that.
  await press(review.showAnswer, assist.similar, accept, "أ. ما قلته أول مرة", assist.similarSave);
  await app.see(assist.similarSaved);
  await press(assist.continueAfterMiss);
  await app.see(review.returnSession);
  // Compared as a whole list, so it also proves that only one request was sent.
  expect(servers.received(CARDS_ROUTE).map(({ json }) => json)).toMatchObject([
    { mode: "similar", trap: "الإشارة" },
  ]);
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
  // Stored as if the rewrite had arrived after its page was closed. It names card c, in whose
  // editor it must be offered.
  await app.does(() => require("@/cards/database/draftWrites").insertSuggestion(suggestion));
  await app.restart();

  await app.go("/cards-drafts");
  // Allows at most one character before the word, so a longer text that merely contains it is not
  // pressed.
  await press(/^.?مسودة$/);
  await app.type(editor.back, "جواب أدق");
  await press(editor.save);
  await app.see(/جواب أدق/);

  await app.go("/cards-deck?id=d&card=c");
  await press(editor.fromWyla, assist.useSuggestion);
  await app.see(/أوضح/);
  // Using the suggestion must close the editor and lead back to the deck, where a card can be
  // added.
  expect([app.shows(editor.editTitle), app.shows(deck.addCard)]).toEqual([false, true]);
});
