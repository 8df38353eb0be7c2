/**
 * The form in which words are searched: without case and marks. Decomposing parts the hamza and
 * the madda from their alef, so they go with the other marks.
 */
export function foldText(text: string): string {
  return text
    .toLowerCase()
    .normalize("NFKD")
    .replace(/[\u0300-\u036f\u064b-\u065f\u0670]/g, "")
    .replace(/ى/g, "ي");
}

/** In one piece where it can be: on Android every `normalize` is a call into Java. */
export function foldTexts(texts: readonly string[]): string[] {
  const folded = foldText(texts.join("\n")).split("\n");
  return folded.length === texts.length ? folded : texts.map(foldText);
}
