/*
 * Builds new decks and cards with fresh ids and with defaults for the fields a caller does not
 * give. Nothing is saved or shown here; that is up to whoever asks for the record.
 */
import { CARD_LIMITS, type CardContent, cleanText } from "@/cards/content/cardContent";
import { newChapterId } from "@/cards/content/chapters";
import type { Card, Deck, DeckSource } from "@/cards/content/types";
import { randomId } from "@/core/hash";

export const createCardId = () => `c-${randomId()}`;
export const createDeckId = () => `d-${randomId()}`;
export const chapterIdFor = (deck: Deck) => newChapterId(deck, randomId);

/** On one line and within the limit, or else no backup would take the deck. */
export function deckTitle(text: string): string {
  // Runs of white space, line breaks included, become one space before the limit applies: "A", a
  // line break and "B" give "A B".
  const title = cleanText(text.replace(/\s+/g, " "), CARD_LIMITS.title);
  if (!title) throw new Error("invalid_title");
  return title;
}

export function newDeck(title: string, source: DeckSource, sortOrder: number, time: number): Deck {
  return {
    id: createDeckId(),
    title,
    examDate: null,
    source,
    sortOrder,
    createdAt: time,
    updatedAt: time,
    pack: null,
    chapters: [],
  };
}

export function newCard(
  deckId: string,
  content: CardContent,
  time: number,
  rest: Partial<Pick<Card, "chapterId" | "wylaNote">> = {},
): Card {
  // `rest` is spread last, so a given chapter replaces the null above it. Version 1 is the start
  // of the count by which later edits and answers notice a changed card.
  return {
    id: createCardId(),
    deckId,
    wylaNote: "",
    version: 1,
    createdAt: time,
    updatedAt: time,
    source: null,
    pack: null,
    chapterId: null,
    frontImage: null,
    backImage: null,
    ...content,
    ...rest,
  };
}
