const RIGHT_TO_LEFT_MARK = "\u200F";
const LEFT_TO_RIGHT_ISOLATE = "\u2066";
const FIRST_STRONG_ISOLATE = "\u2068";
const POP_ISOLATE = "\u2069";

const ARABIC = "\\u0600-\\u06FF\\u0750-\\u077F\\u08A0-\\u08FF\\uFB50-\\uFDFF\\uFE70-\\uFEFF";
const LATIN = "A-Za-z\\u00C0-\\u024F";
const ARABIC_CHARACTER = new RegExp(`[${ARABIC}]`);
const LATIN_LETTER = new RegExp(`[${LATIN}]`);
const STARTS_ARABIC = new RegExp(`^[^${LATIN}${ARABIC}]*[${ARABIC}]`);
/** From a Latin letter to the last letter, digit or closing bracket before the next Arabic, with the signs of "C++". */
const LATIN_RUN = new RegExp(`[${LATIN}](?:[^${ARABIC}\\u2066-\\u2069]*[${LATIN}0-9)\\]])?[+#]*`, "g");

/** Makes a line start at the right even when its first letter is Latin. */
export function rightToLeftText(text: string): string {
  return text.startsWith(RIGHT_TO_LEFT_MARK) ? text : RIGHT_TO_LEFT_MARK + text;
}

/** Does the same for every line that would otherwise start at the left and has pieces to change places. */
export function rightToLeftLines(text: string): string {
  return text.replace(/^.+$/gm, (line) => {
    const isMixed = ARABIC_CHARACTER.test(line) || line.includes(" ");
    return isMixed && !STARTS_ARABIC.test(line) ? rightToLeftText(line) : line;
  });
}

/** Keeps a piece such as "< 1" or "5:30" in its own order inside an Arabic line. */
export function leftToRightIsolate(text: string): string {
  return LEFT_TO_RIGHT_ISOLATE + text + POP_ISOLATE;
}

/** For an inserted piece that may be of either direction. */
export function firstStrongIsolate(text: string): string {
  return FIRST_STRONG_ISOLATE + text + POP_ISOLATE;
}

/** Such a text reads from the left also inside the Arabic screen: its full stop and its "…" stand at its end. */
export function isLatinOnly(text: string): boolean {
  return LATIN_LETTER.test(text) && !ARABIC_CHARACTER.test(text);
}

/** A title with its Latin parts isolated; safe to call on a title that was prepared before. */
export function mixedTitle(text: string): string {
  if (!LATIN_LETTER.test(text) || text.includes(LEFT_TO_RIGHT_ISOLATE)) return text;
  return rightToLeftText(
    ARABIC_CHARACTER.test(text) ? text.replace(LATIN_RUN, leftToRightIsolate) : leftToRightIsolate(text),
  );
}
