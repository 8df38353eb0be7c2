/*
 * Creates, changes, removes, imports and merges whole decks. Each operation runs inside
 * `loading.change`, so it waits its turn and works on decks that are loaded. The database is
 * written first and the state in `core` is touched only after that, so a failed write rejects and
 * leaves what is shown as it was. New records and cleaned titles come from the helpers in
 * `newRecords`.
 */
import { CARD_LIMITS, cleanText, normalizeCardContent } from "@/cards/content/cardContent";
import type { CardContentInput } from "@/cards/content/cardContent";
import { requireCardDay } from "@/cards/content/cardDays";
import { chapterTitle } from "@/cards/content/chapters";
import { planDeckMerge } from "@/cards/content/deckMerge";
import { uniqueDeckTitle } from "@/cards/content/titles";
import type { Deck, DeckChapter } from "@/cards/content/types";
import { insertDeckWithCards } from "@/cards/database/cardWrites";
import { deleteDeck, mergeDeckInto, saveDeck } from "@/cards/database/deckWrites";
import { shareAgain } from "@/cards/scheduling/studyState";
import { share } from "@/core/texts/cards/share";
import { chapterIdFor, deckTitle, newCard, newDeck } from "./newRecords";
import type { StoreParts } from "./storeParts";

/** A deck as it is read from a file that someone shared. */
interface SharedDeck {
  title: string;
  chapters: readonly string[];
  /** `chapter` is a place in the list of chapters. */
  cards: readonly (CardContentInput & { chapter: number | null })[];
}

export type DeckOperations = ReturnType<typeof createDeckOperations>;

export function createDeckOperations({ core, plan, loading, settings }: StoreParts) {
  return {
    createDeck: (title: string, source: "user" | "wyla" = "user"): Promise<Deck> =>
      loading.change(async () => {
        // A blank title throws "invalid_title" here, before anything is saved or shown.
        const deck = newDeck(deckTitle(title), source, core.nextSortOrder(), core.now());
        await saveDeck(deck);
        core.showDeck(deck);
        return deck;
      }),

    updateDeck: (deckId: string, change: Partial<Pick<Deck, "title" | "examDate">>): Promise<void> =>
      loading.change(async () => {
        const { title, examDate } = change;
        requireCardDay(examDate);
        // `undefined` leaves a field alone, while a null `examDate` is a value and clears the
        // date. That is why the fields are compared with `undefined` and not tested for being
        // truthy.
        const deck: Deck = {
          ...core.requireDeck(deckId),
          ...(title !== undefined && { title: deckTitle(title) }),
          ...(examDate !== undefined && { examDate }),
          updatedAt: core.now(),
        };
        await saveDeck(deck);
        core.showDeck(deck);
      }),

    removeDeck: (deckId: string): Promise<void> =>
      loading.change(async () => {
        // Looked up before the deck is dropped, because its source is still needed at the end.
        const deck = core.findDeck(deckId);
        await deleteDeck(deckId);
        core.dropDeck(deckId);
        // Not awaited, so the removal does not depend on the settings. With "removed" in place of
        // "pending", the next load does not offer the demo again.
        if (deck?.source === "demo") void settings.updateSettings({ demo: "removed" });
      }),

    importDeck: (shared: SharedDeck): Promise<Deck> =>
      loading.change(async () => {
        const time = core.now();
        // A blank title in the file gets the fallback here, since `deckTitle` would refuse it.
        const title = cleanText(shared.title, CARD_LIMITS.title) || share.importedTitle;
        // The deck holds this very array, so a chapter pushed below is already part of the deck
        // when the next id is made from it.
        const chapters: DeckChapter[] = [];
        const deck: Deck = { ...newDeck(deckTitle(title), "import", core.nextSortOrder(), time), chapters };
        // Keeps one entry for each name, null for a nameless one, so that the places the cards
        // refer to still fit. For "A", "", "B" it holds an id, null and an id, and a card with
        // `chapter` 2 lands in "B".
        const chapterIds = shared.chapters.slice(0, CARD_LIMITS.chaptersPerDeck).map((name) => {
          // A chapter needs a name; the cards of one without it are in none.
          if (!chapterTitle(name)) return null;
          const taken = chapters.map((chapter) => chapter.title);
          const chapter = { id: chapterIdFor(deck), title: uniqueDeckTitle(chapterTitle(name), taken) };
          chapters.push(chapter);
          return chapter.id;
        });
        // The limit is applied before unusable cards are left out, so those count towards it too.
        const cards = shared.cards.slice(0, CARD_LIMITS.cardsPerDeck).flatMap((card, index) => {
          const content = normalizeCardContent(card);
          // A place outside the list, such as 5 with two chapters, reads as undefined and leaves
          // the card without a chapter.
          const chapterId = card.chapter === null ? null : (chapterIds[card.chapter] ?? null);
          // A millisecond apart, so that they stay in the order of the file.
          return content ? [newCard(deck.id, content, time + index, { chapterId })] : [];
        });
        await insertDeckWithCards(deck, cards);
        core.showDeck(deck);
        core.showCards([...core.allCards(), ...cards]);
        return deck;
      }),

    /** Fails with "deck_full", "too_many_chapters" or "invalid_merge". */
    moveDeckInto: (sourceId: string, targetId: string): Promise<void> =>
      loading.change(async () => {
        const merge = planDeckMerge({
          source: core.requireDeck(sourceId),
          target: core.requireDeck(targetId),
          cards: core.allCards(),
          drafts: core.state.get().drafts,
          now: core.now(),
          newId: chapterIdFor,
        });
        await mergeDeckInto({ ...merge, sourceId });
        const moves = new Map([...merge.cards, ...merge.drafts].map((move) => [move.id, move.chapterId]));
        // Works for cards and drafts alike. Membership is tested with `has` because a moved record
        // may have null as its chapter, and `get` could not tell that from a record that stays
        // put.
        const move = <T extends { id: string }>(record: T): T =>
          moves.has(record.id)
            ? { ...record, deckId: targetId, chapterId: moves.get(record.id) ?? null }
            : record;
        core.patch({ drafts: core.state.get().drafts.map(move) });
        core.showCards(core.allCards().map(move));
        core.showDeck(merge.deck);
        core.dropDeck(sourceId);
        // Not awaited, and a failure is swallowed: by now the merge is stored and shown, and it
        // stands even if the study plan can't be updated.
        plan.updateStudy((study) => shareAgain(study, [sourceId, targetId])).catch(() => undefined);
      }),
  };
}
