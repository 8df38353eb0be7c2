/*
 * Stores the prayer preferences as one record with a version number, and passes what it reads
 * through the preferences' own parser before handing it out.
 */
import { asFields } from "@/core/parse";
import { createStrictRecord } from "@/core/storage/record";
import {
  newPrayerPreferences,
  parsePrayerPreferences,
  type PrayerPreferences,
} from "./times/prayerPreferences";

export const PRAYER_STORAGE_KEY = "@ostrel/prayer-reminders/v1";

const record = createStrictRecord<PrayerPreferences>({
  key: PRAYER_STORAGE_KEY,
  invalidCode: "invalid_prayer_storage",
  empty: newPrayerPreferences,
  // Another version or missing preferences give null, while version 1 with preferences that do not
  // parse throws; neither case is answered with new preferences here.
  parse(stored) {
    const fields = asFields(stored);
    if (fields?.version !== 1 || !("preferences" in fields)) return null;
    const preferences = parsePrayerPreferences(fields.preferences);
    if (!preferences) throw new Error("invalid_prayer_preferences");
    return preferences;
  },
  serialize: (preferences) => ({ version: 1, preferences }),
});

export const loadPrayerPreferences = record.read;
/** Saves land in the order in which they were asked for. */
export const savePrayerPreferences = record.write;
