import { asArray, parseJson } from "@/core/parse";
import { foldText, foldTexts } from "@/core/texts/foldText";
import type { PrayerLocation } from "../times/prayerLocation";
import countryNames from "./countryNames.json";

export type CityRow = [
  id: string,
  name: string,
  arabicName: string,
  latitude: number,
  longitude: number,
  countryCode: string,
  timeZone: string,
];

export interface CityIndex {
  cities: readonly PrayerLocation[];
  search(query: string): PrayerLocation[];
}

const MOST_MATCHES = 60;
const COUNTRIES = new Map<string, string>(Object.entries(countryNames));

/** Null unless the text is a list of cities with no row out of shape. */
export function parseCityIndex(text: string): CityIndex | null {
  const rows = asArray(parseJson(text));
  return rows?.length && rows.every(isCityRow) ? createCityIndex(rows) : null;
}

function createCityIndex(rows: readonly CityRow[]): CityIndex {
  const cities = rows.map(toCity);
  // At once, while the list is known to be loading: later it would hold up the first letter typed.
  const keys = foldTexts(
    cities.map(({ label, countryCode }, at) => `${label} ${rows[at]![1]} ${countryCode}`),
  );

  function search(query: string): PrayerLocation[] {
    const words = foldText(query).split(/\s+/).filter(Boolean);
    const [first] = words;
    if (first === undefined) return cities.slice(0, MOST_MATCHES);
    const matches: PrayerLocation[] = [];
    for (let at = 0; at < keys.length && matches.length < MOST_MATCHES; at += 1) {
      const key = keys[at]!;
      // Most keys fail at the first word, and are spared the dearer test.
      if (key.includes(first) && words.every((word) => key.includes(word))) matches.push(cities[at]!);
    }
    return matches;
  }

  return { cities, search };
}

function isCityRow(row: unknown): row is CityRow {
  return (
    Array.isArray(row) &&
    row.length === 7 &&
    typeof row[0] === "string" &&
    typeof row[1] === "string" &&
    typeof row[2] === "string" &&
    Number.isFinite(row[3]) &&
    Number.isFinite(row[4]) &&
    typeof row[5] === "string" &&
    typeof row[6] === "string"
  );
}

function toCity([id, name, arabicName, latitude, longitude, countryCode, timeZone]: CityRow): PrayerLocation {
  const label = `${arabicName || name} · ${COUNTRIES.get(countryCode) ?? countryCode}`;
  return { id: `geonames:${id}`, label, latitude, longitude, timeZone, countryCode, source: "city" };
}
