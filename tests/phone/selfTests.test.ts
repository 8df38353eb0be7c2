/*
 * Takes self-tests from a question to what follows from it: a missed one to an explanation, a
 * saved card and a similar question, and a quick test to its resumption. Both tests share the app
 * and server that beforeEach opens anew, and move through press, which waits for each name before
 * it presses.
 */
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { CARDS_ROUTE } from "@tests/servers/services/wylaCards";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { type App, openApp } from "./openApp";

const { hub, run, results, answer } = selfTestStrings;
const { review, assist } = cardsStrings;
const accept = appStrings.wylaCredit.consentAccept;

let app: App;
let servers: StandIn;

beforeEach(async () => {
  servers = await startStandIn();
  app = await openApp({
    settings: { EXPO_PUBLIC_CONTENT_ORIGIN: servers.origin, EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin },
  });
});
afterEach(() => servers.close());

/** With time to think in between, or they would be double taps. */
async function press(...names: (string | RegExp)[]) {
  for (const name of names) {
    await app.see(name);
    await app.pass(600);
    await app.press(name);
  }
}

test("a missed question is explained another way, and its card brings a similar one that can be saved too", async () => {
  await app.go("/cards-test-run?test=t-3&subject=free");
  // The first option is wrong here: the request below carries picked 0 against correct 1. Consent
  // is asked before the first explanation is fetched.
  await press("أ. 4", answer.ask, accept);
  await app.see(/اربط السؤال بجوابه/);
  // Matching against an array also compares its length, so exactly one request may have been sent.
  expect(servers.received(CARDS_ROUTE).map(({ json }) => json)).toMatchObject([
    { mode: "explain", question: { correct: 1, picked: 0 } },
  ]);

  await press(run.overview, run.finish, run.finishNow);
  await press(
    results.saveMistakes(1),
    results.reviewSaved,
    review.showAnswer,
    assist.similar,
    "أ. ما قلته أول مرة",
  );
  await app.see(assist.similarWrong);
  await press(assist.similarSave);
  await app.see(assist.similarSaved);
});

test("a quick test is written from studied cards, left, and resumed from the hub", async () => {
  const { testCard, testDeck } = require("@/cards/content/testCards");
  const cards = Array.from({ length: 10 }, (_, index) =>
    testCard(`c-${index}`, "d", { back: `جواب ${index}` }),
  );
  await app.does(() => require("@/cards/database/cardWrites").insertDeckWithCards(testDeck("d"), cards));
  // The deck was written straight into the database, and the restart makes the app read it.
  await app.restart();
  await app.go("/cards-test");
  await app.see(hub.studiedOf(0, 10));
  await app.go("/cards-review?deck=d");
  for (let done = 0; done < cards.length; done += 1) {
    // After five of the ten cards the review pauses and has to be continued.
    if (done === 5) await press(cardSubjectsStrings.continueToday);
    await press(review.showAnswer, review.good);
  }

  await app.go("/cards-test");
  // Skipping the first question leaves the run at the second, so the hub offers to resume at 2 of
  // 5.
  await press(hub.start, accept, run.skip, run.exit, hub.resumeQuick(2, 5));
  await app.see(run.progress(2, 5));
  expect(app.shows(run.reportMore)).toBe(false);
});
