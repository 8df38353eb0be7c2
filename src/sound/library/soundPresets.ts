/*
 * Defines the ready mixes as a table of sound ids with their levels, joined with their texts by
 * `preset`. The other functions turn a preset into active sounds, and check or update a preset id
 * of unknown type. An old id has to pass through `migrateSoundPresetId` before `isSoundPresetId`,
 * which knows the present ids only.
 */
import { appStrings } from "@/core/texts/appStrings";
import { type ActiveSounds, createActiveSounds, type SoundLevels } from "./activeSounds";
import { alpha10HzSoundId, beta14HzSoundId, gamma40HzSoundId } from "./ambientSounds";

export interface SoundPreset {
  id: string;
  title: string;
  description: string;
  accessibilityLabel: string;
  icon: string;
  levels: SoundLevels;
  /**
   * The keys of `levels`, derived in `preset` so that the two can't disagree.
   */
  soundIds: readonly string[];
}

const texts = appStrings.ambientAudio.presets;

/** The ready mixes, in the order in which they are offered. */
export const soundPresets: readonly SoundPreset[] = [
  preset("kickstart", "rocket-launch-outline", { [beta14HzSoundId]: 0.65, gentleStream: 0.2 }),
  preset("noiseShield", "shield-outline", { brownNoise: 0.5, windowRain: 0.4 }),
  preset("deepWork", "bullseye-arrow", { [gamma40HzSoundId]: 0.65, windowRain: 0.2 }),
  preset("studyReview", "book-open-page-variant-outline", { [alpha10HzSoundId]: 0.6, forestBreeze: 0.2 }),
  preset("quietCompany", "coffee-outline", { coffeeShop: 0.5, windowRain: 0.35 }),
  preset("break", "leaf", { forestBreeze: 0.55, gentleStream: 0.4 }),
];

/**
 * The type of `id` ties each preset to an entry in the texts; an id without one doesn't compile.
 */
function preset(id: keyof typeof texts, icon: string, levels: SoundLevels): SoundPreset {
  const { title, description, accessibility } = texts[id];
  return {
    id,
    title,
    description,
    accessibilityLabel: accessibility,
    icon,
    levels,
    soundIds: Object.keys(levels),
  };
}

export const breakSoundPresetId = "break";
/** The user's own mix. */
export const customSoundPresetId = "custom";
/** What plays beside an exercise. */
export const readinessSoundIds: readonly string[] = ["gentleStream"];

/**
 * Passes on only which sounds are in the mix; their levels stay with the preset.
 */
export function createPresetActiveSounds({ soundIds }: SoundPreset): ActiveSounds {
  return createActiveSounds(soundIds);
}

export function isSoundPresetId(value: unknown): value is string {
  // The user's own mix has no entry in `soundPresets`, so it is compared separately.
  return value === customSoundPresetId || soundPresets.some(({ id }) => id === value);
}

const REPLACED_PRESETS = new Map<unknown, string>([
  ["distractedToday", "kickstart"],
  ["notAlone", "quietCompany"],
  ["raceAgainstTime", "kickstart"],
  ["warmEvening", customSoundPresetId],
]);

export function migrateSoundPresetId(value: unknown): unknown {
  // Whatever isn't in the map comes back unchanged, valid or not: "notAlone" becomes
  // "quietCompany", while a number stays that number.
  return REPLACED_PRESETS.get(value) ?? value;
}
