import { testCard, testDeck } from "@/cards/content/testCards";
import { insertDeckWithCards } from "@/cards/database/cardWrites";
import { emptyCardsDatabase } from "@/cards/database/testDatabase";
import { CARDS_SETTINGS_KEY } from "@/cards/settings/cardsSettings";
import { keyValueStore } from "@/platform/keyValue.fake";
import type { Cards } from "./cards";
import { createCardsStore } from "./cardsStore";

/** 10 March 2024, 12:00 */
export const noon = new Date(2024, 2, 10, 12).getTime();
export const DAY = 86_400_000;

/** A clock that tests move, and an app that can be started again over the same data. */
export const clock = { now: noon };
export const startCards = (): Cards => createCardsStore(() => clock.now).cards.get();

/** The store as a screen has it: loaded, and read anew at each step. */
export async function loadedCards(): Promise<() => Cards> {
  const { cards } = createCardsStore(() => clock.now);
  await cards.get().load();
  return cards.get;
}

/** An empty device on which the demo deck was already removed. */
export async function emptyDevice(): Promise<void> {
  clock.now = noon;
  keyValueStore.reset();
  keyValueStore.entries.set(CARDS_SETTINGS_KEY, JSON.stringify({ version: 1, demo: "removed" }));
  await emptyCardsDatabase();
}

/** A deck with so many cards, "d-0" onwards for the deck "d". */
export async function addDeck(id: string, count: number, rest: Parameters<typeof testDeck>[1] = {}) {
  const cards = Array.from({ length: count }, (_, index) =>
    testCard(`${id}-${index}`, id, { createdAt: index }),
  );
  await insertDeckWithCards(testDeck(id, rest), cards);
}
