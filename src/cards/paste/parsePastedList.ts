/*
 * Turns pasted text into card contents, one for each line that is not blank. Numbering is removed
 * first; then each line is split, and pairs are turned to the order of scripts that prevails.
 * Numbering, separator and order are judged over many lines, so changing one line can alter how
 * its neighbours are read. Lines with cloze marks skip the splitting into pairs and go through
 * clozeOf.
 */
import { type CardContent, normalizeCardContent } from "@/cards/content/cardContent";
import { stripDirectionMarks } from "@/cards/text/textDirection";
import {
  insideBrackets,
  PASTE_SEPARATORS,
  type PasteSeparator,
  scriptClass,
  type Sides,
  splitBrackets,
  splitLine,
} from "./splitLine";

export const MAX_PASTED_CARDS = 300;

export interface PastedLine {
  /** From 1, blank lines counted. */
  line: number;
  raw: string;
  /** Null for a line that cannot be read. */
  content: CardContent | null;
}

/**
 * Takes "1. ", "2) ", "3 - " or "4-" before text. A digit right after the point, bracket or tight
 * dash rules it out, so "1.5 kg" and "1-2" stay whole. The last lookahead keeps a line that would
 * have nothing left.
 */
const NUMBERED_PREFIX = /^[0-9٠-٩]{1,4}(?:[.)](?![0-9٠-٩])\s*|\s*[-–]\s+|-\s*(?=[^\s0-9٠-٩]))(?=\S)/;
const BARE_NUMBER_PREFIX = /^[0-9٠-٩]{1,4}\s+(?=\S)/;
const CLOZE_MARK = /\{\{[^{}]+\}\}/;

/** The lines that are not blank; `text` is without the list's numbering. */
export function pastedLines(text: string): { raw: string; line: number; text: string }[] {
  const lines: ReturnType<typeof pastedLines> = [];
  let numbered = 0;
  // Direction marks go first, so a line made only of them counts as blank. "\r\n" is one break,
  // which keeps the line numbers right.
  stripDirectionMarks(text)
    .split(/\r\n?|\n/)
    .forEach((given, index) => {
      const raw = given.trim();
      if (!raw) return;
      const rest = raw.replace(NUMBERED_PREFIX, "");
      // Both kinds of numbering count, and half the lines are enough: with two of four, 4 >= 4
      // holds and bare numbers are cut from all lines. One of three leaves them, since 2 < 3.
      if (rest !== raw || BARE_NUMBER_PREFIX.test(raw)) numbered += 1;
      lines.push({ raw, line: index + 1, text: rest });
    });
  // A number and a blank may as well begin a question, unless most lines begin so.
  if (numbered * 2 >= lines.length)
    for (const line of lines) line.text = line.text.replace(BARE_NUMBER_PREFIX, "");
  return lines;
}

export function detectSeparator(text: string): PasteSeparator {
  return commonSeparator(pastedLines(text));
}

/**
 * The separator that splits the most lines wins, and a tie goes to the earlier one in
 * PASTE_SEPARATORS. "script" is tried only when no sign splits any line, and "dash" is the answer
 * when nothing does. Cloze lines are left out.
 */
function commonSeparator(lines: readonly { text: string }[]): PasteSeparator {
  const texts = lines.map(({ text }) => text).filter((text) => text.length >= 3 && !CLOZE_MARK.test(text));
  let best: PasteSeparator | null = null;
  let most = 0;
  for (const separator of PASTE_SEPARATORS) {
    if (separator === "script") continue;
    const count = texts.filter((text) => splitLine(text, separator)).length;
    if (count > most) [best, most] = [separator, count];
  }
  return best ?? (texts.some((text) => splitLine(text, "script")) ? "script" : "dash");
}

/** Without a separator, each line takes the list's usual one or else any other that splits it. */
export function parsePastedList(
  text: string,
  separator: PasteSeparator | null = null,
  { swap = false }: { swap?: boolean } = {},
): PastedLine[] {
  // The separator is judged over the whole text, while only the first 300 lines become cards and
  // vote on the order.
  const all = pastedLines(text);
  const order = separator ? [separator] : [commonSeparator(all), ...PASTE_SEPARATORS];
  const lines = all.slice(0, MAX_PASTED_CARDS);
  const pairs = lines.map((line) =>
    CLOZE_MARK.test(line.text) ? null : pairOf(line.text, order, !separator),
  );
  // Two pairs with Latin first and one with Arabic first give 1 + 1 - 1 = 1. At 0 there is no
  // majority and no pair counts as against it.
  const majority = Math.sign(pairs.reduce((sum, pair) => sum + (pair ? leaning(pair) : 0), 0));

  return lines.map(({ line, raw, text }, index) => {
    const pair = pairs[index];
    if (!pair) return { line, raw, content: CLOZE_MARK.test(text) ? clozeOf(text) : null };
    const isAgainst = majority !== 0 && leaning(pair) === -majority;
    // A pair is turned when exactly one of the two holds: it goes against the majority, or a swap
    // is asked for. With both, its written order is already the wanted one.
    const [front, back] = isAgainst === swap ? pair : [pair[1], pair[0]];
    return { line, raw, content: normalizeCardContent({ front, back, hint: "" }) };
  });
}

/**
 * Brackets round the whole second side are removed. Brackets as the separator itself are tried
 * last, and only when the caller chose no separator.
 */
function pairOf(text: string, order: readonly PasteSeparator[], takesBrackets: boolean): Sides | null {
  for (const separator of order) {
    const sides = splitLine(text, separator);
    if (sides) return [sides[0], insideBrackets(sides[1]) ?? sides[1]];
  }
  return takesBrackets ? splitBrackets(text) : null;
}

/** 1 for Latin before Arabic, -1 for the other way round, 0 for anything else. */
function leaning(pair: Sides): number {
  const scripts = pair.map(scriptClass).join();
  return Number(scripts === "latin,arabic") - Number(scripts === "arabic,latin");
}

/**
 * A tab parts front and back only if the first part holds a mark; otherwise the whole line is the
 * front, as in "d\t{{e}}".
 */
function clozeOf(text: string): CardContent | null {
  const parts = splitLine(text, "tab");
  const [front, back] = parts && CLOZE_MARK.test(parts[0]) ? parts : [text, ""];
  return normalizeCardContent({ kind: "cloze", front, back, hint: "" });
}
