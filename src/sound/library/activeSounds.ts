import { clamp } from "@/core/clamp";
import { bundledSoundSources } from "./bundledSoundSources";

/** The mix: a sound is on when its value is true. */
export type ActiveSounds = Readonly<Record<string, boolean>>;

/** Each from 0.05 to 1. */
export type SoundLevels = Readonly<Record<string, number>>;

export const maximumSimultaneousAmbientSounds = 4;
export const defaultAmbientSoundLevel = 0.6;

export function clampSoundLevel(level: number): number {
  return clamp(level, 0.05, 1);
}

const bundledIds = Object.keys(bundledSoundSources);

export function createInactiveSounds(ids: readonly string[] = bundledIds): ActiveSounds {
  return Object.fromEntries(ids.map((id) => [id, false]));
}

export function createActiveSounds(ids: readonly string[]): ActiveSounds {
  return Object.fromEntries(ids.map((id) => [id, true]));
}

export function getActiveIds(active: ActiveSounds): string[] {
  return Object.keys(active).filter((id) => active[id]);
}

/** Over exactly the listed ids. Of too many sounds the first in the list stay on. */
export function normalizeActiveSounds(
  active: ActiveSounds,
  ids: readonly string[] = bundledIds,
): ActiveSounds {
  const kept = ids.filter((id) => active[id]).slice(0, maximumSimultaneousAmbientSounds);
  return { ...createInactiveSounds(ids), ...createActiveSounds(kept) };
}
