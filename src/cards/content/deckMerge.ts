import { cardsInDeck } from "./cardCollection";
import { CARD_LIMITS } from "./cardContent";
import { cardChapterId, chapterTitle, ownsChapters } from "./chapters";
import { uniqueDeckTitle } from "./titles";
import type { Card, CardDraft, Deck, DeckChapter } from "./types";

export interface DeckMergePlan {
  /** The target as it is after the merge. */
  deck: Deck;
  /** Every card and draft of the merged deck with its chapter in the target. */
  cards: ChapterMove[];
  drafts: ChapterMove[];
}

export interface ChapterMove {
  id: string;
  chapterId: string | null;
}

/** Fails with "invalid_merge", "deck_full" or "too_many_chapters". */
export function planDeckMerge(merge: {
  source: Deck;
  target: Deck;
  cards: readonly Card[];
  drafts: readonly CardDraft[];
  now: number;
  /** A chapter id that the deck, as built so far, does not use. */
  newId: (deck: Deck) => string;
}): DeckMergePlan {
  const { source, target, now, newId } = merge;
  if (!ownsChapters(source) || !ownsChapters(target) || source.id === target.id) {
    throw new Error("invalid_merge");
  }
  const sourceCards = cardsInDeck(merge.cards, source.id);
  if (cardsInDeck(merge.cards, target.id).length + sourceCards.length > CARD_LIMITS.cardsPerDeck) {
    throw new Error("deck_full");
  }

  const chapters: DeckChapter[] = [...(target.chapters ?? [])];
  const deck: Deck = {
    ...target,
    chapters,
    examDate: target.examDate ?? source.examDate,
    updatedAt: now,
  };
  function append(title: string): string {
    const taken = chapters.map((chapter) => chapter.title);
    const chapter = { id: newId(deck), title: uniqueDeckTitle(chapterTitle(title), taken) };
    chapters.push(chapter);
    return chapter.id;
  }

  const sourceChapters = source.chapters ?? [];
  const successors = new Map(sourceChapters.map((chapter) => [chapter.id, append(chapter.title)]));
  // What had no chapter stays together in one that is named after the merged deck.
  let rest: string | null = null;
  const cards = sourceCards.map((card) => {
    const successor = successors.get(cardChapterId(card, source) ?? "");
    return { id: card.id, chapterId: successor ?? (rest ??= append(source.title)) };
  });
  if (sourceChapters.length === 0) rest ??= append(source.title);
  if (chapters.length > CARD_LIMITS.chaptersPerDeck) throw new Error("too_many_chapters");

  const drafts = merge.drafts
    .filter((draft) => draft.deckId === source.id)
    .map((draft) => ({ id: draft.id, chapterId: successors.get(draft.chapterId ?? "") ?? rest }));
  return { deck, cards, drafts };
}
