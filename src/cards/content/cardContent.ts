import { cutText } from "@/core/texts/cutText";
import { parseCardImage } from "./cardMedia";
import { clozeParts } from "./cloze";
import type { Card, CardImage, CardKind } from "./types";

/** Lengths are counted in UTF-16 code units. */
export const CARD_LIMITS = {
  title: 80,
  front: 500,
  back: 1000,
  hint: 300,
  wylaNote: 1000,
  cardsPerDeck: 10_000,
  chaptersPerDeck: 100,
} as const;

export interface CardContent {
  kind: CardKind;
  front: string;
  back: string;
  hint: string;
  frontImage?: CardImage | null;
  backImage?: CardImage | null;
}

/** Content from outside, pictures still unchecked. */
export interface CardContentInput {
  kind?: unknown;
  front: string;
  back: string;
  hint: string;
  frontImage?: unknown;
  backImage?: unknown;
}

export function cleanText(text: string, max: number): string {
  const lines = text
    .replace(/\r\n?/g, "\n")
    // Takes every run of blanks once; looking for a line end behind each blank can take minutes.
    .replace(/[ \t]+(\n?)/g, (run, lineEnd: string) => lineEnd || run);
  return cutText(lines.trim(), max);
}

/** The content as it may be stored; null when there is nothing to ask or to answer. */
export function normalizeCardContent(input: CardContentInput): CardContent | null {
  const kind = input.kind === "cloze" ? "cloze" : "basic";
  const front = cleanText(input.front, CARD_LIMITS.front);
  const back = cleanText(input.back, CARD_LIMITS.back);
  const hint = cleanText(input.hint, CARD_LIMITS.hint);
  const frontImage = parseCardImage(input.frontImage);
  const backImage = parseCardImage(input.backImage);
  if ((isGiven(input.frontImage) && !frontImage) || (isGiven(input.backImage) && !backImage)) return null;
  if (!front && !frontImage) return null;
  if (kind === "basic" && !back && !backImage) return null;
  if (kind === "cloze" && !clozeParts(front).some((part) => part.hidden)) return null;
  return {
    kind,
    front,
    back,
    hint,
    ...(input.frontImage !== undefined && { frontImage }),
    ...(input.backImage !== undefined && { backImage }),
  };
}

function isGiven(value: unknown): boolean {
  return value !== null && value !== undefined;
}

export function editCardContent(
  card: Card,
  content: CardContent,
  wylaNote = card.wylaNote,
  time = Date.now(),
): Card {
  return { ...card, ...content, wylaNote, version: card.version + 1, updatedAt: time };
}
