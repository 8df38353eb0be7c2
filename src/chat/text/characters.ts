// The insides of character classes, for patterns that are put together.
export const ARABIC_LETTERS =
  "\\u0621-\\u064A\\u066E-\\u06D3\\u06D5\\u06FA-\\u06FF\\u0750-\\u077F\\u08A0-\\u08FF\\uFB50-\\uFDFF\\uFE70-\\uFEFF";
/** With the Greek letters, and with × and ÷, which lie among the accented ones. */
export const LATIN_LETTERS = "A-Za-z\\u00C0-\\u024F\\u0370-\\u03FF";
/** Each stands in for a word or a number that no rule may change; see `hideLiterals`. */
export const HIDDEN_WORDS = "\\uE200-\\uE7FF";
export const HIDDEN_NUMBERS = "\\uE800-\\uEDFF";
export const RELATION_SYMBOLS = "=×÷±≤≥≠≈\\u2190-\\u21FF\\u27F5-\\u27FF";
/** The hyphen is none: "10-20" is a range. */
export const MATH_SYMBOLS = `${RELATION_SYMBOLS}+√∑∫∞^<>*/\\u2212\\u00B7\\u22C5\\u2219`;

const ARABIC_LETTER = new RegExp(`[${ARABIC_LETTERS}]`);

export function hasArabic(text: string): boolean {
  return ARABIC_LETTER.test(text);
}

/** Without what was put in for drawing: as it is copied or read aloud. */
export function plainText(text: string): string {
  return text.replace(/[\u200E\u200F\u2066-\u2069]/g, "").replace(/\u00A0/g, " ");
}
