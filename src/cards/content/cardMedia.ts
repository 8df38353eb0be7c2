import { asFields, asInteger, asOneOf, isSha256 } from "@/core/parse";
import type { Card, CardAudio, CardImage } from "./types";

export const MAX_CARD_IMAGE_SIDE = 1600;
const MAX_CAPTION = 200;

/** The SHA-256 of a file, in hex: the only name that a picture or a pronunciation has. */
export const isMediaId = isSha256;

export function parseCardImage(value: unknown): CardImage | null {
  const fields = asFields(value);
  if (!fields || !isMediaId(fields.id)) return null;
  const width = asInteger(fields.width, 1, MAX_CARD_IMAGE_SIDE);
  const height = asInteger(fields.height, 1, MAX_CARD_IMAGE_SIDE);
  if (width === null || height === null) return null;
  const image: CardImage = { id: fields.id, width, height };
  const alt = parseCaption(fields.alt);
  const credit = parseCaption(fields.credit);
  if (alt) image.alt = alt;
  if (credit) image.credit = credit;
  if (fields.pack === true) image.pack = true;
  return image;
}

function parseCaption(value: unknown): string | null {
  return typeof value === "string" && value.length <= MAX_CAPTION ? value.trim() : null;
}

export function parseCardAudio(value: unknown): CardAudio | null {
  const fields = asFields(value);
  const format = asOneOf(fields?.format, ["mp3", "m4a"] as const);
  return fields && format && isMediaId(fields.id) ? { id: fields.id, format } : null;
}

type Reference<T> = T | null | undefined;

export function sameCardImage(a: Reference<CardImage>, b: Reference<CardImage>): boolean {
  return a?.id === b?.id && a?.alt === b?.alt && a?.credit === b?.credit && a?.pack === b?.pack;
}

export function sameCardAudio(a: Reference<CardAudio>, b: Reference<CardAudio>): boolean {
  return a?.id === b?.id && a?.format === b?.format;
}

type WithImages = Pick<Card, "frontImage" | "backImage">;
type WithAudio = Pick<Card, "frontAudio" | "backAudio">;

/** Whose pictures are meant: those that came with packs or the user's own. */
export type ImageFilter = "all" | "pack" | "own";

export function cardImageIds(cards: Iterable<WithImages>, filter: ImageFilter = "all"): string[] {
  const ids = new Set<string>();
  for (const card of cards) {
    for (const image of [card.frontImage, card.backImage]) {
      if (image && (filter === "all" || (filter === "pack") === (image.pack === true))) ids.add(image.id);
    }
  }
  return [...ids];
}

/** The clips that these cards speak with, each once. */
export function cardAudioFiles(cards: Iterable<WithAudio>): CardAudio[] {
  const files = new Map<string, CardAudio>();
  for (const { frontAudio, backAudio } of cards) {
    for (const audio of [frontAudio, backAudio])
      if (audio && !files.has(audio.id)) files.set(audio.id, audio);
  }
  return [...files.values()];
}

/** The sides that have a picture; null when neither has one. */
export function cardPictureSides(card: WithImages): { front?: true; back?: true } | null {
  if (!card.frontImage && !card.backImage) return null;
  return { ...(card.frontImage && { front: true }), ...(card.backImage && { back: true }) };
}

/** The descriptions of a card's pictures; null when neither has one. */
export function cardPictureText(card: WithImages): { front?: string; back?: string } | null {
  const front = card.frontImage?.alt;
  const back = card.backImage?.alt;
  return front || back ? { ...(front && { front }), ...(back && { back }) } : null;
}
