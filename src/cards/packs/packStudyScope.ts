import { cardsInDeck } from "@/cards/content/cardCollection";
import { cardChapterId } from "@/cards/content/chapters";
import type { Card, CardSchedule, Deck } from "@/cards/content/types";
import { isFresh } from "@/cards/scheduling/planCards";
import { LOOSE_CHAPTER, type StudyPreferences } from "@/cards/scheduling/studyState";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { isCardAvailable } from "./packSync";

/** What of a pack deck's chosen chapters is on the device, and how much of that is learned. */
export interface PackStudyScope {
  /** "download" while part of the pack has not arrived. */
  kind: "download" | null;
  missingChapters: number;
  availableCount: number;
  learnedCount: number;
  firstPassComplete: boolean;
}

/** Null for a deck that is no pack's. A given chapter stands in the place of the chosen ones. */
export function packStudyScope(
  deck: Deck,
  cards: readonly Card[],
  schedules: ReadonlyMap<string, CardSchedule>,
  preferences: Pick<StudyPreferences, "chapters">,
  chapterId?: string | null,
): PackStudyScope | null {
  if (!deck.pack) return null;
  const chosen = chapterId ? [chapterId] : preferences.chapters;
  const chapters = deck.pack.chapters.filter(({ id }) => !chosen || chosen.includes(id));
  const missingChapters = deck.pack.complete ? 0 : chapters.length;
  const available = cardsInDeck(cards, deck.id).filter(
    (card) =>
      isCardAvailable(card) && (!chosen || chosen.includes(cardChapterId(card, deck) ?? LOOSE_CHAPTER)),
  );
  const learnedCount = available.filter((card) => !isFresh(schedules.get(card.id))).length;
  return {
    kind: missingChapters > 0 ? "download" : null,
    missingChapters,
    availableCount: available.length,
    learnedCount,
    firstPassComplete: available.length > 0 && learnedCount === available.length,
  };
}

export function packStudyNote(scope: PackStudyScope | null, syncing = false): string {
  return scope?.kind && !syncing ? cardsStrings.study.downloadScope : "";
}

export function packStudyActionLabel(_scope: PackStudyScope | null, syncing = false): string {
  return syncing ? cardsStrings.study.syncing : cardsStrings.study.retryDownload;
}
