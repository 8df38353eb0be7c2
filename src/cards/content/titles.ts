import { cutText } from "@/core/texts/cutText";
import { CARD_LIMITS, cleanText } from "./cardContent";

export function isValidDeckTitle(text: string): boolean {
  const title = cleanText(text, CARD_LIMITS.title);
  return title !== "" && !title.includes("\n");
}

/** For decks, and for the chapters within one. A long title makes room for its number. */
export function uniqueDeckTitle(title: string, taken: Iterable<string>): string {
  const used = new Set(taken);
  let unique = title;
  for (let number = 2; used.has(unique); number += 1) {
    const ending = ` ${number}`;
    unique = cutText(title, CARD_LIMITS.title - ending.length).trimEnd() + ending;
  }
  return unique;
}
