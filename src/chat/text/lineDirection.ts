import { ARABIC_LETTERS, HIDDEN_NUMBERS, HIDDEN_WORDS, LATIN_LETTERS, MATH_SYMBOLS } from "./characters";

const runsOf = (characters: string) => new RegExp(`[${characters}]+`, "g");
const ARABIC = runsOf(ARABIC_LETTERS);
const LATIN = runsOf(LATIN_LETTERS + HIDDEN_WORDS);
const DIGITS = runsOf(`0-9${HIDDEN_NUMBERS}`);
const MATH_SYMBOL = new RegExp(`[${MATH_SYMBOLS}]`);

/** Which kind of left-to-right line this is, or null for one that reads from the right. */
export function lineDirection(line: string): "formula" | "latin" | null {
  const text = line.replace(/\*\*|__|`/g, "");
  const count = (runs: RegExp) => text.length - text.replace(runs, "").length;
  const arabic = count(ARABIC);
  const latin = count(LATIN);
  if (4 * arabic <= latin && MATH_SYMBOL.test(text) && latin + count(DIGITS) >= 2) return "formula";
  return arabic === 0 && latin > 0 ? "latin" : null;
}
