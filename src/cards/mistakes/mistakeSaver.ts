import { cardCollection } from "@/cards/content/cardCollection";
import type { Card, CardImage } from "@/cards/content/types";
import { releaseCardImage, retainCardImage } from "@/cards/images/cardImages";
import { uniqueBy } from "@/cards/packs/uniqueBy";
import { keepSelfTestImageForCard } from "@/cards/selftests/selfTestImages";
import type { Cards } from "@/cards/store/cards";
import { ensureMistakesDeck } from "@/cards/store/subjectOperations";
import { createQueue } from "@/core/async/queue";
import { mistakeCardContent, mistakeExtras, type MistakeItem, savedMistakes } from "./mistakeCard";
import { type MistakeExtras, updateMistakes } from "./mistakesRecord";
import { answerLine, type PhotoMistake } from "./photoMistake";

/** One for the whole app: two saves of the same question cannot both add its card. */
const inTurn = createQueue();

export type MistakeSaver = ReturnType<typeof createMistakeSaver>;

/** `getCards` gives the store as it is at each step, never as a screen last drew it. */
export function createMistakeSaver(getCards: () => Cards) {
  async function readSaved(): Promise<Map<string, Card>> {
    if (getCards().status !== "ready") throw new Error("cards_unavailable");
    return savedMistakes(await updateMistakes((record) => record), getCards().cards);
  }

  /** A card without its entry would lose its options, and be added again by the next try. */
  async function keepEntries(entries: ReadonlyMap<string, MistakeExtras>): Promise<void> {
    if (entries.size === 0) return;
    try {
      await updateMistakes((record) => {
        const { byId } = cardCollection(getCards().cards);
        const kept = Object.entries(record.cards).filter(([cardId]) => byId.has(cardId));
        return { version: 1, cards: Object.fromEntries([...kept, ...entries]) };
      });
    } catch (error) {
      for (const cardId of entries.keys())
        await getCards()
          .removeCard(cardId)
          .catch(() => undefined);
      throw error;
    }
  }

  async function addMistakeCard(deckId: string, item: MistakeItem): Promise<Card> {
    const { image } = item;
    if (image) retainCardImage(image.id);
    try {
      const kept = image && (await keepSelfTestImageForCard(image.id)) ? image : null;
      return await getCards().addCard(deckId, mistakeCardContent({ ...item, image: kept }), null);
    } finally {
      if (image) releaseCardImage(image.id);
    }
  }

  return {
    /** Into the place's deck of mistakes, which the first of them makes. */
    save: (placeId: string, placeTitle: string, items: readonly MistakeItem[]) =>
      inTurn(async (): Promise<{ added: number; skipped: number; deckId: string | null }> => {
        const saved = await readSaved();
        const unsaved = uniqueBy(items, (item) => item.key).filter((item) => !saved.has(item.key));
        if (unsaved.length === 0) return { added: 0, skipped: items.length, deckId: null };
        const deckId = await ensureMistakesDeck(getCards, placeId, placeTitle);
        const entries = new Map<string, MistakeExtras>();
        try {
          for (const item of unsaved) {
            entries.set((await addMistakeCard(deckId, item)).id, mistakeExtras(item, Date.now()));
          }
        } finally {
          await keepEntries(entries);
        }
        return { added: entries.size, skipped: items.length - entries.size, deckId };
      }),

    /** Answers the card's id, also when this request was saved before. The caller holds the picture. */
    savePhoto: (
      deckId: string,
      requestId: string,
      { card, trap }: PhotoMistake,
      frontImage?: CardImage | null,
    ) =>
      inTurn(async (): Promise<string | null> => {
        const k = `p:${requestId}`;
        const known = (await readSaved()).get(k);
        if (!card) return null;
        if (known) return known.id;
        const { wylaNote, ...content } = card;
        const { id } = await getCards().addCard(deckId, { ...content, frontImage }, null, { wylaNote });
        await keepEntries(
          new Map([[id, { k, at: Date.now(), correct: answerLine(card.back), ...(trap && { trap }) }]]),
        );
        return id;
      }),
  };
}
