/*
 * Feeds the parser one record that needs tidying and many that it must refuse, all made from the
 * same good one.
 */
import { places, testPreferences } from "../testPlaces";
import { parsePrayerPreferences } from "./prayerPreferences";

const good = testPreferences();
const at = (change: object) => ({ location: { ...places.cairo, ...change } });
/**
 * Keeps the other four adjustments good, so only isha's can be the cause of a refusal.
 */
const minutes = (isha: unknown) => ({ adjustments: { ...good.adjustments, isha } });

test("a record comes out in order, trimmed and without strange fields", () => {
  const edge = { id: "", latitude: 90, longitude: -180 };
  const given = {
    ...good,
    ...at({ ...edge, label: " القاهرة ", altitude: 3 }),
    prayers: ["isha", "fajr"],
    adjustments: { ...good.adjustments, fajr: -30, isha: 30, sunrise: 4 },
    colour: "red",
  };
  expect(parsePrayerPreferences(given)).toEqual({
    ...good,
    ...at({ ...edge, label: "القاهرة" }),
    prayers: ["fajr", "isha"],
    adjustments: { ...good.adjustments, fajr: -30, isha: 30 },
  });
  // Null is a valid choice of no place; an undefined location, among the cases below, is not.
  expect(parsePrayerPreferences({ ...good, location: null })?.location).toBeNull();
});

// The case with only fajr chosen shows that all five adjustments are required, also for prayers
// left out.
test.each<object>([
  { enabled: 1 },
  { location: undefined },
  { prayers: [] },
  { prayers: ["fajr", "fajr"] },
  { prayers: ["fajr", "duha"] },
  { method: "tehran" },
  { madhab: "shafi" },
  minutes(31),
  minutes(2.5),
  minutes("2"),
  { ...minutes(undefined), prayers: ["fajr"] },
  at({ id: "x".repeat(101) }),
  at({ label: "  " }),
  at({ label: ` ${"x".repeat(180)}` }),
  at({ latitude: 90.5 }),
  at({ timeZone: "Mars/Olympus" }),
  at({ timeZone: undefined }),
  at({ countryCode: "eg" }),
  at({ source: "map" }),
])("bad record %# is refused whole", (change) => {
  expect(parsePrayerPreferences({ ...good, ...change })).toBeNull();
});
