/*
 * Connects the chat to the user's card store: it finds, approves and discards the drafts of a
 * request, turns questions and answers into cards, and counts how many new cards today's review
 * takes. The shelf holds a getter instead of a store value, so each call starts from the cards as
 * they are then. The helpers beside it work on the values they are handed and leave them
 * unchanged.
 */
import { cardCollection, cardsInDeck } from "@/cards/content/cardCollection";
import { CARD_LIMITS, cleanText } from "@/cards/content/cardContent";
import type { CardDraft } from "@/cards/content/types";
import { deckSnapshot } from "@/cards/progress/studySnapshot";
import { batchSize } from "@/cards/scheduling/batches";
import { buildTodayQueue } from "@/cards/scheduling/todayQueue";
import type { Cards } from "@/cards/store/cards";
import { deckTitle } from "@/cards/store/newRecords";
import { openPage } from "@/core/kit/pageNavigation";

export function areCardsUsable({ status, settings }: Cards): boolean {
  return status === "ready" && settings.tabEnabled;
}

export function draftsOfRequest(drafts: readonly CardDraft[], requestId: string): CardDraft[] {
  return drafts.filter(({ operationId }) => operationId === `generate:${requestId}`);
}

/** How many of these new cards today's review of their deck takes. */
export function startsToday(cards: Cards, deckId: string, cardIds: readonly string[], now = Date.now()) {
  if (!areCardsUsable(cards) || cardIds.length === 0) return null;
  const { byId } = cardCollection(cards.cards);
  // A single missing card makes the whole answer null, not a smaller total.
  if (!cardIds.every((id) => byId.has(id))) return null;
  const queue = new Set(
    buildTodayQueue(deckSnapshot(cards, deckId), now, cards.introducedToday, deckId).cardIds,
  );
  const today = cardIds.filter((id) => queue.has(id)).length;
  // If 2 of 5 new cards are in a queue of 20, this gives today 2 and total 5, with the batch
  // worked out from all 20.
  return { today, total: cardIds.length, batch: batchSize(queue.size) };
}

/** The deck of his that has this name. */
const ownDeck = ({ decks }: Cards, name: string) =>
  decks.find((deck) => deck.source === "wyla" && deck.title === name);

/** Those of the questions that no card in his deck of this name asks yet. */
export function notYetKept<Pair extends { front: string }>(
  cards: Cards,
  title: string,
  pairs: readonly Pair[],
): Pair[] {
  const deck = ownDeck(cards, deckTitle(title));
  const known = deck ? cardsInDeck(cards.cards, deck.id).map(({ front }) => front) : [];
  // Only the compared text is cleaned and cut to the limit; the pairs come back as given. Two
  // equal questions within the list both stay.
  return pairs.filter(({ front }) => !known.includes(cleanText(front, CARD_LIMITS.front)));
}

export function reviewDeck(deckId: string): void {
  openPage({ pathname: "/cards-review", params: { deck: deckId } });
}

export type CardsShelf = ReturnType<typeof createCardsShelf>;

/** What the chat does with the user's cards. */
export function createCardsShelf(getCards: () => Cards) {
  return {
    draftsOf: (requestId: string) => draftsOfRequest(getCards().drafts, requestId),
    discard: (draftIds: readonly string[]) => getCards().wyla.discard(draftIds),

    async approve(draftIds: readonly string[]) {
      const { added, approvedCards } = await getCards().wyla.approve(draftIds);
      // The first approved card names the deck, and null means that none was approved.
      return { added, deckId: approvedCards[0]?.deckId ?? null, ids: approvedCards.map(({ id }) => id) };
    },

    /** Questions and answers become cards at once, in the deck of this name that is his. */
    async keep(title: string, pairs: readonly { front: string; back: string }[]) {
      const cards = getCards();
      // Checked before the deck is looked up, so a failed call leaves no empty deck behind.
      if (!areCardsUsable(cards)) throw new Error("cards_unavailable");
      const name = deckTitle(title);
      // A deck of the same name from another source does not count, and a new one is then created
      // beside it.
      const { id: deckId } = ownDeck(cards, name) ?? (await cards.createDeck(name, "wyla"));
      const contents = pairs.map(({ front, back }) => ({ kind: "basic", front, back, hint: "" }) as const);
      return { added: await cards.addCards(deckId, contents), deckId };
    },
  };
}
