import type { Card } from "@/cards/content/types";
import { foldArabicLetters } from "@/core/texts/foldText";
import { stripDirectionMarks } from "./textDirection";

type Searchable = Pick<Card, "front" | "back" | "hint">;

/** An edit replaces its card, so a key never grows stale. */
const keys = new WeakMap<Searchable, string>();

export function searchKey(text: string): string {
  return (
    foldArabicLetters(stripDirectionMarks(text).toLowerCase())
      // The braces round a gap.
      .replace(/[{}]/g, "")
      .replace(/\s+/g, " ")
      .trim()
  );
}

export function cardSearch(query: string): (card: Searchable) => boolean {
  const wanted = searchKey(query);
  return (card) => wanted === "" || keyOf(card).includes(wanted);
}

/** Does the first search's work ahead, so that the first letter shows as fast as the others. */
export function prepareSearch(cards: readonly Searchable[]): void {
  cards.forEach(keyOf);
}

function keyOf(card: Searchable): string {
  let key = keys.get(card);
  if (key === undefined) {
    // No query holds a line feed, so none matches across two sides.
    key = `${searchKey(card.front)}\n${searchKey(card.back)}\n${searchKey(card.hint)}`;
    keys.set(card, key);
  }
  return key;
}
