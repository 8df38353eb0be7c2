/**
 * Judges from the letters of a text which way it runs, and takes out invisible direction marks.
 * Both judgements fall back to "rtl" when there is no Latin letter, so an empty text or bare
 * digits count as right to left.
 */
export type TextDirection = "rtl" | "ltr";

/**
 * The patterns used with `test` have no `g` flag: a global one remembers its position between
 * calls and would miss matches.
 */
const ARABIC = /[\u0600-\u06FF\u0750-\u077F\u08A0-\u08FF\uFB50-\uFDFF\uFE70-\uFEFF]/;
const LATIN = /[A-Za-z\u00C0-\u024F]/;
const HEBREW = /[\u0590-\u05FF]/;
const DIRECTION_MARKS = /[\u200E\u200F\u202A-\u202E\u2066-\u2069]/g;

export const containsArabic = (text: string) => ARABIC.test(text);
export const containsLatin = (text: string) => LATIN.test(text);
export const containsRightToLeft = (text: string) => ARABIC.test(text) || HEBREW.test(text);

/** One Arabic letter is enough: "DNA هو الحمض النووي" is an Arabic sentence. */
export function cardTextDirection(text: string): TextDirection {
  return !containsArabic(text) && containsLatin(text) ? "ltr" : "rtl";
}

/**
 * The earlier script wins over the later one: "DNA هو" gives "ltr" here, but "rtl" in
 * `cardTextDirection`.
 */
export function firstStrongDirection(text: string): TextDirection {
  const latin = text.search(LATIN);
  return latin >= 0 && !containsArabic(text.slice(0, latin)) ? "ltr" : "rtl";
}

export function stripDirectionMarks(text: string): string {
  return text.replace(DIRECTION_MARKS, "");
}
