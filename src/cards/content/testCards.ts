/*
 * Builds complete decks and cards from fixed defaults, so that a test names only the fields it is
 * about.
 */
import type { Card, Deck } from "./types";

/** Records for tests: whole, with only what matters given. */
export function testDeck(id: string, rest: Partial<Deck> = {}): Deck {
  // `rest` is spread last, so a given field replaces its default, even the id.
  return {
    id,
    title: id,
    examDate: null,
    source: "user",
    sortOrder: 0,
    createdAt: 1,
    updatedAt: 1,
    pack: null,
    chapters: [],
    ...rest,
  };
}

/**
 * The id is part of the front, so cards with different ids also differ in their text.
 */
export function testCard(id: string, deckId: string, rest: Partial<Card> = {}): Card {
  return {
    id,
    deckId,
    kind: "basic",
    front: `سؤال ${id}`,
    back: "جواب",
    hint: "",
    wylaNote: "",
    version: 1,
    createdAt: 1,
    updatedAt: 1,
    source: null,
    pack: null,
    chapterId: null,
    frontImage: null,
    backImage: null,
    ...rest,
  };
}
