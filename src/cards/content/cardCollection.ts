import type { Card } from "./types";

interface CardCollection {
  byId: ReadonlyMap<string, Card>;
  /** Each deck's cards in list order. */
  byDeck: ReadonlyMap<string, readonly Card[]>;
}

// A card list is never changed in place, so what was found in it stays true.
const collections = new WeakMap<readonly Card[], CardCollection>();
const NO_CARDS: readonly Card[] = Object.freeze([]);

export function cardCollection(cards: readonly Card[]): CardCollection {
  const known = collections.get(cards);
  if (known) return known;
  const byDeck = new Map<string, Card[]>();
  for (const card of cards) {
    const deckCards = byDeck.get(card.deckId);
    if (deckCards) deckCards.push(card);
    else byDeck.set(card.deckId, [card]);
  }
  const collection = collectionOf(cards, byDeck);
  collections.set(cards, collection);
  return collection;
}

/** The map of all ids is the costly part, and adding cards does without it. */
function collectionOf(cards: readonly Card[], byDeck: CardCollection["byDeck"]): CardCollection {
  let byId: Map<string, Card> | undefined;
  return {
    byDeck,
    get byId() {
      if (byId) return byId;
      byId = new Map();
      for (const card of cards) byId.set(card.id, card);
      return byId;
    },
  };
}

/**
 * Gives the decks that a change did not touch the very lists they had in the previous list, so that
 * what was worked out from those need not be worked out again.
 */
export function keepDeckLists(cards: readonly Card[], previous: readonly Card[]): void {
  if (cards === previous) return;
  const { byDeck } = cardCollection(cards);
  const known = cardCollection(previous).byDeck;
  const kept = new Map(byDeck);
  for (const [deckId, list] of byDeck) {
    const before = known.get(deckId);
    if (before?.length === list.length && before.every((card, index) => card === list[index])) {
      kept.set(deckId, before);
    }
  }
  cardCollection(cards).byDeck = kept;
}

export function cardsInDeck(cards: readonly Card[], deckId: string): readonly Card[] {
  return cardCollection(cards).byDeck.get(deckId) ?? NO_CARDS;
}
