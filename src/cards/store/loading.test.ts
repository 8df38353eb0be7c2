/*
 * Checks how a store starts: recovery from a failed load, the life of the demo deck, and settings
 * that are changed before they were read. Each test begins on an emptied device, and a new store
 * stays "idle" until it is asked to load.
 */
import { getDatabase } from "@/cards/database/cardsDatabase";
import { CARDS_SETTINGS_KEY } from "@/cards/settings/cardsSettings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createCardsStore } from "./cardsStore";
import { addDeck, clock, emptyDevice } from "./testStore";

const start = () => createCardsStore(() => clock.now);

beforeEach(emptyDevice);

test("a failed load is told, and the next one finds everything", async () => {
  await addDeck("d", 2);
  const { cards } = start();
  expect(cards.get().status).toBe("idle");
  const database = await getDatabase();
  // With the table renamed the cards can't be read, so the load rejects and the status turns to
  // "error".
  await database.exec("ALTER TABLE cards RENAME TO away");
  await expect(cards.get().load()).rejects.toThrow();
  expect(cards.get().status).toBe("error");
  await database.exec("ALTER TABLE away RENAME TO cards");
  // Two reloads at once must not list the cards twice.
  await Promise.all([cards.get().reload(), cards.get().reload()]);
  expect(cards.get()).toMatchObject({ status: "ready", cards: [{ id: "d-0" }, { id: "d-1" }] });
});

test("a new user finds a demo deck once, and makes it theirs by writing in it", async () => {
  // Clears the stored settings too, so that the store meets a user who has never been offered the
  // demo.
  keyValueStore.reset();
  const { cards, settings } = start();
  await cards.get().load();
  const [demo] = cards.get().decks;
  expect(demo).toMatchObject({ source: "demo", title: cardsStrings.demo.deckTitle });
  expect(cards.get().cards.map((card) => card.front)).toEqual(
    cardsStrings.demo.cards.map((card) => card.front),
  );
  expect(await settings.read()).toMatchObject({ demo: "created" });

  // This load finds a deck already there, so it must neither add a second demo nor alter the
  // first.
  await cards.get().reload();
  expect(cards.get().decks).toEqual([demo]);
  // This front is not one of the demo's, so the next load turns the deck into the user's own.
  await cards.get().addCard(demo!.id, { front: "سؤالي", back: "جوابي", hint: "" });
  await cards.get().reload();
  expect(cards.get().decks).toMatchObject([{ source: "user", title: cardsStrings.demo.adoptedTitle }]);

  await cards.get().removeDeck(demo!.id);
  await cards.get().reload();
  // Having no decks is not enough to get a demo again; the setting has to be "pending" as well.
  expect(cards.get().decks).toEqual([]);
});

test("settings that are changed before they were read keep what the user had chosen", async () => {
  keyValueStore.entries.set(
    CARDS_SETTINGS_KEY,
    JSON.stringify({ tabEnabled: false, recitation: "dismissed" }),
  );
  const { settings } = start();
  // Both changes start before the stored settings were read and without waiting for each other.
  // Neither may overwrite the stored choices or the other change.
  const changes = [
    settings.updateSettings({ sessionTime: false }),
    settings.updateSettings({ demo: "created" }),
  ];
  expect(await Promise.all(changes)).toEqual([true, true]);
  expect(JSON.parse(keyValueStore.entries.get(CARDS_SETTINGS_KEY)!)).toMatchObject({
    tabEnabled: false,
    recitation: "dismissed",
    sessionTime: false,
    demo: "created",
  });
  keyValueStore.failWrites = new Error("full");
  expect(await settings.setTabEnabled(true)).toBe(false);
  // The failed write leaves the old value shown, so the tab stays off.
  expect(settings.state.get().settings.tabEnabled).toBe(false);
});
