import { splitSentences } from "./transcript";

export const COMFORTABLE_LINES = 2.5;
const CHARACTER_WIDTH = 0.7 * 14;
/** The estimate is generous, so a line may run this far past it. */
const ALLOWANCE = 1.2;
const EVEN_SHARE = 1.08;
const BALANCE_ALLOWANCE = 1.12;
const SHORT_WORD = 7;

const normalise = (text: string) => text.trim().replace(/\s+/g, " ");

/** An estimate for one line of 14-point type; vowel marks take no room. */
export function speechLineWidth(text: string, fontScale = 1): number {
  return text.replace(/[\u064B-\u065F\u0670]/g, "").trim().length * CHARACTER_WIDTH * Math.max(1, fontScale);
}

/** The width at which a text reads well: two lines and a half. */
export function comfortableSpeechTextWidth(text: string, fontScale = 1): number {
  return speechLineWidth(text, fontScale) / COMFORTABLE_LINES;
}

/** The width at which the lines of a text become about equally long. */
export function balancedTextWidth(textWidth: number, maxWidth: number): number {
  const lines = Math.max(1, Math.ceil(textWidth / Math.max(1, maxWidth)));
  return Math.min(maxWidth, lines === 1 ? textWidth : (textWidth / lines) * BALANCE_ALLOWANCE);
}

/** Breaks a text by its sentences, and a long sentence into lines of about equal width. */
export function bubbleLines(text: string, maxWidth: number, fontScale = 1): { text: string; width: number } {
  const widthOf = (line: string) => speechLineWidth(line, fontScale);
  const allowance = ALLOWANCE * maxWidth;

  function breakSentence(sentence: string): string[] {
    const count = Math.ceil(widthOf(sentence) / allowance);
    const limit = (EVEN_SHARE * widthOf(sentence)) / count;
    const [first = "", ...words] = sentence.split(" ");
    const closed: string[] = [];
    let line = first;
    words.forEach((word, index) => {
      const breaks =
        closed.length < count - 1 && index < words.length - 1 && widthOf(`${line} ${word}`) > limit;
      if (breaks) closed.push(line);
      line = breaks ? word : `${line} ${word}`;
    });
    return [...closed, line];
  }

  const whole = normalise(text);
  const lines = widthOf(whole) <= allowance ? [whole] : splitSentences(whole).flatMap(breakSentence);
  return { text: lines.join("\n"), width: Math.min(maxWidth, Math.max(...lines.map(widthOf))) };
}

/** No short last word stands alone on its line. */
export function keepLastWordsTogether(text: string): string {
  return splitSentences(normalise(text))
    .map((sentence) =>
      sentence.replace(/ ([^ ]+)$/, (all, word) => (word.length <= SHORT_WORD ? `\u00A0${word}` : all)),
    )
    .join(" ");
}
