/*
 * Tests studying with cards where something gets in the way: a screen hidden under another, a
 * failing store, a full deck, a locked phone, a refused camera. The card home is wrapped to count
 * its drawings, and the file picker is replaced by a text that a test sets; both go through
 * mockHome. Cards are entered through the pages or written straight into the database, and
 * storedCards reads back what was really saved. Only the timed test needs a server.
 */
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings as subjects } from "@/core/texts/cardSubjectsStrings";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { asyncStorage } from "./device/asyncStorage";
import { type App, openApp } from "./openApp";

const { review, paste, deck } = cardsStrings;
/**
 * Jest moves the mocks below above the imports and lets their factories use outer variables only
 * when the name starts with "mock".
 */
const mockHome = { drawings: 0, deckFile: "" };

jest.mock("@/study/home/CardsHomeScreen", () => {
  const { createElement, Profiler } = require("react");
  const { CardsHomeScreen } = jest.requireActual("@/study/home/CardsHomeScreen");
  // The profiler calls this whenever something inside the home screen is drawn, so the count also
  // covers its children.
  const counting = { id: "home", onRender: () => (mockHome.drawings += 1) };
  return {
    CardsHomeScreen: (props: object) =>
      createElement(Profiler, counting, createElement(CardsHomeScreen, props)),
  };
});
jest.mock("@/cards/share/deckShareFile", () => ({
  ...jest.requireActual("@/cards/share/deckShareFile"),
  pickDeckFile: async () => mockHome.deckFile,
}));

let app: App;
let servers: StandIn | undefined;
afterEach(async () => {
  // Undoes the spies, so that a failing storage or a refused camera does not reach the next test.
  jest.restoreAllMocks();
  await servers?.close();
  servers = undefined;
});

/** With time to think in between, or they would be double taps. */
async function press(...names: (string | RegExp)[]) {
  for (const name of names) {
    await app.pass(600);
    await app.press(name);
  }
}

const listOf = (count: number) =>
  Array.from({ length: count }, (_, index) => `سؤال ${index} = جواب`).join("\n");
const storedCards = (): Promise<{ decks: { id: string; source: string }[]; cards: { deckId: string }[] }> =>
  require("@/cards/database/readCards").loadCardsData();

test("the cards tab is not drawn while a review lies over it, and is right afterwards", async () => {
  app = await openApp();
  await app.go("/cards");
  await press(subjects.startToday, review.showAnswer);
  // Shows that the counter works at all; without this the zero below would prove nothing.
  expect(mockHome.drawings).toBeGreaterThan(0);
  // What the start of the app has left to do is over by then.
  await app.pass(15_000);
  mockHome.drawings = 0;
  for (let grades = 0; grades < 10; grades += 1) await press(review.good, review.undo);
  // Ten grades were each undone, so this one alone remains, and home has to say one done.
  await press(review.good);
  expect(mockHome.drawings).toBe(0);
  await app.back();
  await app.see(subjects.doneToday(1));
});

test("a deck that could not be put into its subject is not made twice", async () => {
  app = await openApp();
  await app.go("/cards");
  await press(subjects.add, subjects.addSubject);
  await app.type(subjects.subjectName, "أحياء");
  await press(subjects.createSubject);
  await app.see(subjects.emptyCustom);
  // Taken before the spy is set, so that the mock can call the real function and not itself.
  const { setItem } = asyncStorage;
  const failing = jest.spyOn(asyncStorage, "setItem");
  // Only writes under a key with "subjects" fail. The deck itself is saved, and just its place in
  // the subject is lost.
  failing.mockImplementation((key, value) =>
    key.includes("subjects") ? Promise.reject(new Error("disk")) : setItem(key, value),
  );

  mockHome.deckFile = JSON.stringify({
    format: "ostrel-cards",
    version: 1,
    title: "ملف",
    cards: [{ kind: "basic", front: "س", back: "ج" }],
  });
  await press(subjects.add, subjects.createIn("أحياء"), subjects.ways.file.title);
  await app.see(subjects.moveFailed);
  // The deck of the file exists although it could not be moved, so the app opens it instead of
  // offering to create it again.
  expect(app.path()).toBe("/cards-deck");
  await app.back();

  await press(subjects.add, subjects.createIn("أحياء"), subjects.ways.write.title);
  await app.type(deck.namePlaceholder, "الخلية");
  await press(deck.create);
  await app.see(cardsStrings.editor.saveFailed);
  failing.mockRestore();
  // The first attempt may already have saved the deck, so pressing again has to finish that one.
  await press(deck.create);
  await app.see(cardsStrings.editor.newTitle);
  // One deck from the file and one typed; a repeated creation would make three. The demo deck is
  // left out.
  expect((await storedCards()).decks.filter(({ source }) => source !== "demo")).toHaveLength(2);
});

test("a list that does not fit into its deck is not saved in part, and is kept", async () => {
  app = await openApp();
  const { testCard, testDeck } = require("@/cards/content/testCards");
  // One card short of full: two more would make 10,001 and are refused together, while one more
  // makes exactly 10,000.
  const cards = Array.from({ length: 9999 }, (_, index) => testCard(`c-${index}`, "d"));
  await app.does(() => require("@/cards/database/cardWrites").insertDeckWithCards(testDeck("d"), cards));
  await app.restart();
  await app.go("/cards-paste?deck=d");
  await app.type(paste.field, listOf(2));
  await press(paste.save(2));
  await app.see(deck.full);
  await app.type(paste.field, listOf(1));
  await press(paste.save(1));
  await app.until(() => app.path() === "/cards-deck");
  expect((await storedCards()).cards.filter(({ deckId }) => deckId === "d")).toHaveLength(10_000);
});

test("a timed test stands still behind the locked screen, outlasts the app, and its mistake becomes a card", async () => {
  const { run, results } = selfTestStrings;
  servers = await startStandIn();
  app = await openApp({ settings: { EXPO_PUBLIC_CONTENT_ORIGIN: servers.origin } });
  await app.go("/cards-pack?id=cp-1");
  await press(
    cardsStrings.pack.addToStudy,
    selfTestStrings.titleWithTests,
    "محاكاة الدقيقة",
    run.intro.start,
    "أ. 54",
    run.next,
  );
  await app.leave();
  // Far longer than the test allows. If time ran on behind the locked screen, the second question
  // could not be open afterwards.
  await app.skip(10 * 60_000);
  await app.comeBack();
  await app.restart();
  await app.go("/cards-test-run?test=t-2&subject=s-1");
  await app.see(run.progress(2, 4));
  // Now the app is in front, and this minute is enough to use up the time that was left.
  await app.pass(60_000);
  await app.see(run.timeUp);
  await press(/^احفظ في أخطائي \(/, results.reviewSaved, review.showAnswer);
  await app.see(/اخترتَ: .?54/);
});

test("a refused camera says so, and the typed card can still be saved", async () => {
  const { editor, images } = cardsStrings;
  app = await openApp();
  jest
    .spyOn(
      require("expo-modules-core").requireNativeModule("ExponentImagePicker"),
      "requestCameraPermissionsAsync",
    )
    .mockResolvedValue({ granted: false });
  await app.go("/cards-paste");
  await app.type(paste.field, listOf(1));
  await press(paste.save(1), deck.addCard);
  await app.type(editor.front, "سؤال");
  await app.type(editor.back, "جواب");
  await press(images.add, images.camera);
  await app.see(images.failed);
  // The failed picture must not block the card, whose two texts were typed before.
  await press(editor.save);
  await app.see(new RegExp(editor.savedBrief));
});
