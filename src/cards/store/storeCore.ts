import { cardCollection, keepDeckLists } from "@/cards/content/cardCollection";
import type { Card, CardSchedule, Deck } from "@/cards/content/types";
import { isCardAvailable } from "@/cards/packs/packSync";
import { EMPTY_STUDY_STATE } from "@/cards/scheduling/studyState";
import { createChangeLog } from "@/cards/wyla/changeLog";
import { createQueue } from "@/core/async/queue";
import { changeFields, createSignal } from "@/core/state/signal";
import type { CardsState } from "./cardsState";
import { layeredMap } from "./layeredMap";

const INITIAL_STATE: CardsState = {
  status: "idle",
  decks: [],
  cards: [],
  schedules: new Map(),
  drafts: [],
  suggestions: [],
  study: EMPTY_STUDY_STATE,
  activityDay: "",
  introducedCardIds: [],
  reviewedCardIds: [],
  introducedToday: 0,
  planDecks: [],
  planStudy: EMPTY_STUDY_STATE,
  planPausedNew: new Set(),
};

export type StoreCore = ReturnType<typeof createStoreCore>;

/** What the parts of the store share: the shown state, and all that changes it. */
export function createStoreCore(now: () => number) {
  const state = createSignal(INITIAL_STATE);
  const patch = (change: Partial<CardsState>) => changeFields(state, change);
  /** With the cards that have left their pack; they keep their place for a return. */
  let allCards: readonly Card[] = [];
  let schedules = layeredMap<string, CardSchedule>(new Map());

  function showCards(next: readonly Card[]): void {
    allCards = next;
    const cards = next.every(isCardAvailable) ? next : next.filter(isCardAvailable);
    keepDeckLists(cards, state.get().cards);
    patch({ cards });
  }

  function dropCards(isDropped: (card: Card) => boolean): void {
    const dropped = new Set(allCards.filter(isDropped).map((card) => card.id));
    if (dropped.size === 0) return;
    schedules = schedules.without(dropped);
    const suggestions = state.get().suggestions.filter(({ cardId }) => !dropped.has(cardId));
    patch({ schedules, suggestions });
    showCards(allCards.filter((card) => !dropped.has(card.id)));
  }

  return {
    now,
    state,
    patch,
    /**
     * One job after another, each from what it reads to what it shows: so a second answer to a
     * card begins with the schedule that the first one left.
     */
    inTurn: createQueue(),
    log: createChangeLog(),

    findDeck: (id: string): Deck | null => state.get().decks.find((deck) => deck.id === id) ?? null,
    requireDeck(id: string): Deck {
      const deck = state.get().decks.find((entry) => entry.id === id);
      if (!deck) throw new Error("missing_deck");
      return deck;
    },
    nextSortOrder: () => state.get().decks.reduce((last, deck) => Math.max(last, deck.sortOrder), -1) + 1,
    /** Puts the deck in its place, or at the end when it is new. */
    showDeck(deck: Deck): void {
      const { decks } = state.get();
      const isNew = decks.every(({ id }) => id !== deck.id);
      patch({
        decks: isNew ? [...decks, deck] : decks.map((entry) => (entry.id === deck.id ? deck : entry)),
      });
    },

    /** With all that hangs on it; the database has done the same. */
    dropDeck(id: string): void {
      dropCards((card) => card.deckId === id);
      patch({ decks: state.get().decks.filter((deck) => deck.id !== id) });
    },

    allCards: () => allCards,
    dropCards,
    findCard: (id: string): Card | null => cardCollection(state.get().cards).byId.get(id) ?? null,
    showCards,

    showSchedules(next: ReadonlyMap<string, CardSchedule>): void {
      schedules = layeredMap(next);
      patch({ schedules });
    },
    showSchedule(cardId: string, schedule: CardSchedule | null): void {
      schedules = schedule ? schedules.with(cardId, schedule) : schedules.without([cardId]);
      patch({ schedules });
    },
  };
}
