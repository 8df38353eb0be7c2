/*
 * Gathers flowers and cycle memories one at a time, where the ordinary parser would reject the
 * garden as a whole. The head is parsed with an empty plant list, so no broken flower can fail it,
 * and the sound flowers are merged in afterwards.
 */
import { asArray, asFields, parseJson } from "@/core/parse";
import type { KeyValueStore } from "@/platform/keyValue";
import { mergeGardenBackup } from "./gardenBackup";
import { type GrowthState, initialGrowthState } from "./growthState";
import { GROWTH_STORAGE_KEY, LEGACY_GROWTH_STORAGE_KEY } from "./growthStorage";
import { isCycleMemory, isGrowthPlant, parseGrowthValue } from "./parseGrowthState";

const DAMAGED_PREFIX = "@vererazu/focus-growth/damaged";

/**
 * What can still be read of a damaged garden. The pieces are found by their keys, since the head may
 * be what is damaged. Each text that is not taken over whole is first put aside under another key.
 */
export async function salvageGrowth(storage: KeyValueStore, now: number): Promise<GrowthState> {
  const keys = (await storage.allKeys()).filter((key) => key.startsWith(GROWTH_STORAGE_KEY));
  const texts = await storage.multiGet([...keys, LEGACY_GROWTH_STORAGE_KEY]);
  const valueOf = (key: string) => parseJson(texts.get(key) ?? "");
  const [plantKeys, cycleKeys] = ["/plants/", "/cycles/"].map((kind) =>
    keys.filter((key) => key.includes(kind)),
  ) as [string[], string[]];

  const hasHead = keys.includes(GROWTH_STORAGE_KEY);
  // The legacy garden counts only when there is no head at all; an unreadable head doesn't bring
  // it back.
  const rest = asFields(
    hasHead ? asFields(valueOf(GROWTH_STORAGE_KEY))?.state : valueOf(LEGACY_GROWTH_STORAGE_KEY),
  );
  const plants = [rest?.plants, ...plantKeys.map(valueOf)].flatMap((piece) => asArray(piece) ?? []);
  // The head's cycles come last, so they win when a piece has the same seed.
  const memories = [...cycleKeys.map(valueOf), rest?.cycles]
    .flatMap((piece) => Object.entries(asFields(piece) ?? {}))
    .filter(([seed, memory]) => /^\d+$/.test(seed) && isCycleMemory(memory));

  // Only a list made up wholly of valid flowers needs no copy.
  const damaged = keys.filter((key) => !asArray(valueOf(key))?.every(isGrowthPlant));
  if (damaged.length > 0) {
    // Awaited before returning, because the caller then writes the salvaged garden. With `now` in
    // the key, a later repair doesn't replace these copies.
    await storage.multiSet(damaged.map((key) => [`${DAMAGED_PREFIX}/${now}/${key}`, texts.get(key) ?? ""]));
  }
  const bare = { plants: [], cycles: Object.fromEntries(memories) };
  return mergeGardenBackup(parseEither({ ...rest, ...bare }, { ...initialGrowthState(), ...bare }), {
    plants: plants.filter(isGrowthPlant),
  });
}

/**
 * If the head's own fields fail, the initial ones take their place, and the gathered cycles are
 * kept either way.
 */
function parseEither(value: unknown, fallback: unknown): GrowthState {
  try {
    return parseGrowthValue(value);
  } catch {
    return parseGrowthValue(fallback);
  }
}
