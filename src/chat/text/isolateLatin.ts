import { HIDDEN_NUMBERS, HIDDEN_WORDS, LATIN_LETTERS, MATH_SYMBOLS } from "./characters";
import { hideLiterals } from "./literals";

export const LRI = "\u2066";
export const PDI = "\u2069";

/** A formula up to this length stays on one line; a longer one may wrap, or stand on its own. */
export const SHORT_FORMULA = 24;

const LETTERS = LATIN_LETTERS + HIDDEN_WORDS + HIDDEN_NUMBERS;
const SIGNS = "+\\-\\u2212±";
const ENDS = `${LETTERS}0-9)\\]}%°²³¹\\u2070-\\u209F\\u2032'`;
const RUN = new RegExp(
  `(?:[${SIGNS}](?=\\d))?[${LETTERS}0-9](?:[${ENDS}${MATH_SYMBOLS} \\t.,:;"_([{|!?\\-]|’(?=[a-z]))*`,
  "g",
);
const RUN_END = new RegExp(`[${ENDS}]`);
const LETTER = new RegExp(`[${LETTERS}]`);
const MATH_SYMBOL = new RegExp(`[${MATH_SYMBOLS}]`);
const SIGNED = new RegExp(`^[${SIGNS}]`);
const OLD_MARKS = /[\u200E\u200F\u061C\u202A-\u202E]/g;
const SPACE_BEFORE_SIGNED_NUMBER = new RegExp(` (?=${LRI}[${SIGNS}]\\d[^ \\u00A0${PDI}]{0,10}${PDI})`, "g");
const ONE_LETTER_PREFIX = new RegExp(`((?:^|[\\s،؛:(«])[وفبلك])${LRI}`, "g");

/** Keeps each Latin word and formula in its own order inside Arabic text. Safe to call on its own result. */
export function isolateLatin(text: string): string {
  const { hidden, show } = hideLiterals(text.replace(OLD_MARKS, ""));
  return show(isolateHidden(hidden));
}

/** The same for a text whose literals are hidden already. */
export function isolateHidden(text: string): string {
  const result = outsideIsolates(text.replace(OLD_MARKS, ""), isolateRuns);
  if (!result.includes(LRI)) return result;
  return result.replace(SPACE_BEFORE_SIGNED_NUMBER, "\u00A0").replace(ONE_LETTER_PREFIX, `$1\u00A0${LRI}`);
}

/** Changes the stretches between the isolates, and copies those as they are. */
export function outsideIsolates(text: string, change: (stretch: string) => string): string {
  let result = "";
  let cursor = 0;
  for (const { start, end } of findIsolates(text)) {
    result += change(text.slice(cursor, start)) + text.slice(start, end);
    cursor = end;
  }
  return result + change(text.slice(cursor));
}

/** From each opening mark to just after its closing one. */
export function findIsolates(text: string): { start: number; end: number }[] {
  const isolates = [];
  for (let start = text.indexOf(LRI); start >= 0;) {
    const end = text.indexOf(PDI, start) + 1;
    if (end === 0) break;
    isolates.push({ start, end });
    start = text.indexOf(LRI, end);
  }
  return isolates;
}

export function isolateFormula(text: string): string {
  const staysWhole = text.length <= SHORT_FORMULA && MATH_SYMBOL.test(text);
  return LRI + (staysWhole ? text.replace(/[ \t]/g, "\u00A0") : text) + PDI;
}

function isolateRuns(text: string): string {
  let result = "";
  let cursor = 0;
  RUN.lastIndex = 0;
  for (let run = RUN.exec(text); run; run = RUN.exec(text)) {
    const { start, end } = boundsOf(text, run.index, run.index + run[0].length);
    const candidate = text.slice(start, end);
    // Without a letter the run begins with a digit or a signed one, and a bare number needs nothing.
    if (!LETTER.test(candidate) && !MATH_SYMBOL.test(candidate) && !SIGNED.test(candidate)) continue;
    result += text.slice(cursor, start) + isolateFormula(candidate);
    cursor = end;
  }
  return result + text.slice(cursor);
}

/** Punctuation at a run's end and a bracket that the sentence opened belong to the sentence. */
function boundsOf(text: string, start: number, end: number) {
  const closes = (at: number) => Number(")]}".includes(text.charAt(at)));
  const opens = (at: number) => Number("([{".includes(text.charAt(at)));
  let unopened = 0;
  for (let at = start; at < end; at++) unopened += closes(at) - opens(at);
  while (!RUN_END.test(text.charAt(end - 1)) || (unopened > 0 && closes(end - 1))) {
    end--;
    unopened -= closes(end) - opens(end);
  }
  // The full stop of a quoted sentence is part of the quotation.
  const isQuoted = /[«"“(]/.test(text.charAt(start - 1));
  end += (isQuoted && /^[.!?]+(?=[»"”)])/.exec(text.slice(end, end + 4))?.[0].length) || 0;
  // The signs of "C++" and "C#" are part of the name.
  end += /^[A-Za-z]([+#]{1,2})(?![+#\w])/.exec(text.slice(end - 1, end + 3))?.[1]?.length ?? 0;
  if (/^[~<>≤≥≈]\d/.test(text.slice(start - 1, start + 1))) start--;
  // Half of a pair, as in "|x| = 5", would be drawn at the far end.
  for (const sign of '|"') {
    const isHalved = text.slice(start, end).split(sign).length % 2 === 0;
    if (isHalved && text[end] === sign) end++;
    else if (isHalved && text[start - 1] === sign) start--;
  }
  // Left outside, the "(" of "(a+b)²" and the root of "√x" would be drawn mirrored at the far end.
  while (start > 0 && (text[start - 1] === "√" || (unopened > 0 && opens(start - 1)))) {
    start--;
    unopened -= opens(start);
  }
  return { start, end };
}
