import {
  ARABIC_LETTERS,
  HIDDEN_NUMBERS,
  HIDDEN_WORDS,
  LATIN_LETTERS,
  MATH_SYMBOLS,
  RELATION_SYMBOLS,
} from "./characters";
import { withoutMarkup } from "./markupSpans";

const runsOf = (characters: string) => new RegExp(`[${characters}]+`, "g");
const ARABIC = runsOf(ARABIC_LETTERS);
const LATIN = runsOf(LATIN_LETTERS + HIDDEN_WORDS);
const DIGITS = runsOf(`0-9${HIDDEN_NUMBERS}`);
const MATH_SYMBOL = new RegExp(`[${MATH_SYMBOLS}]`);
const RELATION = new RegExp(`[${RELATION_SYMBOLS}]`);
/** With what leads on to the next one, as in "his and/or hers". */
const WORD = "[a-z]{2,}(?:[ ,]+|/)";
const TWO_WORDS = new RegExp(`${WORD}[a-z]{2}`, "i");
const THREE_WORDS = new RegExp(`(?:${WORD}){2}[a-z]{2}`, "i");

/** Which kind of left-to-right line this is, or null for one that reads from the right. */
export function lineDirection(line: string): "formula" | "latin" | null {
  const text = withoutMarkup(line);
  const count = (runs: RegExp) => text.length - text.replace(runs, "").length;
  const arabic = count(ARABIC);
  const latin = count(LATIN);
  const isMath = 4 * arabic <= latin && MATH_SYMBOL.test(text) && latin + count(DIGITS) >= 2;
  if (isMath && !isSentence(text)) return "formula";
  return arabic === 0 && latin > 0 ? "latin" : null;
}

/** By the words round its formulas. An equation may name "kinetic energy", but no more words in a row. */
function isSentence(text: string): boolean {
  const words = text
    .split(/\$|\\[()]/)
    .filter((_, at) => at % 2 === 0)
    .join("");
  return !words.includes("\\") && (RELATION.test(words) ? THREE_WORDS : TWO_WORDS).test(words);
}
