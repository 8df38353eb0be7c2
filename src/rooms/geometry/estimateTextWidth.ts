/** Widths in ems of the Arabic letters: joined to the next one, and alone. */
const LETTERS: Record<string, readonly [joined: number, alone: number] | undefined> = {
  ء: [0.52, 0.52],
  آ: [0.31, 0.31],
  أ: [0.31, 0.31],
  ؤ: [0.53, 0.53],
  إ: [0.31, 0.31],
  ئ: [0.35, 0.73],
  ا: [0.31, 0.31],
  ب: [0.35, 0.9],
  ة: [0.53, 0.53],
  ت: [0.35, 0.9],
  ث: [0.35, 0.9],
  ج: [0.66, 0.7],
  ح: [0.66, 0.72],
  خ: [0.66, 0.72],
  د: [0.52, 0.52],
  ذ: [0.52, 0.52],
  ر: [0.37, 0.37],
  ز: [0.37, 0.37],
  س: [1.06, 1.4],
  ش: [1.06, 1.4],
  ص: [1.03, 1.4],
  ض: [1.03, 1.4],
  ط: [0.9, 0.94],
  ظ: [0.9, 0.94],
  ع: [0.7, 0.7],
  غ: [0.7, 0.7],
  ف: [0.56, 0.97],
  ق: [0.56, 0.76],
  ك: [0.54, 0.92],
  ل: [0.35, 0.74],
  م: [0.65, 0.65],
  ن: [0.35, 0.72],
  ه: [0.69, 0.69],
  و: [0.53, 0.53],
  ى: [0.35, 0.73],
  ي: [0.35, 0.73],
};
/**
 * These letters do not connect to the one after them, so emsOf reads only their second width.
 */
const NEVER_JOIN_NEXT = "ءآأؤإاةدذرزو";
const WIDTHLESS = /[\u064B-\u065F]|\u0670|[\u200B-\u200F]|[\u202A-\u202E]|[\u2066-\u2069]|\uFE0F/;
/**
 * Widens every estimate by 6 percent: one space at size 14.4 is 0.24 * 14.4 * 1.06, about 3.66.
 */
const SAFETY = 1.06;

function emsOf(character: string, next = ""): number {
  const letter = LETTERS[character];
  // The joined width needs a following letter from the table. At a word's end, before a hamza or
  // before a vowel mark the alone width counts, which is never the smaller one: ب is 0.35 before ا
  // but 0.9 when last.
  if (letter) return letter[!NEVER_JOIN_NEXT.includes(character) && next !== "ء" && LETTERS[next] ? 0 : 1];
  if (WIDTHLESS.test(character)) return 0;
  if (character === " ") return 0.24;
  if (character === "\u0640") return 0.3;
  if ("WMmw@%".includes(character)) return 0.86;
  if (/[A-Z]/.test(character)) return 0.7;
  if (/[a-z]/.test(character)) return 0.56;
  if (/\d/.test(character)) return 0.57;
  const code = character.codePointAt(0)!;
  if (code < 128) return 0.5;
  // The text is split by code points, so an emoji outside the basic plane arrives here whole, as
  // one character.
  return code > 0xffff ? 1.3 : 1;
}

/** The width of a text on one line, without laying it out. */
export function estimateTextWidth(text: string, fontSize: number): number {
  const characters = [...text];
  const ems = characters.reduce((sum, character, index) => sum + emsOf(character, characters[index + 1]), 0);
  return ems * fontSize * SAFETY;
}

/**
 * Fills each line greedily, word by word; an empty text still takes one line.
 */
export function estimateLines(text: string, maxWidth: number, fontSize: number): number {
  // Without this, the loop that breaks long words would never end, since taking away nothing or
  // less cannot shrink the rest.
  if (maxWidth <= 0) return 1;
  const space = estimateTextWidth(" ", fontSize);
  let lines = 1;
  let used = 0;
  for (const word of text.split(" ")) {
    const width = estimateTextWidth(word, fontSize);
    if (used > 0 && used + space + width <= maxWidth) {
      used += space + width;
      continue;
    }
    if (used > 0) lines += 1;
    // A word wider than the line is broken: 250 in a width of 100 adds two lines and leaves 50
    // used on the last.
    for (used = width; used > maxWidth; used -= maxWidth) lines += 1;
  }
  return lines;
}
