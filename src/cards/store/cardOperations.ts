/*
 * Adds, edits and removes single cards. Each operation runs inside loading.change, writes to the
 * database first and changes the shown cards only after that, so a failed write leaves the screen
 * with what is stored. The three ways of adding share `add`, which silently drops what is invalid
 * or finds no room; the callers decide whether that is an error.
 */
import { cardCollection, cardsInDeck } from "@/cards/content/cardCollection";
import {
  CARD_LIMITS,
  type CardContent,
  type CardContentInput,
  cleanText,
  editCardContent,
  normalizeCardContent,
} from "@/cards/content/cardContent";
import { defaultChapterId, validChapterId } from "@/cards/content/chapters";
import type { Card } from "@/cards/content/types";
import { deleteCard, insertDeckWithCards, updateCardContent } from "@/cards/database/cardWrites";
import { newCard } from "./newRecords";
import type { StoreParts } from "./storeParts";

export type CardOperations = ReturnType<typeof createCardOperations>;

export function createCardOperations({ core, loading }: StoreParts) {
  const roomIn = (deckId: string) => CARD_LIMITS.cardsPerDeck - cardsInDeck(core.allCards(), deckId).length;

  /** Without a choice of chapter they go where the user's last card of the deck went. */
  async function add(
    deckId: string,
    contents: readonly CardContentInput[],
    chapterId: string | null | undefined,
    wylaNote = "",
  ): Promise<Card[]> {
    const deck = core.requireDeck(deckId);
    const room = roomIn(deckId);
    // Undefined means that no choice was made; null is a choice and goes through validChapterId
    // like an id.
    const chapter =
      chapterId === undefined ? defaultChapterId(deck, core.allCards()) : validChapterId(deck, chapterId);
    const time = core.now();
    // Invalid contents go before the cut, so they use up no room: with room for 2, an invalid one
    // followed by A, B and C gives A and B. The room is held at 0 or above because slice reads a
    // negative end from the back, and -1 would keep all but the last. Adding the index gives each
    // card of a batch its own time, in the order given.
    const cards = contents
      .flatMap((input) => normalizeCardContent(input) ?? [])
      .slice(0, Math.max(0, room))
      .map((content, index) => newCard(deckId, content, time + index, { chapterId: chapter, wylaNote }));
    if (cards.length === 0) return cards;
    await insertDeckWithCards(null, cards);
    core.showCards([...core.allCards(), ...cards]);
    return cards;
  }

  return {
    /** Fails with "invalid_card" or "deck_full". */
    addCard: (
      deckId: string,
      content: CardContentInput,
      chapterId?: string | null,
      { wylaNote = "" }: { wylaNote?: string } = {},
    ): Promise<Card> =>
      loading.change(async () => {
        // Checked ahead of `add`, so that an empty answer from there can only mean a full deck.
        if (!normalizeCardContent(content)) throw new Error("invalid_card");
        const note = cleanText(wylaNote, CARD_LIMITS.wylaNote);
        const [card] = await add(deckId, [content], chapterId, note);
        if (!card) throw new Error("deck_full");
        return card;
      }),

    /** Answers how many of them were valid and found room. */
    addCards: (
      deckId: string,
      contents: readonly CardContentInput[],
      chapterId?: string | null,
    ): Promise<number> => loading.change(async () => (await add(deckId, contents, chapterId)).length),

    /** All of them, or it fails with "deck_full". */
    addAllCards: (
      deckId: string,
      contents: readonly CardContent[],
      chapterId: string | null,
    ): Promise<void> =>
      loading.change(async () => {
        // Must come before `add`, which would store the part that fits and say nothing.
        if (contents.length > roomIn(deckId)) throw new Error("deck_full");
        await add(deckId, contents, chapterId);
      }),

    /** "stale" when the card is no longer the one that the editor was opened with. */
    editCard: (card: Card, input: CardContentInput, note: string): Promise<"stale" | null> =>
      loading.change(async () => {
        const content = normalizeCardContent(input);
        if (!content) throw new Error("invalid_card");
        const held = cardCollection(core.allCards()).byId.get(card.id);
        // A card that was removed meanwhile has no version here and counts as stale too.
        if (held?.version !== card.version) return "stale";
        const wylaNote = cleanText(note, CARD_LIMITS.wylaNote);
        const edited = editCardContent(held, content, wylaNote, core.now());
        // The write is tied to the version that the editor started from, so the database has the
        // last word even when the held card still matched.
        if (!(await updateCardContent(edited, card.version))) return "stale";
        core.showCards(core.allCards().map((entry) => (entry === held ? edited : entry)));
        return null;
      }),

    removeCard: (cardId: string): Promise<void> =>
      loading.change(async () => {
        await deleteCard(cardId);
        core.dropCards((card) => card.id === cardId);
      }),
  };
}
