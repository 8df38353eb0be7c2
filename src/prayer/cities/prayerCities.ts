import { createShared } from "@/core/async/shared";
import {
  downloadRemoteMedia,
  fetchRemoteMediaCatalog,
  onRemoteMediaStored,
  readLocalRemoteText,
  remoteMediaDownload,
} from "@/core/media/remoteMedia";
import type { PrayerLocation } from "../times/prayerLocation";
import { type CityIndex, parseCityIndex } from "./cityIndex";

const KEY = "prayerCities";

let index: CityIndex | null = null;

onRemoteMediaStored((key) => {
  if (key === KEY) index = null;
});

/** Reads the stored list into memory; false when there is none that can be used. */
export const loadPrayerCities = createShared(async (): Promise<boolean> => {
  if (index) return true;
  const text = await readLocalRemoteText(KEY);
  index = text === null ? null : parseCityIndex(text);
  return index !== null;
});

/** Loads the list, and downloads it first where it has to. */
export async function ensurePrayerCities(): Promise<boolean> {
  if (await loadPrayerCities()) return true;
  try {
    let download = remoteMediaDownload(KEY);
    if (!download) {
      const item = (await fetchRemoteMediaCatalog())[KEY];
      if (!item) return false;
      download = downloadRemoteMedia(KEY, item);
    }
    await download.promise;
  } catch {
    return false;
  }
  return loadPrayerCities();
}

export function prayerCitiesLoaded(): boolean {
  return index !== null;
}

export function getPrayerCities(): readonly PrayerLocation[] {
  return index?.cities ?? [];
}

export function findPrayerCity(id: string): PrayerLocation | undefined {
  return index?.cities.find((city) => city.id === id);
}

/** The first 60 cities that have every word in their names or in their country's name or code. */
export function searchPrayerCities(query: string): PrayerLocation[] {
  return index?.search(query) ?? [];
}
