/*
 * Turns an unknown value into a location that is complete, or into null when a single field is
 * bad. Fields it does not know are left behind.
 */
import { asFields, asFinite, asOneOf, asString } from "@/core/parse";
import { validTimeZone } from "./civilDay";

export interface PrayerLocation {
  /** "geonames:" and the city's number, or "device". */
  id: string;
  label: string;
  latitude: number;
  longitude: number;
  timeZone: string;
  /** "ZZ" when the country is not known. */
  countryCode: string;
  source: "device" | "city";
}

export function parsePrayerLocation(value: unknown): PrayerLocation | null {
  const fields = asFields(value);
  if (!fields) return null;
  const id = asString(fields.id);
  const label = asString(fields.label);
  const latitude = asDegrees(fields.latitude, 90);
  const longitude = asDegrees(fields.longitude, 180);
  const countryCode = asString(fields.countryCode);
  const source = asOneOf(fields.source, ["device", "city"] as const);
  const { timeZone } = fields;
  // Only the length is limited here, so an empty id passes.
  if (id === null || id.length > 100) return null;
  // The length is taken before trimming: 180 letters after a space make 181 and are refused,
  // though the trimmed label would fit.
  if (label === null || label.length > 180 || label.trim() === "") return null;
  if (latitude === null || longitude === null || !validTimeZone(timeZone)) return null;
  if (countryCode === null || !/^[A-Z]{2}$/.test(countryCode) || source === null) return null;
  return { id, label: label.trim(), latitude, longitude, timeZone, countryCode, source };
}

/**
 * The limit itself is allowed on both sides: for latitude 90 and -90 pass, and 90.5 gives null.
 */
function asDegrees(value: unknown, most: number): number | null {
  const degrees = asFinite(value);
  return degrees !== null && Math.abs(degrees) <= most ? degrees : null;
}
