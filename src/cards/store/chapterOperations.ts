/*
 * Adds, renames and removes the chapters of a deck and moves cards between them. Each operation
 * works out a complete ChapterChange from the held state and gives it to `apply`, which stores it
 * and then shows the same change in memory. Decks that don't own their chapters are refused with
 * "pack_deck", except in setCardsChapter, which passes over their cards. Removing a chapter also
 * adjusts the study plan, as the plan may name it.
 */
import { CARD_LIMITS } from "@/cards/content/cardContent";
import { chapterTitle, ownsChapters, rawChapterId, validChapterId } from "@/cards/content/chapters";
import type { ChapterMove } from "@/cards/content/deckMerge";
import { ownEntry } from "@/cards/content/ownEntry";
import { uniqueDeckTitle } from "@/cards/content/titles";
import type { Card, CardDraft, Deck, DeckChapter } from "@/cards/content/types";
import { applyChapterChange, type ChapterChange } from "@/cards/database/deckWrites";
import { LOOSE_CHAPTER, type StudyState } from "@/cards/scheduling/studyState";
import { chapterIdFor } from "./newRecords";
import type { StoreParts } from "./storeParts";

export type ChapterOperations = ReturnType<typeof createChapterOperations>;

export function createChapterOperations({ core, loading, plan }: StoreParts) {
  /** A pack decides on its own chapters. */
  function requireOwnDeck(deckId: string): Deck {
    const deck = core.requireDeck(deckId);
    if (!ownsChapters(deck)) throw new Error("pack_deck");
    return deck;
  }

  // Throws for a title that has nothing left after cleaning; one that is already taken is made
  // unique instead of refused.
  function titleAmong(title: string, others: readonly DeckChapter[]): string {
    const clean = chapterTitle(title);
    if (!clean) throw new Error("invalid_title");
    return uniqueDeckTitle(
      clean,
      others.map((chapter) => chapter.title),
    );
  }

  async function apply(change: ChapterChange): Promise<void> {
    // Stored before anything is shown: if this throws, deck, drafts and cards in memory stay as
    // they were.
    await applyChapterChange(change);
    if (change.deck) core.showDeck(change.deck);
    core.patch({ drafts: withChapters(core.state.get().drafts, change.drafts ?? []) });
    core.showCards(withChapters(core.allCards(), change.cards));
  }

  return {
    /** `adoptLoose` also moves the deck's cards without a chapter into the new one. */
    addChapter: (
      deckId: string,
      title: string,
      { adoptLoose = false }: { adoptLoose?: boolean } = {},
    ): Promise<DeckChapter> =>
      loading.change(async () => {
        const deck = requireOwnDeck(deckId);
        const { chapters = [] } = deck;
        if (chapters.length >= CARD_LIMITS.chaptersPerDeck) throw new Error("too_many_chapters");
        const chapter = { id: chapterIdFor(deck), title: titleAmong(title, chapters) };
        // Tested against the deck as it was before the new chapter. A card that names a chapter
        // the deck doesn't have counts as loose too, not just one with none.
        const isLoose = (card: Card) => card.deckId === deckId && !validChapterId(deck, rawChapterId(card));
        const loose = adoptLoose ? core.allCards().filter(isLoose) : [];
        await apply({
          deck: { ...deck, chapters: [...chapters, chapter], updatedAt: core.now() },
          cards: loose.map(({ id }) => ({ id, chapterId: chapter.id })),
        });
        return chapter;
      }),

    renameChapter: (deckId: string, chapterId: string, title: string): Promise<void> =>
      loading.change(async () => {
        const deck = requireOwnDeck(deckId);
        const { chapters = [] } = deck;
        // Without the chapter itself, or keeping its title would look like a clash with its own
        // old one.
        const others = chapters.filter((chapter) => chapter.id !== chapterId);
        const renamed = { id: chapterId, title: titleAmong(title, others) };
        const next = chapters.map((chapter) => (chapter.id === chapterId ? renamed : chapter));
        await apply({ deck: { ...deck, chapters: next, updatedAt: core.now() }, cards: [] });
      }),

    /** Its cards and drafts stay in the deck, without a chapter. */
    removeChapter: (deckId: string, chapterId: string): Promise<void> =>
      loading.change(async () => {
        const deck = requireOwnDeck(deckId);
        // Serves cards and drafts alike. The null has to be written out, as withChapters changes
        // only the records that have a move.
        const loosen = (records: readonly (Card | CardDraft)[]) =>
          records
            .filter((record) => record.deckId === deckId && record.chapterId === chapterId)
            .map(({ id }) => ({ id, chapterId: null }));
        const chapters = deck.chapters?.filter((chapter) => chapter.id !== chapterId);
        await apply({
          deck: { ...deck, chapters, updatedAt: core.now() },
          cards: loosen(core.allCards()),
          drafts: loosen(core.state.get().drafts),
        });
        // Not awaited, and a failure is swallowed: the chapter is already gone, so the removal
        // must not be reported as failed. updateStudy changes the held plan before it writes, and
        // after a failed write it stores the plan again at its next call.
        plan.updateStudy((study) => planLoose(study, deckId, chapterId)).catch(() => undefined);
      }),

    /** A card whose deck has no such chapter stays where it is. */
    setCardsChapter: (cardIds: readonly string[], chapterId: string | null): Promise<void> =>
      loading.change(async () => {
        // An unknown card leads to the id "", which finds no deck. The comparison with the asked
        // chapter keeps a card from losing its chapter because its deck lacks the new one.
        const movable = cardIds.filter((id) => {
          const deck = core.findDeck(core.findCard(id)?.deckId ?? "");
          return deck && ownsChapters(deck) && validChapterId(deck, chapterId) === chapterId;
        });
        // With no deck in the change, its `updatedAt` stays as it is.
        await apply({ deck: null, cards: movable.map((id) => ({ id, chapterId })) });
      }),
  };
}

/** Who had chosen the removed chapter goes on studying its cards, which are in none now. */
function planLoose(study: StudyState, deckId: string, chapterId: string): StudyState {
  const preferences = ownEntry(study.preferences, deckId);
  // Returning the same object tells updateStudy that nothing changed. That also covers a deck with
  // no chosen chapters.
  if (!preferences?.chapters?.includes(chapterId)) return study;
  // LOOSE_CHAPTER is taken out before it is added, so it can't stand there twice: "c1", "c2" and
  // LOOSE_CHAPTER without "c1" give "c2" and LOOSE_CHAPTER.
  const others = preferences.chapters.filter((id) => id !== chapterId && id !== LOOSE_CHAPTER);
  const next = { ...preferences, chapters: [...others, LOOSE_CHAPTER] };
  return { ...study, preferences: { ...study.preferences, [deckId]: next } };
}

/**
 * Returns the same list when nothing moves, and keeps each record without a move as the same
 * object, so comparisons by identity see only real changes. Membership is asked with `has` because
 * null is a valid target, meaning no chapter, and must not be taken for a missing move.
 */
function withChapters<T extends { id: string; chapterId?: string | null }>(
  records: readonly T[],
  moves: readonly ChapterMove[],
): readonly T[] {
  if (moves.length === 0) return records;
  const chapters = new Map(moves.map((move) => [move.id, move.chapterId]));
  return records.map((record) =>
    chapters.has(record.id) ? { ...record, chapterId: chapters.get(record.id) ?? null } : record,
  );
}
