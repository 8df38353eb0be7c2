/*
 * Resolves the ids in card commands against the cards store and derives what the handlers need
 * from the result: titles, filled chapters, study preferences and the view of the subjects.
 * Lookups by chapter and by stored chapter id are remembered for the array they came from, and the
 * subjects view is kept in one module-level slot.
 */
import { cardCollection, cardsInDeck } from "@/cards/content/cardCollection";
import { deckChapters, rawChapterId, validChapterId } from "@/cards/content/chapters";
import { ownEntry } from "@/cards/content/ownEntry";
import type { Card, Deck } from "@/cards/content/types";
import { DEFAULT_STUDY_PREFERENCES, LOOSE_CHAPTER } from "@/cards/scheduling/studyState";
import type { Cards } from "@/cards/store/cards";
import type { SubjectDecks } from "@/cards/store/subjectChanges";
import type { SubjectsView } from "@/cards/subjects/subjects";
import { currentSubjectsRecord } from "@/cards/subjects/subjectsRecord";
import { currentSubjectsView, currentTabState } from "@/cards/subjects/tabState";
import { rememberedFor } from "@/core/state/rememberedFor";
import { cutText } from "@/core/texts/cutText";
import { check } from "./handlerRules";

// How the ids in a command find their cards, decks, chapters and subjects.

type Id = string | null | undefined;

export const findCard = ({ cards }: Cards, id: Id) => (id ? cardCollection(cards).byId.get(id) : undefined);
export const findDeck = ({ decks }: Cards, id: Id) => decks.find((deck) => deck.id === id);

/**
 * Reversed because a later entry overwrites an earlier one in the Map: if two decks share a
 * chapter id, the first deck wins, just as find would choose it.
 */
const decksByChapter = rememberedFor(
  (decks: Cards["decks"]) =>
    new Map<Id, Deck>(
      decks.toReversed().flatMap((deck) => deckChapters(deck).map(({ id }) => [id, deck] as const)),
    ),
);

export const findDeckOfChapter = ({ decks }: Cards, id: Id) => decksByChapter(decks).get(id);

export function isKnownId(cards: Cards, id: Id): boolean {
  return (findDeck(cards, id) ?? findDeckOfChapter(cards, id) ?? findCard(cards, id)) !== undefined;
}

/**
 * A deck's title goes before a chapter's, and that before a card's front. An unknown id gives
 * undefined.
 */
export function titleOfId(cards: Cards, id: string): string | undefined {
  const owner = findDeckOfChapter(cards, id);
  const chapter = owner && deckChapters(owner).find((one) => one.id === id);
  const front = findCard(cards, id)?.front;
  return findDeck(cards, id)?.title ?? chapter?.title ?? (front && shortened(front));
}

/**
 * A text of 160 characters stays whole; one of 161 is cut to 157 and gets the ellipsis.
 */
export const shortened = (text: string) => (text.length > 160 ? `${cutText(text, 157)}…` : text);

export const isOwnDeck = (deck: Deck | undefined) =>
  deck !== undefined && !deck.pack && deck.source !== "demo";

/**
 * Keeps the first place of a repeated id: "a, b,,a" gives ["a", "b"], and null gives an empty
 * list.
 */
export function idList(text: Id): string[] {
  const ids = (text ?? "").split(",").map((id) => id.trim());
  return [...new Set(ids.filter(Boolean))];
}

export function studyPreferencesOf({ study }: Cards, deckId: string) {
  return ownEntry(study.preferences, deckId) ?? DEFAULT_STUDY_PREFERENCES;
}

const storedChapterIds = rememberedFor((cards: readonly Card[]) => [...new Set(cards.map(rawChapterId))]);

/** The chapters that hold cards; those without one count as a chapter of their own. */
export function filledChapters({ cards }: Cards, deck: Deck): Set<string> {
  const stored = storedChapterIds(cardsInDeck(cards, deck.id));
  // A stored chapter id that the deck does not recognise also falls under the loose chapter.
  return new Set(stored.map((id) => validChapterId(deck, id) ?? LOOSE_CHAPTER));
}

let derived: { sources: unknown[]; view: SubjectsView | null } | undefined;

/** Null until cards and subjects are read. A request's guards ask for it once for every id. */
export function subjectsViewOf({ status, decks }: Cards): SubjectsView | null {
  if (status !== "ready") return null;
  // The day is among the sources so that the view is built anew once midnight has passed.
  const sources = [decks, currentSubjectsRecord(), currentTabState(), new Date().getDate()];
  // Sources are compared by identity and position, so a deck list changed in place would go
  // unnoticed.
  if (!derived?.sources.every((source, index) => source === sources[index])) {
    derived = { sources, view: currentSubjectsView(decks) };
  }
  return derived.view;
}

export function subjectDecksOf(cards: Cards): SubjectDecks {
  const view = subjectsViewOf(cards);
  check(view, "not_ready");
  return { view, decks: cards.decks, updateDeck: cards.updateDeck, catalog: null };
}
