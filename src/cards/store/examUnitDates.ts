import type { Deck } from "@/cards/content/types";
import { unitPackIds } from "@/cards/packs/examUnits";
import type { PackCatalog } from "@/cards/packs/packCatalog";

export interface DeckDates {
  decks: readonly Deck[];
  updateDeck(deckId: string, change: { examDate: string | null }): Promise<void>;
  /** Tells which packs belong to one exam; without it each pack stands alone. */
  catalog?: PackCatalog | null;
}

/** The other decks whose packs are studied for the same exam. */
export function examUnitSiblings(
  decks: readonly Deck[],
  deck: Deck,
  catalog: PackCatalog | null = null,
): Deck[] {
  if (!deck.pack) return [];
  const packIds = unitPackIds(catalog, deck.pack.id);
  return decks.filter(({ id, pack }) => id !== deck.id && pack && packIds.includes(pack.id));
}

/** Dates the deck, and with it the decks of the same exam; answers how many of those took the date. */
export async function applyExamUnitDate(
  context: DeckDates,
  deckId: string,
  examDate: string | null,
): Promise<number> {
  const deck = context.decks.find(({ id }) => id === deckId);
  if (!deck) throw new Error("missing_deck");
  await context.updateDeck(deckId, { examDate });
  return copyDate(context, examUnitSiblings(context.decks, deck, context.catalog), examDate);
}

/** One after another; a deck that can't be changed keeps its date and is not counted. */
export async function copyDate(
  { updateDeck }: DeckDates,
  decks: readonly Deck[],
  examDate: string | null,
): Promise<number> {
  let updated = 0;
  for (const deck of decks) {
    if (deck.examDate === examDate) continue;
    await updateDeck(deck.id, { examDate }).then(
      () => (updated += 1),
      () => undefined,
    );
  }
  return updated;
}
