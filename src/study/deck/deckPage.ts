/*
 * Resolves a deck and an optional chapter id to the data of one page, and works out the figures
 * that the page shows. deckPage picks the cards and groups them by chapter; deckFigures takes its
 * result together with the whole card store and a moment in time. The dialogs that such a page can
 * open are described here as one union, told apart by kind.
 */
import { cardsInDeck } from "@/cards/content/cardCollection";
import { cardChapterId, deckChapters } from "@/cards/content/chapters";
import type { Card, Deck, DeckChapter } from "@/cards/content/types";
import { packStudyScope } from "@/cards/packs/packStudyScope";
import { masteryCounts } from "@/cards/progress/mastery";
import { reviewOptions } from "@/cards/progress/reviewScope";
import { cardsStatusLine } from "@/cards/progress/statusLines";
import { deckSnapshot } from "@/cards/progress/studySnapshot";
import { preferencesFor } from "@/cards/scheduling/planCards";
import { studySummary } from "@/cards/scheduling/studySummary";
import type { Cards } from "@/cards/store/cards";
import { groupBy } from "@/core/groupBy";
import { joinCardLine } from "@/core/texts/joining";

/** A deck, or one of its chapters, as its page shows it. */
export interface DeckPage {
  deck: Deck;
  chapter: DeckChapter | null;
  /**
   * All chapters of the deck, also when the page shows just one of them.
   */
  chapters: readonly DeckChapter[];
  /** The chapter's, or all of the deck's. */
  cards: readonly Card[];
  /** By chapter; those without one under null. */
  byChapter: ReadonlyMap<string | null, readonly Card[]>;
}

/** Null when the deck has no such chapter. */
export function deckPage(
  deck: Deck,
  allCards: readonly Card[],
  chapterId: string | undefined,
): DeckPage | null {
  const chapters = deckChapters(deck);
  // Without an id nothing matches, and null then stands for the whole deck.
  const chapter = chapters.find(({ id }) => id === chapterId) ?? null;
  // An id that matches no chapter must not fall through, or the page would show the whole deck in
  // its place.
  if (chapterId && !chapter) return null;
  const cards = cardsInDeck(allCards, deck.id);
  const byChapter = groupBy(cards, (card) => cardChapterId(card, deck));
  // The grouping has no key for a chapter without cards, hence the empty list.
  return { deck, chapter, chapters, byChapter, cards: chapter ? (byChapter.get(chapter.id) ?? []) : cards };
}

/**
 * The first group needs nothing but its kind; the other members carry the data that their dialog
 * works on.
 */
export type DeckDialog =
  | {
      kind:
        | "menu"
        | "rename"
        | "newChapter"
        | "renameChapter"
        | "options"
        | "merge"
        | "move"
        | "wyla"
        | "delete";
    }
  | { kind: "exam"; forPlan: boolean }

  /** A new card when there is none. */
  | { kind: "editor"; card: Card | null; chapterId: string | null }
  | { kind: "deleteCard"; card: Card; chapterId: string | null };

/**
 * The summary, the options and the chapter lines share one snapshot and one now, so they describe
 * the same moment. Pass the same cards that the page was built from. The chapter lines stay empty
 * on a chapter's own page.
 */
export function deckFigures(page: DeckPage, cards: Cards, now: number) {
  const { deck, chapter } = page;
  const snapshot = deckSnapshot(cards, deck.id);
  const preferences = preferencesFor(snapshot, deck.id);
  // Reads the page's grouping; a chapter without cards gets the line for an empty list.
  const lineOf = (id: string) => joinCardLine(cardsStatusLine(snapshot, page.byChapter.get(id) ?? [], now));
  return {
    snapshot,
    preferences,
    summary: studySummary(snapshot, deck.id, now, chapter?.id)!,
    options: reviewOptions(snapshot, now, cards.introducedToday, deck.id, chapter?.id ?? null),
    counts: masteryCounts(page.cards, cards.schedules),
    packScope: packStudyScope(deck, cards.cards, cards.schedules, preferences, chapter?.id),
    chapterLines: new Map(chapter ? [] : page.chapters.map(({ id }) => [id, lineOf(id)])),
  };
}
