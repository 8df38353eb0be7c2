import { createQueue } from "@/core/async/queue";
import { clamp } from "@/core/clamp";
import { asFields, asFinite, parseJson } from "@/core/parse";
import { persistedApiSource } from "@/core/requests/apiSource";
import { keyValueStore } from "@/platform/keyValue";
import { parseQuranRadioCatalog, type QuranRadioCatalog } from "./radioCatalog";

export interface RadioPreferences {
  /** The station that the user started last. */
  stationId: string | null;
  volume: number;
}

export const defaultRadioPreferences: RadioPreferences = { stationId: null, volume: 0.7 };

const enqueue = createQueue();

function keysOf(source: string) {
  const encoded = encodeURIComponent(persistedApiSource(source));
  return {
    catalog: `@vererazu/quran-radio/catalog-v1/${encoded}`,
    preferences: `@vererazu/quran-radio/preferences-v1/${encoded}`,
  };
}

/** Rejects only when the storage can't be read; what is damaged counts as absent. */
export async function loadRadioState(
  source: string,
): Promise<{ catalog: QuranRadioCatalog | null; preferences: RadioPreferences }> {
  const keys = keysOf(source);
  const [catalog, preferences] = await Promise.all([
    keyValueStore.getItem(keys.catalog),
    keyValueStore.getItem(keys.preferences),
  ]);
  return { catalog: parseCatalog(catalog), preferences: parsePreferences(preferences) };
}

export function storeRadioCatalog(source: string, catalog: QuranRadioCatalog): Promise<void> {
  return enqueue(() => keyValueStore.setItem(keysOf(source).catalog, JSON.stringify(catalog)));
}

export function storeRadioPreferences(source: string, preferences: RadioPreferences): Promise<void> {
  return enqueue(() => keyValueStore.setItem(keysOf(source).preferences, JSON.stringify(preferences)));
}

function parseCatalog(text: string | null): QuranRadioCatalog | null {
  try {
    return parseQuranRadioCatalog(parseJson(text ?? ""));
  } catch {
    return null;
  }
}

function parsePreferences(text: string | null): RadioPreferences {
  const fields = asFields(parseJson(text ?? ""));
  const volume = asFinite(fields?.volume);
  const stationId = fields?.stationId;
  if (volume === null || (stationId !== null && typeof stationId !== "string"))
    return defaultRadioPreferences;
  return { stationId, volume: clamp(volume, 0, 1) };
}
