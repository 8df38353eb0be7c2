/*
 * Recognises short basic cards whose two sides run in opposite directions, such as an English word
 * with an Arabic one.
 */
import type { Card } from "@/cards/content/types";
import { cardTextDirection } from "./textDirection";

/** A word and its translation, which fit on one line. */
export function isWordPair({ kind, front, back }: Pick<Card, "kind" | "front" | "back">): boolean {
  return (
    kind === "basic" &&
    isShortLine(front, 32) &&
    isShortLine(back, 48) &&
    cardTextDirection(front) !== cardTextDirection(back)
  );
}

function isShortLine(text: string, most: number): boolean {
  // Vowel signs count towards the length too.
  return text.length > 0 && text.length <= most && !text.includes("\n");
}
