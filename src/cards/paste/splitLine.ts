import { containsArabic } from "@/cards/text/textDirection";

export const PASTE_SEPARATORS = ["tab", "dash", "colon", "semicolon", "equals", "script"] as const;
export type PasteSeparator = (typeof PASTE_SEPARATORS)[number];

export type Sides = readonly [string, string];

// The sides are trimmed anyway. A pattern that took the blanks round its sign as well would try
// again from each of them, and take seconds over a long run.
const SEPARATOR_PATTERNS = {
  tab: /\t/,
  dash: /\s[-–—]\s/,
  colon: /[:：]\s|\s[:：]/,
  semicolon: /[;؛]/,
  equals: /=/,
};
const CUT_MARKS = "-–—:=;؛";
const LATIN_LETTER = /[A-Za-z]/;

/** At the first separator; null unless both sides hold something. */
export function splitLine(line: string, separator: PasteSeparator): Sides | null {
  if (separator === "script") return splitScript(line);
  const match = SEPARATOR_PATTERNS[separator].exec(line);
  return match && bothSides(line.slice(0, match.index), line.slice(match.index + match[0].length));
}

/** At the blank with all the Latin on one side of it and all the Arabic on the other. */
function splitScript(line: string): Sides | null {
  if (!LATIN_LETTER.test(line) || !containsArabic(line)) return null;
  const isLatinFirst = !containsArabic(line.slice(0, line.search(LATIN_LETTER)));
  const holdsFirst = isLatinFirst ? (text: string) => LATIN_LETTER.test(text) : containsArabic;
  const words = line.split(" ");
  const cut = words.findLastIndex(holdsFirst) + 1;
  const first = words.slice(0, cut).join(" ").trim();
  const second = words.slice(cut).join(" ").trim();
  if (scriptClass(first) === "mixed" || scriptClass(second) === "mixed") return null;
  let end = first.length;
  while (end > 0 && CUT_MARKS.includes(first[end - 1]!)) end -= 1;
  let start = 0;
  while (start < second.length && CUT_MARKS.includes(second[start]!)) start += 1;
  return bothSides(first.slice(0, end), second.slice(start));
}

/** A term with its translation in brackets: "cell (خلية)". */
export function splitBrackets(line: string): Sides | null {
  const opening = line.lastIndexOf("(");
  const gloss = opening > 0 ? insideBrackets(line.slice(opening)) : null;
  if (gloss === null) return null;
  const term = line.slice(0, opening);
  const script = scriptClass(term);
  const isPair =
    script === "latin" ? containsArabic(gloss) : script === "arabic" && scriptClass(gloss) === "latin";
  return isPair ? bothSides(term, gloss) : null;
}

/** Null unless the whole text is one bracketed part. */
export function insideBrackets(text: string): string | null {
  return /^\(([^()]+)\)$/.exec(text)?.[1]?.trim() ?? null;
}

export function scriptClass(text: string): "latin" | "arabic" | "mixed" {
  const isLatin = LATIN_LETTER.test(text);
  if (isLatin === containsArabic(text)) return "mixed";
  return isLatin ? "latin" : "arabic";
}

function bothSides(first: string, second: string): Sides | null {
  const sides = [first.trim(), second.trim()] as const;
  return sides[0] && sides[1] ? sides : null;
}
