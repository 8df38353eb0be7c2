/*
 * Turns a deck into a JSON text for someone else and reads such a text back into plain card
 * contents. The text holds no ids: createDeckShare writes a card's chapter as its index in the
 * chapter list, and parseDeckShare accepts that index only within the list it read. Reading goes
 * from the outside in, first size, format and version, then the lists, then the single cards. A
 * bad envelope refuses the whole text, while a bad card is only left out and counted in `skipped`.
 */
import { cardsInDeck } from "@/cards/content/cardCollection";
import { CARD_LIMITS, type CardContent, cleanText, normalizeCardContent } from "@/cards/content/cardContent";
import { deckChapters, rawChapterId } from "@/cards/content/chapters";
import { isValidDeckTitle } from "@/cards/content/titles";
import type { Card, Deck } from "@/cards/content/types";
import { asArray, asFields, asInteger, asString, parseJson } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";

export const DECK_SHARE_FORMAT = "ostrel-cards";
export const DECK_SHARE_VERSION = 1;
export const DECK_SHARE_EXTENSION = ".qelcards";
export const DECK_SHARE_MAX_BYTES = 8_388_608;

const MAX_FILE_NAME = 60;

interface SharedCard extends CardContent {
  /** A place in the list of chapters. */
  chapter: number | null;
}

type DeckShareReading =
  | { status: "ok"; deck: { title: string; chapters: string[]; cards: SharedCard[] }; skipped: number }
  | { status: "error"; code: "too-large" | "invalid-file" | "newer-version" | "empty" };

/** Only the texts travel: no pictures, no progress, no dates. */
export function createDeckShare(deck: Deck, cards: readonly Card[]): string {
  const chapters = deckChapters(deck);
  // A card whose chapter id is not in this map gets undefined, and JSON.stringify then leaves its
  // `chapter` key out.
  const places = new Map<string | null, number>(chapters.map(({ id }, place) => [id, place]));
  return JSON.stringify({
    format: DECK_SHARE_FORMAT,
    version: DECK_SHARE_VERSION,
    title: deck.title,
    ...(chapters.length > 0 && { chapters: chapters.map((chapter) => chapter.title) }),
    cards: cardsInDeck(cards, deck.id).map((card) => ({
      kind: card.kind,
      front: card.front,
      back: card.back,
      hint: card.hint,
      chapter: places.get(rawChapterId(card)),
    })),
  });
}

export function parseDeckShare(text: string): DeckShareReading {
  // Counts UTF-16 units, not bytes. UTF-8 never takes fewer bytes than that, so a text within the
  // byte limit passes here too.
  if (text.length > DECK_SHARE_MAX_BYTES) return { status: "error", code: "too-large" };
  const fields = asFields(parseJson(text));
  if (fields?.format !== DECK_SHARE_FORMAT) return { status: "error", code: "invalid-file" };
  // Asked before the shape is checked, because a later format may be shaped differently: version 2
  // gives "newer-version", while 0 or "1" gives "invalid-file" below.
  if (typeof fields.version === "number" && fields.version > DECK_SHARE_VERSION) {
    return { status: "error", code: "newer-version" };
  }
  const entries = asArray(fields.cards);
  if (fields.version !== DECK_SHARE_VERSION || typeof fields.title !== "string" || !entries) {
    return { status: "error", code: "invalid-file" };
  }
  if (entries.length > CARD_LIMITS.cardsPerDeck) return { status: "error", code: "too-large" };

  const chapters = parseChapters(fields.chapters);
  const cards = entries.flatMap((entry) => parseCard(entry, chapters.length) ?? []);
  if (cards.length === 0) return { status: "error", code: "empty" };
  const title = cleanText(fields.title.split("\n", 1)[0]!, CARD_LIMITS.title);
  return { status: "ok", deck: { title, chapters, cards }, skipped: entries.length - cards.length };
}

/** All or none: cards name their chapter by its place. */
function parseChapters(value: unknown): string[] {
  const given = asArray(value) ?? [];
  // Dropping one bad title out of three would shift the places behind it and put cards into the
  // wrong chapter. So one bad title empties the list, and the cards arrive without chapters.
  if (given.length > CARD_LIMITS.chaptersPerDeck) return [];
  const titles = given.filter((title) => typeof title === "string").filter(isValidDeckTitle);
  return titles.length === given.length ? titles.map((title) => cleanText(title, CARD_LIMITS.title)) : [];
}

function parseCard(value: unknown, chapters: number): SharedCard | null {
  const { kind, front, back, hint, chapter } = asFields(value) ?? {};
  if (typeof front !== "string" || typeof back !== "string") return null;
  const content = normalizeCardContent({ kind, front, back, hint: asString(hint) ?? "" });
  return content && { ...content, chapter: asInteger(chapter, 0, chapters - 1) };
}

export function deckShareFileName(title: string): string {
  // oxlint-disable-next-line no-control-regex -- they are what no file name may hold
  const name = title.replace(/[\\/:*?"<>|\u0000-\u001F\s]+/g, " ").trim();
  // The cut comes before the extension, which therefore survives a long title. "Bio: cells/tissue"
  // becomes "Bio cells tissue.qelcards", and a title with nothing usable becomes "cards.qelcards".
  return (cutText(name, MAX_FILE_NAME) || "cards") + DECK_SHARE_EXTENSION;
}
