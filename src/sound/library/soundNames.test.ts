/*
 * Checks how a sound's name is folded to one spelling, and which sounds a spoken or typed name
 * then finds in the bundled and downloadable lists together.
 */
import { bundledAmbientSounds, knownDownloadableSounds } from "./ambientSounds";
import { matchAmbientSoundName, normalizeSoundName } from "./soundNames";

test.each([
  ["Gamma 40Hz", "gamma 40 hz"],
  ["٤٠ هرتز", "40 hz"],
  ["۴۰ hertz", "40 hz"],
  ["موجة ألفا ١٠ هرتز", "الفا 10 hz"],
  ["Waves Sound rain", "rain"],
  ["مُوسيقى", "موسيقي"],
  ["ALPHA-10hz!", "alpha 10 hz"],
  ["صوت", "صوت"],
])("folds %s to %s", (name, folded) => {
  expect(normalizeSoundName(name)).toBe(folded);
});

const sounds = [...bundledAmbientSounds, ...knownDownloadableSounds];
const match = (name: string, exactOnly?: boolean) =>
  matchAmbientSoundName(sounds, name, exactOnly).map(({ id }) => id);

test("one exact name wins over any number of partial ones", () => {
  expect(match("المطر")).toEqual(["windowRain"]);
  // No sound has exactly this name, so the word search finds both noises; with `exactOnly` that
  // search is left out.
  expect(match("ضجيج")).toEqual(["brownNoise", "pinkNoise"]);
  expect(match("ضجيج", true)).toEqual([]);
  expect(match("النافذة مطر")).toEqual(["windowRain"]);
  expect(match("ضجيج أزرق")).toEqual([]);
  // Signs alone fold to an empty name, which matches nothing.
  expect(match("!؟")).toEqual([]);
});
