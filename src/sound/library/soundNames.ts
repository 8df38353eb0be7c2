/*
 * Finds sounds by a name that may be typed or spoken, in Arabic or English. Names, titles and
 * aliases all go through the same folding before they are compared, so only the folded forms have
 * to agree. An exact match ends the search; otherwise the single words are looked for in the
 * titles.
 */
import { appStrings } from "@/core/texts/appStrings";
import { westernDigits } from "@/core/texts/westernDigits";
import { type AmbientSound, alpha10HzSoundId, beta14HzSoundId, gamma40HzSoundId } from "./ambientSounds";

const texts = appStrings.ambientAudio.soundNameAliases;
const aliases: Readonly<Record<string, readonly string[]>> = {
  [gamma40HzSoundId]: texts.gamma40Hz,
  [beta14HzSoundId]: texts.beta14Hz,
  [alpha10HzSoundId]: texts.alpha10Hz,
  windowRain: texts.windowRain,
  brownNoise: texts.brownNoise,
  forestBreeze: texts.forestBreeze,
  gentleStream: texts.gentleStream,
};

/** One spelling for every way to write or say a sound's name. */
export function normalizeSoundName(name: string): string {
  // The order matters. Digits are set apart from letters first, as "40hz" has no word boundary
  // before "hz". Leading filler words go only after trimming, because the pattern is tied to the
  // start, and only with a space behind them, so a name that is nothing but such a word survives:
  // "Waves Sound rain" becomes "rain".
  return westernDigits(name)
    .normalize("NFKC")
    .toLowerCase()
    .replace(/[أإآٱ]/g, "ا")
    .replaceAll("ى", "ي")
    .replace(/[\p{M}ـ]/gu, "")
    .replace(/([0-9])(\p{L})/gu, "$1 $2")
    .replace(/(\p{L})([0-9])/gu, "$1 $2")
    .replace(/[^\p{L}\p{N}]+/gu, " ")
    .trim()
    .replace(/^(?:(?:صوت|موجات|موجة|sound|waves) )+/u, "")
    .replace(/\b(?:hz|hertz)\b/g, "hz")
    .replaceAll("هرتز", "hz");
}

/** Sounds of exactly this name; without one, those whose title has all of its words. */
export function matchAmbientSoundName(
  sounds: readonly AmbientSound[],
  name: string,
  exactOnly = false,
): AmbientSound[] {
  const wanted = normalizeSoundName(name);
  if (wanted === "") return [];
  const exact = sounds.filter(({ id, title }) =>
    [title, ...(aliases[id] ?? [])].some((candidate) => normalizeSoundName(candidate) === wanted),
  );
  if (exact.length > 0 || exactOnly) return exact;

  const words = wanted.split(" ");
  // Aliases count for exact names only; here each wanted word must be in the title, in whatever
  // order.
  return sounds.filter(({ title }) => {
    const titleWords = normalizeSoundName(title).split(" ");
    return words.every((word) => titleWords.some((titleWord) => isSameWord(word, titleWord)));
  });
}

/** With the article or without it. */
function isSameWord(a: string, b: string): boolean {
  return a === b || a === `ال${b}` || b === `ال${a}`;
}
