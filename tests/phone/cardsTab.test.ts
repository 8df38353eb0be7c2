import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings as subjects } from "@/core/texts/cardSubjectsStrings";
import { PACK_CONTENT_ROUTE } from "@tests/servers/services/cardPacks";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { sqlite } from "./device/sqlite";
import { type App, openApp } from "./openApp";

/**
 * Jest lifts jest.mock above the imports and lets its factory name outer variables that begin with
 * "mock", so the prefix has to stay. It is an object so that a test can change the text between
 * two picks.
 */
const mockPicked = { text: "" };
jest.mock("@/cards/share/deckShareFile", () => ({
  ...jest.requireActual("@/cards/share/deckShareFile"),
  pickDeckFile: async () => mockPicked.text,
}));

let app: App;
let servers: StandIn | undefined;
// Restoring here puts openDatabaseAsync back even if the last test stops before its own
// mockRestore. Clearing the variable keeps a later test that starts no servers from closing the
// old ones again.
afterEach(async () => {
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

const storedDecks = async (): Promise<unknown[]> =>
  (await require("@/cards/database/readCards").loadCardsData()).decks;

test("a file that cannot be taken says why, and adds nothing", async () => {
  app = await openApp();
  await app.go("/cards");
  const deck = { format: "ostrel-cards", version: 1, title: "ملف", cards: [{ front: "س", back: "" }] };
  // The base deck's one card has a blank back, which makes it "empty". The version 2 deck has the
  // same blank card, so the version has to be judged before the cards. The last has 10,001 filled
  // cards.
  for (const [code, content] of [
    ["invalid-file", [deck]],
    ["empty", deck],
    ["newer-version", { ...deck, version: 2 }],
    ["too-large", { ...deck, cards: Array.from({ length: 10_001 }, () => ({ front: "س", back: "ج" })) }],
  ] as const) {
    mockPicked.text = JSON.stringify(content);
    await press(subjects.add, subjects.create, subjects.ways.file.title);
    await app.see(cardsStrings.share.errors[code]);
  }
  // Matching against an array also compares its length, so a deck added by one of the four tries
  // would fail here.
  expect(await storedDecks()).toMatchObject([{ source: "demo" }]);
});

test("a dialog gives way to a page that opens over the tab, and is there again afterwards", async () => {
  app = await openApp();
  await app.go("/cards");
  await press(subjects.add, subjects.create);
  await app.go("/cards-review");
  await app.pass(1000);
  expect(app.shows(subjects.howTitle)).toBe(false);
  await app.back();
  await app.see(subjects.howTitle);
});

test("a first pack that fails can be tried again, and one that comes after the user has left opens nothing", async () => {
  servers = await startStandIn();
  app = await openApp({ settings: { EXPO_PUBLIC_CONTENT_ORIGIN: servers.origin } });
  await app.go("/cards");
  await app.see(cardsStrings.library.examsTitle);
  await press(subjects.emptyLibrary, /^اختبار القدرات\./);
  servers.failNext(PACK_CONTENT_ROUTE, { status: 429 });
  await press(subjects.firstFive);
  await app.see(cardsStrings.scopes.startFailed);

  // The pack's answer is held back until answer() is called, by which time the user is on
  // /planning. The 3000 ms give a late navigation time to show itself. The pack still counts
  // afterwards: the tab then shows it as being studied.
  const answer = servers.stallNext(PACK_CONTENT_ROUTE);
  await press(subjects.firstFive);
  await app.go("/planning");
  answer();
  await app.pass(3000);
  expect(app.path()).toBe("/planning");
  await app.go("/cards");
  await app.see(subjects.studyingNow);
});

test("cards that cannot be loaded offer another try", async () => {
  const { openDatabaseAsync } = sqlite;
  const failing = jest.spyOn(sqlite, "openDatabaseAsync");
  failing.mockImplementation((name) =>
    name.includes("cards") ? Promise.reject(new Error("disk")) : openDatabaseAsync(name),
  );
  app = await openApp();
  await app.go("/cards");
  await app.see(cardsStrings.home.loadFailed);
  failing.mockRestore();
  await press(cardsStrings.home.retry);
  await app.see(subjects.startToday);
});
