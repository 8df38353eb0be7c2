/** Vowel signs, the signs above and below an alef, and the stretching stroke. */
const ARABIC_MARKS = /[\u064b-\u065f\u0670\u0640]/g;
const SAME_LETTERS: readonly (readonly [RegExp, string])[] = [
  [/[أإآٱ]/g, "ا"],
  [/ى/g, "ي"],
  [/ة/g, "ه"],
];

/** Makes alike what people write alike: most type "ابداع" and "دراسه" for "إبداع" and "دراسة". */
export function foldArabicLetters(text: string): string {
  return SAME_LETTERS.reduce((folded, [letters, one]) => folded.replace(letters, one), text).replace(
    ARABIC_MARKS,
    "",
  );
}

/**
 * The form in which words are searched: without case and marks, in every script. Decomposing parts
 * the marks from their letters, so they can go with the other marks.
 */
export function foldText(text: string): string {
  return foldArabicLetters(
    text
      .toLowerCase()
      .normalize("NFKD")
      .replace(/[\u0300-\u036f]/g, ""),
  );
}

/** In one piece where it can be: on Android every `normalize` is a call into Java. */
export function foldTexts(texts: readonly string[]): string[] {
  const folded = foldText(texts.join("\n")).split("\n");
  return folded.length === texts.length ? folded : texts.map(foldText);
}
