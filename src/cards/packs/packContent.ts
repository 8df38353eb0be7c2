/*
 * Reads the full content of a pack, chapter by chapter and card by card, into the shape that gets
 * saved. One set of card ids travels from `parsePackContent` through every chapter down to
 * `parseCard`, which both checks and fills it; it serves to drop repeated cards and to limit the
 * total. Chapters are held to a stricter rule than cards, since a lost chapter refuses everything.
 */
import { CARD_LIMITS, type CardContent, normalizeCardContent } from "@/cards/content/cardContent";
import { parseCardAudio, parseCardImage } from "@/cards/content/cardMedia";
import { isValidChapterId } from "@/cards/content/chapters";
import type { CardAudio, CardImage } from "@/cards/content/types";
import { asArray, asFields, asOneOf } from "@/core/parse";
import { isPackCardId, isRevision } from "./packIds";
import { PREMIUM_STATES, type PremiumState } from "./premiumState";
import { shortText } from "./shortText";

export interface PackContentCard extends CardContent {
  id: string;
  frontAudio?: CardAudio;
  backAudio?: CardAudio;
}

export interface PackContentChapter {
  id: string;
  title: string;
  free: boolean;
  /** Null when the chapter came without its cards. */
  cards: readonly PackContentCard[] | null;
}

export interface PackContent {
  id: string;
  revision: string;
  premium: PremiumState;
  chapters: readonly PackContentChapter[];
}

/** A card that cannot be read is left out; anything else that is wrong refuses the whole content. */
export function parsePackContent(value: unknown, packId: string): PackContent | null {
  const fields = asFields(value);
  const premium = asOneOf(fields?.premium, PREMIUM_STATES);
  const entries = asArray(fields?.chapters) ?? [];
  // The id must be that of the pack asked for, and an unknown premium state is refused, not
  // replaced by a default.
  if (fields?.schemaVersion !== 1 || fields.id !== packId || !isRevision(fields.revision) || !premium)
    return null;

  // Shared by all chapters, so a card listed in chapters one and two stays only in the first.
  const cardIds = new Set<string>();
  const chapters = entries.map((entry) => parseChapter(entry, cardIds)).filter((chapter) => chapter !== null);
  const chapterIds = new Set(chapters.map((chapter) => chapter.id));
  // A repeated chapter id makes the set smaller than the list, just as an unreadable chapter does;
  // two entries with one id give 1 against 2.
  const isWhole = entries.length > 0 && chapterIds.size === entries.length;
  if (!isWhole || cardIds.size > CARD_LIMITS.cardsPerDeck) return null;
  return { id: packId, revision: fields.revision, premium, chapters };
}

function parseChapter(value: unknown, cardIds: Set<string>): PackContentChapter | null {
  const fields = asFields(value);
  const title = shortText(fields?.title, CARD_LIMITS.title);
  if (!fields || !isValidChapterId(fields.id) || !title || typeof fields.free !== "boolean") return null;
  const entries = asArray(fields.cards);
  // An explicit null means the cards were held back, and is accepted. A missing field or any other
  // non-list refuses the chapter, and with it the content.
  if (!entries && fields.cards !== null) return null;
  const cards = entries?.map((entry) => parseCard(entry, cardIds)).filter((card) => card !== null) ?? null;
  return { id: fields.id, title, free: fields.free, cards };
}

function parseCard(value: unknown, cardIds: Set<string>): PackContentCard | null {
  const fields = asFields(value);
  const { id, front, back } = fields ?? {};
  if (!fields || !isPackCardId(id) || cardIds.has(id)) return null;
  if (typeof front !== "string" || typeof back !== "string") return null;
  const images = { frontImage: packImage(fields.frontImage), backImage: packImage(fields.backImage) };
  // Only null is a failure; undefined just means that the side has no picture. A card with a
  // broken picture is left out altogether.
  if (images.frontImage === null || images.backImage === null) return null;
  const content = normalizeCardContent({
    kind: fields.kind === "cloze" ? "cloze" : "basic",
    front,
    back,
    hint: typeof fields.hint === "string" ? fields.hint : "",
    ...(images.frontImage && { frontImage: images.frontImage }),
    ...(images.backImage && { backImage: images.backImage }),
  });
  if (!content) return null;
  // Recorded only after every check that can drop the card, so an unreadable entry does not block
  // a later good one with the same id.
  cardIds.add(id);
  const frontAudio = parseCardAudio(fields.frontAudio);
  // Audio that cannot be read is left off and the card stays. A cloze card keeps no back audio.
  const backAudio = content.kind === "basic" ? parseCardAudio(fields.backAudio) : null;
  return { id, ...content, ...(frontAudio && { frontAudio }), ...(backAudio && { backAudio }) };
}

/** Undefined without a picture, null for one that cannot be read. */
function packImage(value: unknown): CardImage | null | undefined {
  if (value === undefined || value === null) return undefined;
  // `pack` comes last so that it overrides whatever the answer holds under that name.
  return parseCardImage({ ...asFields(value), pack: true });
}
