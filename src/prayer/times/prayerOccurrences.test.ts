/*
 * Checks the computed prayer times against a separate calculation of the sun's height, and the
 * days they are filed under against the calendar of each place. `timesOn` picks one day's times
 * out of the occurrences, and `expectSunAt` holds a time against `sunHeight`. The remaining tests
 * cover what the sun does not decide: fixed intervals, Ramadan, the user's minutes and prayers
 * without a time.
 */
import { places, testPreferences } from "../testPlaces";
import type { PrayerLocation } from "./prayerLocation";
import { prayerOccurrences } from "./prayerOccurrences";
import type { PrayerId, PrayerPreferences } from "./prayerPreferences";

const MINUTE = 60_000;
const RADIANS = Math.PI / 180;

function timesOn(day: string, change: Partial<PrayerPreferences>) {
  // At midnight UTC the place may still be on the day before, as Honolulu is. Its yesterday and
  // three days from its today include the wanted day either way.
  const all = prayerOccurrences(testPreferences(change), Date.parse(`${day}T00:00Z`), 3);
  const entries = all.filter((one) => one.day === day).map(({ prayer, at }) => [prayer, at]);
  // A prayer without a time has no key here, whatever the type says.
  return Object.fromEntries(entries) as Record<PrayerId, number>;
}

/** The sun's height in degrees by the almanac's short formulas, which owe nothing to the calculator. */
function sunHeight(at: number, { latitude, longitude }: PrayerLocation): number {
  // Days, with their fraction, since noon UTC on 1 January 2000, from which the formulas below
  // count.
  const days = (at - Date.UTC(2000, 0, 1, 12)) / 86_400_000;
  const anomaly = (357.529 + 0.98560028 * days) * RADIANS;
  // The sun's place along its yearly path: the mean longitude, corrected by two sine terms for the
  // uneven speed of the orbit.
  const along =
    (280.459 + 0.98564736 * days + 1.915 * Math.sin(anomaly) + 0.02 * Math.sin(2 * anomaly)) * RADIANS;
  const tilt = 23.436 * RADIANS;
  const declination = Math.asin(Math.sin(tilt) * Math.sin(along));
  const ascension = Math.atan2(Math.cos(tilt) * Math.sin(along), Math.cos(along));
  // The hour angle: sidereal time at the place less the sun's right ascension. It is zero when the
  // sun stands due south or north at its highest.
  const hour = (280.46062 + 360.98564737 * days + longitude) * RADIANS - ascension;
  const north = latitude * RADIANS;
  return (
    Math.asin(
      Math.sin(north) * Math.sin(declination) + Math.cos(north) * Math.cos(declination) * Math.cos(hour),
    ) / RADIANS
  );
}

/** The sun passes that height within a minute of the time. */
function expectSunAt(height: number, at: number, place: PrayerLocation) {
  // Taking the lower and the higher of the two lets one check serve a rising sun at fajr and a
  // sinking one at isha.
  const around = [sunHeight(at - MINUTE, place), sunHeight(at + MINUTE, place)];
  expect(height).toBeGreaterThan(Math.min(...around));
  expect(height).toBeLessThan(Math.max(...around));
}

// The device stands in Cairo, whose clock changes on 24 April and 29 October.
test.each([
  ["cairo", "2026-04-24", "egyptian", 19.5, 17.5],
  ["cairo", "2026-10-29", "egyptian", 19.5, 17.5],
  ["honolulu", "2026-04-24", "north-america", 15, 15],
  ["auckland", "2026-09-27", "muslim-world-league", 18, 17],
  ["apia", "2026-12-31", "karachi", 18, 18],
  ["mecca", "2026-06-01", "kuwait", 18, 17.5],
] as const)("in %s on %s the times of %s agree with the sun", (name, day, method, dawn, dusk) => {
  const location = places[name];
  // Asr begins when a shadow has grown by one length of its object, or by two for hanafi, beyond
  // its shadow at noon.
  for (const [madhab, shadow] of [
    ["standard", 1],
    ["hanafi", 2],
  ] as const) {
    const times = timesOn(day, { location, method, madhab });
    // Dawn and dusk are given as degrees below the horizon, hence the minus.
    expectSunAt(-dawn, times.fajr, location);
    expectSunAt(-0.833, times.maghrib, location);
    expectSunAt(-dusk, times.isha, location);
    const noonShadow = 1 / Math.tan(sunHeight(times.dhuhr, location) * RADIANS);
    // With the noon sun at 45 degrees the noon shadow is 1, so asr is due at atan(1/2), about 26.6
    // degrees, or atan(1/3), about 18.4, for hanafi. Precision 0 allows less than half a degree of
    // difference.
    expect(sunHeight(times.asr, location)).toBeCloseTo(Math.atan(1 / (shadow + noonShadow)) / RADIANS, 0);
  }
});

test.each([
  ["umm-al-qura", 18.5],
  ["qatar", 18],
] as const)("%s has fajr with the sun %d degrees down, and isha 90 minutes after sunset", (method, dawn) => {
  const { fajr, maghrib, isha } = timesOn("2026-06-01", { location: places.mecca, method });
  expectSunAt(-dawn, fajr, places.mecca);
  expectSunAt(-0.833, maghrib, places.mecca);
  expect(isha - maghrib).toBe(90 * MINUTE);
});

// Singapore rounds up where the others take the nearest minute.
test.each([
  ["dubai", 18.2, 18.2, 3, 0],
  ["singapore", 20, 18, 0, 0.5],
] as const)("%s agrees with the sun, apart from its own margins", (method, dawn, dusk, afterSunset, late) => {
  // Rounding up adds between nothing and a whole minute, so taking off half a minute leaves an
  // error of at most half a minute, well inside what `expectSunAt` allows.
  const times = timesOn("2026-06-01", { location: places.mecca, method });
  expectSunAt(-dawn, times.fajr - late * MINUTE, places.mecca);
  expectSunAt(-0.833, times.maghrib - (afterSunset + late) * MINUTE, places.mecca);
  expectSunAt(-dusk, times.isha - late * MINUTE, places.mecca);
});

// The committee's twilight at midwinter: 75 minutes, and 28.65 (dawn) or 25.6 (dusk) more for 55 degrees of latitude.
test("moonsighting goes by the committee's seasonal twilight where that is shorter than 18 degrees", () => {
  // Only the latitude changes; longitude and time zone remain those of Tromsø.
  const location = { ...places.tromso, latitude: 50 };
  const { fajr, maghrib, isha } = timesOn("2026-12-21", { location, method: "moonsighting" });
  // At latitude 50 dawn gets 75 + 28.65 × 50 / 55, about 101 minutes, and dusk about 98.
  const twilight = (at55: number) => (75 + (at55 * location.latitude) / 55) * MINUTE;
  // Adding the twilight to fajr must land on sunrise, as taking it from isha must land on sunset.
  expectSunAt(-0.833, fajr + twilight(28.65), location);
  expectSunAt(-0.833, maghrib - 3 * MINUTE, location);
  expectSunAt(-0.833, isha - twilight(25.6), location);
});

test.each(["honolulu", "auckland", "suva", "apia"] as const)(
  "in %s every day of a year has its own dhuhr",
  (name) => {
    const location = places[name];
    const year = prayerOccurrences(
      testPreferences({ location, prayers: ["dhuhr"] }),
      Date.UTC(2026, 0, 1),
      365,
    );
    // Swedish dates are written as YYYY-MM-DD, the same form as `day`.
    const calendar = new Intl.DateTimeFormat("sv", { timeZone: location.timeZone });
    // The 365 days are counted from the place's today, and its yesterday comes on top.
    expect(year).toHaveLength(366);
    expect(year.filter(({ at, day }) => calendar.format(at) !== day)).toEqual([]);
  },
);

test("the days are counted from the place's today, not the device's", () => {
  // At 08:00 UTC it is still 22:00 on 28 February in Honolulu, but already 10:00 on 1 March in
  // Cairo, so the lists start a day apart.
  const ids = (location: PrayerLocation) =>
    prayerOccurrences(
      testPreferences({ location, prayers: ["asr"] }),
      Date.parse("2026-03-01T08:00Z"),
      2,
    ).map(({ id }) => id);
  expect(ids(places.honolulu)).toEqual(["2026-02-27:asr", "2026-02-28:asr", "2026-03-01:asr"]);
  expect(ids(places.cairo)).toEqual(["2026-02-28:asr", "2026-03-01:asr", "2026-03-02:asr"]);
});

// Ramadan of 1447 runs from 18 February to 19 March.
test.each(["mecca", "auckland", "apia"] as const)(
  "in %s Umm al-Qura's isha is later for just the days of Ramadan",
  (name) => {
    // The day before Ramadan, its first and last days, and the day after.
    const waits = ["2026-02-17", "2026-02-18", "2026-03-19", "2026-03-20"].map((day) => {
      const { maghrib, isha } = timesOn(day, { location: places[name], method: "umm-al-qura" });
      return (isha - maghrib) / MINUTE;
    });
    expect(waits).toEqual([90, 120, 120, 90]);
  },
);

test("the user's minutes come on top of the method's own", () => {
  const plain = timesOn("2026-03-02", { method: "dubai" });
  const adjustments = { fajr: -30, dhuhr: 5, asr: 0, maghrib: 2, isha: 30 };
  const moved = timesOn("2026-03-02", { method: "dubai", adjustments });
  for (const [prayer, minutes] of Object.entries(adjustments) as [PrayerId, number][]) {
    // Dubai's own margins are in both times and cancel out, which leaves the user's minutes alone,
    // at both limits and at zero.
    expect(moved[prayer] - plain[prayer]).toBe(minutes * MINUTE);
  }
});

test("under the midnight sun the prayers that have no time are left out", () => {
  // Fajr, maghrib and isha need a sun that sets, while dhuhr and asr go by its height in the day.
  expect(Object.keys(timesOn("2026-06-21", { location: places.tromso }))).toEqual(["dhuhr", "asr"]);
});
