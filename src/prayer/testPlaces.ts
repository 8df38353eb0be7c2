/*
 * Gives the tests fixed places and a complete set of preferences, of which each test changes only
 * what it needs.
 */
import type { PrayerLocation } from "./times/prayerLocation";
import { defaultPrayerPreferences, type PrayerPreferences } from "./times/prayerPreferences";

function place(
  label: string,
  latitude: number,
  longitude: number,
  timeZone: string,
  countryCode: string,
): PrayerLocation {
  return { id: label, label, latitude, longitude, timeZone, countryCode, source: "city" };
}

/**
 * Auckland, Suva and Apia share the calendar day west of the date line though Apia's longitude is
 * negative; Honolulu is a day behind for most of the day. Tromsø has midnight sun.
 */
export const places = {
  cairo: place("Cairo", 30.06263, 31.24967, "Africa/Cairo", "EG"),
  mecca: place("Mecca", 21.42664, 39.82563, "Asia/Riyadh", "SA"),
  honolulu: place("Honolulu", 21.30694, -157.85833, "Pacific/Honolulu", "US"),
  auckland: place("Auckland", -36.84853, 174.76349, "Pacific/Auckland", "NZ"),
  suva: place("Suva", -18.14161, 178.44149, "Pacific/Fiji", "FJ"),
  apia: place("Apia", -13.83333, -171.76666, "Pacific/Apia", "WS"),
  tromso: place("Tromsø", 69.6489, 18.95508, "Europe/Oslo", "NO"),
};

/** Everything on, in Cairo. */
export function testPreferences(change: Partial<PrayerPreferences> = {}): PrayerPreferences {
  // The change is spread last and replaces whole fields: given `adjustments` must name all five
  // prayers.
  return {
    ...defaultPrayerPreferences,
    enabled: true,
    notificationsEnabled: true,
    location: places.cairo,
    method: "egyptian",
    ...change,
  };
}
