/*
 * Checks the rules that keep ids, mixes and icons consistent: old ids are translated, unsafe ones
 * refused, and a mix is cut to what may play together. The last test also guards the app's own
 * lists and presets against a misspelt icon.
 */
import { normalizeActiveSounds } from "./activeSounds";
import {
  bundledAmbientSounds,
  getReplacedBrainwaveIds,
  knownDownloadableSounds,
  resolveAmbientSoundIcon,
} from "./ambientSounds";
import { isSafeSoundId, migrateSoundIds } from "./soundIds";
import { soundPresets } from "./soundPresets";

test("old ids become today's, once each, at their first place", () => {
  // "rain" becomes "windowRain", which makes the next entry a double; "jazz" has no successor and
  // goes; the last two both become "ambient-3306".
  const stored = ["rain", "windowRain", "jazz", "gammaWaves", "alphaWaves"];
  expect(migrateSoundIds(stored)).toEqual(["windowRain", "ambient-3306"]);
});

// The length may be 3 to 64 characters. "constructor" has a valid form and fails only because
// every object inherits it.
test.each([
  ["abc", true],
  ["a-b", true],
  [`a${"b".repeat(63)}`, true],
  [`a${"b".repeat(64)}`, false],
  ["ab", false],
  ["1abc", false],
  ["a/../b", false],
  ["constructor", false],
  [7, false],
])("the id %s is safe: %s", (id, isSafe) => expect(isSafeSoundId(id)).toBe(isSafe));

test("of five sounds the first four in the list stay on, and unlisted ones go", () => {
  // Written in reverse, to show that the list of ids decides who stays, not the order in the mix.
  const active = { e: true, d: true, c: true, b: true, a: true, gone: true };
  expect(normalizeActiveSounds(active, ["a", "b", "c", "d", "e"])).toEqual({
    a: true,
    b: true,
    c: true,
    d: true,
    e: false,
  });
});

test("a brainwave replaces the other brainwave only", () => {
  const active = { "ambient-3306": true, windowRain: true };
  const sounds = [...bundledAmbientSounds, ...knownDownloadableSounds];
  expect(getReplacedBrainwaveIds("ambient-3302", active, sounds)).toEqual(["ambient-3306"]);
  expect(getReplacedBrainwaveIds("gentleStream", active, sounds)).toEqual([]);
});

test("every icon that the app names is in the icon set; others are replaced", () => {
  for (const { icon } of [...bundledAmbientSounds, ...knownDownloadableSounds, ...soundPresets])
    expect(resolveAmbientSoundIcon(icon, "missing")).toBe(icon);
  // Upper case and spaces fail the form; the next two have it but are no glyphs of the set.
  for (const icon of ["Water", "no such icon", "no-such-glyph", "constructor", null])
    expect(resolveAmbientSoundIcon(icon)).toBe("music-note");
});
