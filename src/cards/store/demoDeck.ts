/*
 * Adds a sample deck to the loaded data of a user without decks, and makes a demo deck the user's
 * own once it holds a foreign card. Both functions save first and then return changed data. If
 * nothing applies or the save fails, they return the data they were given, so loading goes on.
 */
import { normalizeCardContent } from "@/cards/content/cardContent";
import type { CardsData, Deck } from "@/cards/content/types";
import { insertDeckWithCards } from "@/cards/database/cardWrites";
import { saveDeck } from "@/cards/database/deckWrites";
import { demo } from "@/core/texts/cards/demo";
import type { CardsSettings } from "./createCardsSettings";
import { newCard, newDeck } from "./newRecords";

const DEMO_FRONTS: ReadonlySet<string> = new Set(demo.cards.map((card) => card.front));

/** The first load of someone without any deck gives them one to try. */
export async function addDemoDeck(
  data: CardsData,
  settings: CardsSettings,
  time: number,
): Promise<CardsData> {
  // Settings are read only when there are no decks.
  if (data.decks.length > 0 || (await settings.read())?.demo !== "pending") return data;
  const deck = newDeck(demo.deckTitle, "demo", 0, time);
  const cards = demo.cards.flatMap((sample, index) => {
    const content = normalizeCardContent(sample);
    return content ? [newCard(deck.id, content, time + index)] : [];
  });
  try {
    await insertDeckWithCards(deck, cards);
  } catch {
    // The setting is still "pending" at this point, so the next load tries again.
    return data;
  }
  void settings.updateSettings({ demo: "created" });
  return { ...data, decks: [deck], cards };
}

/** A demo deck with a card of the user's own is the user's deck. */
export async function adoptDemoDecks(data: CardsData, time: number): Promise<CardsData> {
  const adopted = new Map<string, Deck>();
  for (const deck of data.decks) {
    // Cards are compared by front alone: a demo card with a rewritten front counts as the user's,
    // one with only a new back does not. As a function, it scans the cards for demo decks only.
    const isTouched = () =>
      data.cards.some((card) => card.deckId === deck.id && !DEMO_FRONTS.has(card.front));
    if (deck.source !== "demo" || !isTouched()) continue;
    adopted.set(deck.id, { ...deck, source: "user", title: demo.adoptedTitle, updatedAt: time });
  }
  if (adopted.size === 0) return data;
  try {
    for (const deck of adopted.values()) await saveDeck(deck);
  } catch {
    // They stay demo decks until a later load.
    return data;
  }
  return { ...data, decks: data.decks.map((deck) => adopted.get(deck.id) ?? deck) };
}
