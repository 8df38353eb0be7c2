// This module brings the calculator and the Hijri tables: what runs at the app's start loads it with `import()`.
import { gregorianToHijri } from "@tabby_ai/hijri-converter";
import {
  CalculationMethod,
  type CalculationParameters,
  Coordinates,
  HighLatitudeRule,
  Madhab,
  PrayerTimes,
} from "adhan";
import { type CivilDay, civilDay } from "./civilDay";
import type { PrayerLocation } from "./prayerLocation";
import type { PrayerMethod } from "./prayerMethods";
import { type PrayerId, prayerIds, type PrayerPreferences } from "./prayerPreferences";

export interface PrayerOccurrence {
  /** The day, a colon and the prayer. */
  id: string;
  prayer: PrayerId;
  at: number;
  /** "YYYY-MM-DD" in the place's time zone. */
  day: string;
}

const DAY_MS = 86_400_000;
const RAMADAN = 9;
const RAMADAN_ISHA_MINUTES = 120;

const METHODS: Record<PrayerMethod, () => CalculationParameters> = {
  "muslim-world-league": CalculationMethod.MuslimWorldLeague,
  egyptian: CalculationMethod.Egyptian,
  "umm-al-qura": CalculationMethod.UmmAlQura,
  karachi: CalculationMethod.Karachi,
  "north-america": CalculationMethod.NorthAmerica,
  dubai: CalculationMethod.Dubai,
  kuwait: CalculationMethod.Kuwait,
  qatar: CalculationMethod.Qatar,
  singapore: CalculationMethod.Singapore,
  moonsighting: CalculationMethod.MoonsightingCommittee,
};

/** The chosen prayers of the place's yesterday and of so many days from its today, earliest first. */
export function prayerOccurrences(preferences: PrayerPreferences, now: number, days = 8): PrayerOccurrence[] {
  const { enabled, location } = preferences;
  if (!enabled || !location) return [];
  const today = toDayNumber(civilDay(now, location.timeZone));
  const prayers = prayerIds.filter((prayer) => preferences.prayers.includes(prayer));
  const occurrences: PrayerOccurrence[] = [];
  for (let dayNumber = today - 1; dayNumber < today + days; dayNumber += 1) {
    const day = new Date(dayNumber * DAY_MS).toISOString().slice(0, 10);
    const times = timesOfDay(preferences, location, dayNumber);
    for (const prayer of prayers) {
      const at = times[prayer].getTime();
      // Near the poles some days have no such time.
      if (Number.isFinite(at)) occurrences.push({ id: `${day}:${prayer}`, prayer, at, day });
    }
  }
  return occurrences.sort((a, b) => a.at - b.at);
}

function timesOfDay(
  preferences: PrayerPreferences,
  location: PrayerLocation,
  dayNumber: number,
): PrayerTimes {
  const coordinates = new Coordinates(location.latitude, location.longitude);
  const parameters = METHODS[preferences.method]();
  parameters.madhab = preferences.madhab === "hanafi" ? Madhab.Hanafi : Madhab.Shafi;
  parameters.highLatitudeRule = HighLatitudeRule.recommended(coordinates);
  Object.assign(parameters.adjustments, preferences.adjustments);
  if (preferences.method === "umm-al-qura" && gregorianToHijri(fromDayNumber(dayNumber)).month === RAMADAN) {
    parameters.ishaInterval = RAMADAN_ISHA_MINUTES;
  }
  const times = new PrayerTimes(coordinates, atDeviceNoon(dayNumber), parameters);
  // The calculator goes by the longitude's own day, which is not the calendar's across the date line.
  const daysOff = toDayNumber(civilDay(times.dhuhr.getTime(), location.timeZone)) - dayNumber;
  return daysOff === 0 ? times : new PrayerTimes(coordinates, atDeviceNoon(dayNumber - daysOff), parameters);
}

/** The calculator reads the date by the device's clock, which never changes at noon. */
function atDeviceNoon(dayNumber: number): Date {
  const { year, month, day } = fromDayNumber(dayNumber);
  return new Date(year, month - 1, day, 12);
}

function toDayNumber({ year, month, day }: CivilDay): number {
  return Date.UTC(year, month - 1, day) / DAY_MS;
}

function fromDayNumber(dayNumber: number): CivilDay {
  const date = new Date(dayNumber * DAY_MS);
  return { year: date.getUTCFullYear(), month: date.getUTCMonth() + 1, day: date.getUTCDate() };
}
