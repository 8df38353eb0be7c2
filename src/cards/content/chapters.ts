/*
 * Answers which chapters a deck has and which of them a card belongs to, and makes ids and titles
 * for new ones. Every lookup goes through deckChapters, so pack decks and the user's own are
 * treated alike. A stored chapter id is only a claim: it counts once validChapterId has found it
 * in the deck.
 */
import { cardsInDeck } from "./cardCollection";
import { CARD_LIMITS, cleanText } from "./cardContent";
import type { Card, Deck, DeckChapter } from "./types";

const CHAPTER_ID = /^ch-[0-9a-f]{8}$/;

type ChapterOwner = Pick<Deck, "pack" | "chapters">;

export function isValidChapterId(value: unknown): value is string {
  return typeof value === "string" && CHAPTER_ID.test(value);
}

/** A pack deck shows the chapters of its pack. */
export function deckChapters(deck: ChapterOwner): readonly DeckChapter[] {
  // The deck's own list is used only when there is no pack or the pack names no chapters.
  return deck.pack?.chapters ?? deck.chapters ?? [];
}

export function ownsChapters(deck: ChapterOwner): boolean {
  return !deck.pack;
}

/** As stored: the deck may no longer have this chapter. */
export function rawChapterId(card: Pick<Card, "pack" | "chapterId">): string | null {
  // The pack's chapter goes before the one stored on the card itself.
  return card.pack?.chapterId ?? card.chapterId ?? null;
}

export function cardChapterId(
  card: Pick<Card, "pack" | "chapterId">,
  deck: ChapterOwner | null | undefined,
): string | null {
  return deck ? validChapterId(deck, rawChapterId(card)) : null;
}

export function validChapterId(deck: ChapterOwner, id: string | null): string | null {
  return id && deckChapters(deck).some((chapter) => chapter.id === id) ? id : null;
}

/** The first chapter of that title; letter case and the width of blanks don't count. */
export function matchingChapterId(deck: ChapterOwner, text: string): string | null {
  const wanted = comparable(text);
  // Without this, blank text would match a chapter whose title is blank.
  if (!wanted) return null;
  return deckChapters(deck).find((chapter) => comparable(chapter.title) === wanted)?.id ?? null;
}

function comparable(title: string): string {
  return title.trim().replace(/\s+/g, " ").toLocaleLowerCase();
}

/** New cards go where the user's last one went. */
export function defaultChapterId(deck: Deck, cards: readonly Card[]): string | null {
  if (deckChapters(deck).length === 0) return null;
  let last: Card | null = null;
  for (const card of cardsInDeck(cards, deck.id)) {
    // With equal times the card later in the list wins. Pack cards are passed over, since they
    // don't show where the user is working.
    if (!card.pack && (!last || card.createdAt >= last.createdAt)) last = card;
  }
  // Null also when that card's chapter is no longer in the deck; older cards are not tried.
  return last && cardChapterId(last, deck);
}

export function newChapterId(deck: ChapterOwner, uuid: () => string): string {
  // The loop ends only with an id that isn't taken, so uuid has to give new values on each call.
  const taken = new Set(deckChapters(deck).map((chapter) => chapter.id));
  let id: string;
  do {
    const digits = uuid()
      .replace(/[^0-9a-f]/gi, "")
      .toLowerCase();
    id = `ch-${digits.slice(0, 8).padEnd(8, "0")}`;
  } while (taken.has(id));
  return id;
}

export function chapterTitle(text: string): string {
  return cleanText(text, CARD_LIMITS.title);
}
