/*
 * Holds what the app itself knows about its sounds: those that ship with it and those it can
 * describe when the server's list is sparse. The catalog parser looks up the second kind by id and
 * uses its values as defaults. Names and categories from outside are checked here before they are
 * used. A further rule works out which brainwaves must give way when another is chosen.
 */
import MaterialCommunityIcons from "@expo/vector-icons/MaterialCommunityIcons";
import { appStrings } from "@/core/texts/appStrings";
import type { ActiveSounds } from "./activeSounds";

/** In the order in which the sheet groups the sounds. */
export const ambientSoundCategories = ["brainwaves", "nature", "masking", "places", "music"] as const;
type AmbientSoundCategory = (typeof ambientSoundCategories)[number];

export interface AmbientSound {
  id: string;
  title: string;
  category: AmbientSoundCategory;
  /** "#" and six upper-case hexadecimal digits. */
  color: string;
  /**
   * A name from the MaterialCommunityIcons set.
   */
  icon: string;
  /**
   * Lower comes first. The numbers leave gaps, so a sound from the server can be placed between
   * two known ones, as 45 would fall between "oceanWaves" at 40 and "fireplace" at 50.
   */
  sortOrder: number;
  /** Evens out a loud recording, 0.05 to 1. */
  outputMultiplier: number;
}

const { sounds } = appStrings.ambientAudio;

/** They need no download. */
export const bundledAmbientSounds: readonly AmbientSound[] = [
  sound("windowRain", "nature", "#5B7E95", "weather-pouring", 10, sounds.windowRain),
  sound("forestBreeze", "nature", "#5F8467", "weather-windy", 20, sounds.forestBreeze),
  sound("gentleStream", "nature", "#3F8191", "water", 30, sounds.gentleStream),
  sound("brownNoise", "masking", "#776C82", "waveform", 110, sounds.brownNoise),
];

export const gamma40HzSoundId = "ambient-3302";
export const beta14HzSoundId = "ambient-3303";
export const alpha10HzSoundId = "ambient-3306";

/** Fills in what the server's list leaves out about a sound that the app knows. */
export const knownDownloadableSounds: readonly AmbientSound[] = [
  sound("oceanWaves", "nature", "#3F6F91", "waves", 40, sounds.oceanWaves),
  sound("fireplace", "nature", "#A86145", "fireplace", 50, sounds.fireplace),
  sound("pinkNoise", "masking", "#9A7A86", "sine-wave", 120, sounds.pinkNoise),
  sound("quietCabin", "masking", "#667C8F", "airplane", 130, sounds.quietCabin),
  sound("coffeeShop", "places", "#9A7358", "coffee", 210, sounds.coffeeShop),
  sound("quietClock", "places", "#6F7A68", "clock-outline", 220, sounds.quietClock),
  sound("warmPad", "music", "#8A6E9E", "music", 310, sounds.warmPad),
  sound(gamma40HzSoundId, "brainwaves", "#5F8A9A", "waves", 300, sounds.gamma40Hz),
  sound(beta14HzSoundId, "brainwaves", "#5F8A9A", "waves", 301, sounds.beta14Hz),
  sound(alpha10HzSoundId, "brainwaves", "#5F8A9A", "waves", 302, sounds.alpha10Hz),
  sound("softBeat", "music", "#7C69A8", "metronome", 320, sounds.softBeat),
  sound("eveningPiano", "music", "#708A83", "piano", 330, sounds.eveningPiano),
];

/**
 * Must stay a function declaration: the lists above call it while the module loads, before a const
 * at this place would have its value. The multiplier of 1 leaves the loudness as it is unless the
 * catalog gives another.
 */
function sound(
  id: string,
  category: AmbientSoundCategory,
  color: string,
  icon: string,
  sortOrder: number,
  title: string,
): AmbientSound {
  return { id, title, category, color, icon, sortOrder, outputMultiplier: 1 };
}

/**
 * Searches the downloadable sounds only, so a bundled id such as "windowRain" gives null.
 */
export function getKnownDownloadableSound(id: string): AmbientSound | null {
  return knownDownloadableSounds.find((known) => known.id === id) ?? null;
}

export function isAmbientSoundCategory(value: unknown): value is AmbientSoundCategory {
  return ambientSoundCategories.includes(value as AmbientSoundCategory);
}

export const fallbackAmbientSoundIcon = "music-note";

/** A name from outside is taken only when the icon set has it. */
export function resolveAmbientSoundIcon(name: unknown, fallback = fallbackAmbientSoundIcon): string {
  // The own-property test matters: "constructor" has the right form and would otherwise be found
  // on any object. The fallback is returned unchecked, so it has to be a name that the set has.
  const isKnown =
    typeof name === "string" &&
    /^[a-z0-9-]{1,80}$/.test(name) &&
    Object.hasOwn(MaterialCommunityIcons.glyphMap, name);
  return isKnown ? name : fallback;
}

/** Only one brainwave plays at a time: the ones that the chosen sound turns off. */
export function getReplacedBrainwaveIds(
  chosenId: string,
  active: ActiveSounds,
  list: readonly AmbientSound[],
): string[] {
  // Categories come from the list, since the mix holds only ids. An active id that the list
  // doesn't have is therefore never turned off here.
  const brainwaves = new Set(list.filter(({ category }) => category === "brainwaves").map(({ id }) => id));
  if (!brainwaves.has(chosenId)) return [];
  // With "ambient-3306" and "windowRain" on, choosing "ambient-3302" gives ["ambient-3306"]; the
  // rain plays on. Nothing is changed here: the caller turns the ids off.
  return Object.keys(active).filter((id) => id !== chosenId && active[id] && brainwaves.has(id));
}
