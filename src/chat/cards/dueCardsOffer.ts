/*
 * Publishes the number of due cards as a signal that is 0 whenever nothing should be offered.
 * Store changes, permission, opening, closing and the finished read of the stored mark all lead to
 * one function, which recomputes the signal from shared state. The decision to offer is taken once
 * per opening, while the number keeps following reviews. Showing the offer writes the mark that
 * silences later openings of the same day.
 */
import { actualDueReviewIds } from "@/cards/scheduling/dueCards";
import type { Cards } from "@/cards/store/cards";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { areCardsUsable } from "./cardsShelf";
import {
  dueCardsSeen,
  type DueCardsSeenRecord,
  lowerDueCardsSeen,
  offersDueCards,
  readDueCardsSeen,
  writeDueCardsSeen,
} from "./dueCardsSeen";

interface Opening {
  /**
   * Fixed at opening, so counting and the day of the mark agree even if midnight passes meanwhile.
   */
  at: number;
  /** Decided once, at the first moment at which it can be. */
  isOffered: boolean | null;
  wasShown: boolean;
  counted: { from: readonly unknown[]; due: number } | null;
}

/** Tells of the due cards once a day, and again only when they have become more. A closed chat counts nothing. */
export function createDueCardsOffer(cards: ReadonlySignal<Cards>, now = Date.now) {
  const due = createSignal(0);
  let opening: Opening | null = null;
  let isAllowed = false;
  /** Undefined until it is read. */
  let seen: DueCardsSeenRecord | null | undefined;

  void readDueCardsSeen().then((stored) => {
    seen = stored;
    follow();
  });

  function remember(record: DueCardsSeenRecord | null): void {
    if (!record) return;
    // Set before the write ends, so that a reopening in this session already compares with the new
    // mark.
    seen = record;
    void writeDueCardsSeen(record);
  }

  function count(open: Opening): number {
    const { planDecks: decks, cards: all, schedules } = cards.get();
    const from = [decks, all, schedules];
    // Compares the store's three parts by identity, so changes elsewhere in the store do not cause
    // a recount.
    if (!open.counted?.from.every((part, place) => part === from[place])) {
      open.counted = { from, due: actualDueReviewIds({ decks, cards: all, schedules }, open.at).length };
    }
    return open.counted.due;
  }

  function follow(): void {
    if (!opening || !isAllowed || seen === undefined || !areCardsUsable(cards.get())) return due.set(0);
    if (opening.isOffered === null) {
      // Stays true after the mark is written; otherwise showing the offer would at once hide it.
      opening.isOffered = offersDueCards(count(opening), seen, opening.at);
      if (!opening.isOffered) remember(lowerDueCardsSeen(count(opening), seen, opening.at));
    }
    due.set(opening.isOffered ? count(opening) : 0);
  }

  return {
    due: due as ReadonlySignal<number>,

    /** Until the returned function is called. */
    open(): () => void {
      opening = { at: now(), isOffered: null, wasShown: false, counted: null };
      const unsubscribe = cards.subscribe(follow);
      if (cards.get().settings.tabEnabled) void cards.get().load();
      follow();
      return () => {
        unsubscribe();
        // Must be cleared before the last call, which then sets the signal to 0.
        opening = null;
        follow();
      };
    },

    allow(allowed: boolean): void {
      isAllowed = allowed;
      follow();
    },

    markShown(): void {
      if (!opening || opening.wasShown || due.get() === 0) return;
      opening.wasShown = true;
      remember(dueCardsSeen(due.get(), opening.at));
    },
  };
}
