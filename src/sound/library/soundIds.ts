import { bundledSoundSources } from "./bundledSoundSources";

/** Every id that is stored or received must pass it. "constructor" would be found in every map. */
export function isSafeSoundId(value: unknown): value is string {
  return typeof value === "string" && /^[A-Za-z][A-Za-z0-9_-]{2,63}$/.test(value) && !(value in {});
}

export function isBundledSoundId(id: string): boolean {
  return Object.hasOwn(bundledSoundSources, id);
}

/** Null where nothing took the sound's place. */
const RETIRED_IDS: Readonly<Record<string, string | null>> = {
  alphaWaves: "ambient-3306",
  campfire: "fireplace",
  flute: "eveningPiano",
  gammaWaves: "ambient-3306",
  lofiBeats: "softBeat",
  rain: "windowRain",
  tickingClock: "quietClock",
  jazz: null,
  keyboardTyping: null,
};

export function isRetiredSoundId(id: string): boolean {
  return Object.hasOwn(RETIRED_IDS, id);
}

/** Ids of earlier versions become today's; each stands once, at its first place. */
export function migrateSoundIds(ids: readonly string[]): string[] {
  const current = ids.map((id) => (isRetiredSoundId(id) ? RETIRED_IDS[id]! : id));
  return [...new Set(current.filter((id) => id !== null))];
}
