/*
 * Turns drafts into cards, in the database first and in the held state after it. A draft that
 * alone replaces a card rewrites that card in place; the others become new cards, and the cards
 * they replace are deleted. The database answers with the ids that it kept, and what is shown
 * follows that answer. A write that throws therefore leaves the shown cards and drafts as they
 * were.
 */
import { cardsInDeck } from "@/cards/content/cardCollection";
import { CARD_LIMITS, cleanText } from "@/cards/content/cardContent";
import { cardChapterId, validChapterId } from "@/cards/content/chapters";
import { isValidDeckTitle } from "@/cards/content/titles";
import type { Card, CardDraft, Deck } from "@/cards/content/types";
import { approveDrafts } from "@/cards/database/draftWrites";
import type { ApprovedCard } from "@/cards/drafts/draftBatches";
import { newCard, newDeck } from "@/cards/store/newRecords";
import type { StoreCore } from "@/cards/store/storeCore";
import { groupBy } from "@/core/groupBy";
import { drafts as texts } from "@/core/texts/cards/drafts";
import { dropDrafts, listedDrafts } from "./shownChanges";

export interface Approval {
  /**
   * Counts the drafts taken, including those that rewrote an existing card.
   */
  added: number;
  /** Cards that were to be replaced and stay: the user has edited them, or they carry a picture. */
  kept: string[];
  /**
   * New cards come first and rewritten ones after them, so this isn't the order of the drafts.
   */
  approvedCards: ApprovedCard[];
}

/** Makes cards of those of the drafts that are still there. Fails with "deck_full". */
export async function approve(core: StoreCore, draftIds: readonly string[]): Promise<Approval> {
  const drafts = listedDrafts(core, draftIds);
  if (drafts.length === 0) return { added: 0, kept: [], approvedCards: [] };
  const time = core.now();
  const { asCard, madeDeck } = createCardMaker(core, time);
  // Counted over all held drafts, not only those approved now. Two drafts for one card split it,
  // so neither may take over its place and its schedule.
  const rivals = groupBy(core.state.get().drafts, (draft) => draft.replacesCardId);
  const cards: Card[] = [];
  const rewritten = [];
  const replaced = new Map<Card, number>();
  for (const [index, draft] of drafts.entries()) {
    const { kind, front, back, hint, wylaNote, replacesCardId, baseVersion } = draft;
    // Null also when the card has been deleted meanwhile; the draft then simply becomes a new
    // card.
    const old = replacesCardId && baseVersion !== null ? core.findCard(replacesCardId) : null;
    if (old && rivals.get(old.id)?.length === 1) {
      // In place, so that it keeps its schedule.
      const rest = { version: baseVersion! + 1, updatedAt: time, source: draft.source ?? old.source ?? null };
      const card = { ...old, kind, front, back, hint, wylaNote, ...rest };
      const fallback = asCard(draft, index);
      rewritten.push({ card, expectedVersion: baseVersion!, fallback, fallbackDeck: madeDeck(fallback) });
    } else {
      cards.push(asCard(draft, cards.length));
      if (old) replaced.set(old, baseVersion!);
    }
  }
  // Checked before the write, so "deck_full" changes nothing. Cards about to be replaced still
  // count: a deck of 10 that gets 3 is measured as 13, even if one of the 10 is to go.
  for (const [deckId, coming] of groupBy(cards, (card) => card.deckId)) {
    const size = cardsInDeck(core.allCards(), deckId).length + coming.length;
    if (size > CARD_LIMITS.cardsPerDeck) throw new Error("deck_full");
  }
  // The new cards are made from the draft's texts alone, so deleting these would lose their
  // pictures.
  const pictured = [...replaced.keys()].filter((card) => card.frontImage || card.backImage);
  const deleted = [...replaced].flatMap(([card, version]) =>
    pictured.includes(card) ? [] : { id: card.id, version },
  );
  // Gives only decks that were made here and that a listed card uses, each once. Cards in existing
  // decks add nothing.
  const decksOf = (list: Card[]) => [...new Set(list.flatMap((card) => madeDeck(card) ?? []))];
  const ids = drafts.map(({ id }) => id);
  const { kept } = await approveDrafts({
    decks: decksOf(cards),
    cards,
    replaced: deleted,
    rewritten,
    draftIds: ids,
  });

  // A kept id means that the card was not overwritten and the draft lives on as its fallback. With
  // A and B rewritten and B kept, `outcomes` holds the new A and B's fallback, `inPlace` holds A,
  // and `added` takes in only the fallback.
  const outcomes = rewritten.map(({ card, fallback }) => (kept.includes(card.id) ? fallback : card));
  const inPlace = new Map(rewritten.flatMap(({ card }) => (kept.includes(card.id) ? [] : [[card.id, card]])));
  const added = [...cards, ...outcomes.filter(({ id }) => !inPlace.has(id))];
  const gone = new Set(deleted.map(({ id }) => id).filter((id) => !kept.includes(id)));
  // The decks go first, because `findDeck` below must already know them.
  decksOf(added).forEach(core.showDeck);
  if (gone.size > 0) core.dropCards(({ id }) => gone.has(id));
  const held =
    inPlace.size > 0 ? core.allCards().map((card) => inPlace.get(card.id) ?? card) : core.allCards();
  core.showCards(held.concat(added));
  dropDrafts(core, ids);

  return {
    added: drafts.length,
    kept: [...pictured.map(({ id }) => id), ...kept],
    approvedCards: [...cards, ...outcomes].map((card) => ({
      id: card.id,
      deckId: card.deckId,
      chapterId: cardChapterId(card, core.findDeck(card.deckId)),
    })),
  };
}

/** A draft without a deck of the user's goes to the deck of its title, which is made once. */
function createCardMaker(core: StoreCore, time: number) {
  // A draft aimed at a demo deck finds no deck here and goes by its title instead.
  const own = core.state.get().decks.filter(({ source }) => source !== "demo");
  const made: Deck[] = [];

  function deckTitled(wanted: string): Deck {
    const title = isValidDeckTitle(wanted) ? cleanText(wanted, CARD_LIMITS.title) : texts.defaultBatch;
    const known = [...own, ...made].find((deck) => deck.title === title);
    // Decks made here aren't in the store yet, so their number is added: if the next place is 5,
    // the first gets 5 and the second 6.
    if (!known) made.push(newDeck(title, "wyla", core.nextSortOrder() + made.length, time));
    return known ?? made.at(-1)!;
  }

  return {
    madeDeck: (card: Card) => made.find(({ id }) => id === card.deckId),
    // The position is added to the time so that cards from one approval keep their order: at time
    // 1000 they get 1000, 1001, 1002. A chapter is taken over only in the deck that the draft
    // aimed at, since a deck found by title may not have it.
    asCard(draft: CardDraft, position: number): Card {
      const { kind, front, back, hint, wylaNote, source } = draft;
      const aimedAt = own.find(({ id }) => id === draft.deckId);
      const deck = aimedAt ?? deckTitled(draft.newDeckTitle ?? "");
      const chapterId = aimedAt ? validChapterId(aimedAt, draft.chapterId) : null;
      return {
        ...newCard(deck.id, { kind, front, back, hint }, time + position, { chapterId, wylaNote }),
        source,
      };
    },
  };
}
