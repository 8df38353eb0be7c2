/*
 * Defines what the user can choose about prayers, the values for a new user, and the way back from
 * an unknown value to valid preferences. Parsing is all or nothing: each part is checked by
 * itself, and a single bad one makes the whole result null.
 */
import { asArray, asBoolean, asFields, asInteger, asOneOf } from "@/core/parse";
import { parsePrayerLocation, type PrayerLocation } from "./prayerLocation";
import { type PrayerMethod, prayerMethods } from "./prayerMethods";

/**
 * This order is also the order of a parsed `prayers` list.
 */
export const prayerIds = ["fajr", "dhuhr", "asr", "maghrib", "isha"] as const;
export const prayerMadhabs = ["standard", "hanafi"] as const;
export const MAX_PRAYER_ADJUSTMENT = 30;

export type PrayerId = (typeof prayerIds)[number];
export type PrayerMadhab = (typeof prayerMadhabs)[number];
/** Minutes added to each computed time. */
export type PrayerAdjustments = Record<PrayerId, number>;

export interface PrayerPreferences {
  enabled: boolean;
  notificationsEnabled: boolean;
  /**
   * Null until a place is chosen; without one there are no occurrences, even when `enabled` is
   * true.
   */
  location: PrayerLocation | null;
  prayers: readonly PrayerId[];
  method: PrayerMethod;
  madhab: PrayerMadhab;
  adjustments: PrayerAdjustments;
}

/**
 * Builds new objects at each call, so changing one result leaves the others as they were.
 */
export function newPrayerPreferences(): PrayerPreferences {
  return {
    enabled: false,
    notificationsEnabled: false,
    location: null,
    prayers: [...prayerIds],
    method: "muslim-world-league",
    madhab: "standard",
    adjustments: { fajr: 0, dhuhr: 0, asr: 0, maghrib: 0, isha: 0 },
  };
}

/**
 * One object shared by all who import it, and a spread copies only its top level: `adjustments`
 * and `prayers` stay shared.
 */
export const defaultPrayerPreferences = newPrayerPreferences();

export function parsePrayerPreferences(value: unknown): PrayerPreferences | null {
  const fields = asFields(value);
  if (!fields) return null;
  const enabled = asBoolean(fields.enabled);
  const notificationsEnabled = asBoolean(fields.notificationsEnabled);
  const location = parsePrayerLocation(fields.location);
  const prayers = parsePrayers(fields.prayers);
  const method = asOneOf(fields.method, prayerMethods);
  const madhab = asOneOf(fields.madhab, prayerMadhabs);
  const adjustments = parseAdjustments(fields.adjustments);
  // Compared with null because false is a valid answer.
  if (enabled === null || notificationsEnabled === null) return null;
  // The location parser answers null for a bad place and for none, so the raw field has to tell
  // them apart.
  if (!location && fields.location !== null) return null;
  if (!prayers || !method || !madhab || !adjustments) return null;
  return { enabled, notificationsEnabled, location, prayers, method, madhab, adjustments };
}

function parsePrayers(value: unknown): PrayerId[] | null {
  // What is not an array counts as an empty list, which is refused below.
  const given = asArray(value) ?? [];
  // Filtering the known ids puts the list in order: ["isha", "fajr"] becomes ["fajr", "isha"].
  const prayers = prayerIds.filter((prayer) => given.includes(prayer));
  // An unknown or repeated id makes the given list the longer one.
  return prayers.length > 0 && prayers.length === given.length ? prayers : null;
}

function parseAdjustments(value: unknown): PrayerAdjustments | null {
  const fields = asFields(value);
  const entries = prayerIds.map((prayer) => [
    prayer,
    asInteger(fields?.[prayer], -MAX_PRAYER_ADJUSTMENT, MAX_PRAYER_ADJUSTMENT),
  ]);
  // Zero is a valid adjustment, so only null counts as bad. Without a record to read from, all
  // five are null and the result is too.
  return entries.every(([, minutes]) => minutes !== null) ? Object.fromEntries(entries) : null;
}
