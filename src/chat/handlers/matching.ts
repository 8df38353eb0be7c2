import { foldText, foldTexts } from "@/core/texts/foldText";

/** Words of three letters and more, as they were written. */
export const plainWords = (text: string) => wordsOf(text.toLowerCase(), 3);
/** Words of two letters and more, without their marks. */
export const foldedWords = (text: string) => wordsOf(foldText(text), 2);

const wordsOf = (text: string, least: number) => text.split(/\s+/).filter((word) => word.length >= least);

export interface Matches<Item> {
  /** Those with the most words first, equals in their given order; the ones without any fill the list up. */
  best: Item[];
  /** How many hold at least one of the words. */
  found: number;
}

/** `texts` are those of the items, in the same form as the words. They are not asked for without words. */
export function topMatches<Item>(
  items: readonly Item[],
  words: readonly string[],
  texts: () => readonly string[],
  limit: number,
): Matches<Item> {
  if (words.length === 0) return { best: items.slice(0, limit), found: 0 };
  const byScore = Array.from({ length: words.length + 1 }, (): Item[] => []);
  const searched = texts();
  let found = 0;
  // Plain loops: this runs over all cards, on an engine without a JIT.
  for (let index = 0; index < items.length; index += 1) {
    const text = searched[index]!;
    let score = 0;
    for (let word = 0; word < words.length; word += 1) if (text.includes(words[word]!)) score += 1;
    if (score > 0) found += 1;
    const group = byScore[score]!;
    if (group.length < limit) group.push(items[index]!);
  }
  return { best: byScore.reverse().flat().slice(0, limit), found };
}

export function topPlainMatches<Item>(
  items: readonly Item[],
  text: string,
  titleOf: (item: Item) => string,
  limit: number,
) {
  return topMatches(items, plainWords(text), () => items.map((item) => titleOf(item).toLowerCase()), limit);
}

export function topFoldedMatches<Item>(
  items: readonly Item[],
  text: string,
  titleOf: (item: Item) => string,
  limit: number,
) {
  return topMatches(items, foldedWords(text), () => foldTexts(items.map(titleOf)), limit);
}
