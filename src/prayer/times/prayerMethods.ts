/** In the order in which the user is offered them. */
export const prayerMethods = [
  "muslim-world-league",
  "egyptian",
  "umm-al-qura",
  "karachi",
  "north-america",
  "dubai",
  "kuwait",
  "qatar",
  "singapore",
  "moonsighting",
] as const;

export type PrayerMethod = (typeof prayerMethods)[number];

/**
 * No country stands under two methods; if one did, the earlier in `prayerMethods` would win.
 */
const COUNTRIES: Partial<Record<PrayerMethod, readonly string[]>> = {
  "umm-al-qura": ["SA"],
  egyptian: ["EG", "PS", "JO", "SY", "LB", "LY", "SD"],
  karachi: ["PK", "AF", "BD", "IN"],
  dubai: ["AE"],
  kuwait: ["KW"],
  qatar: ["QA"],
  singapore: ["SG", "MY", "ID"],
  "north-america": ["US", "CA"],
};

/**
 * "MY" gives "singapore", while "ZZ" is in no list and gets the fallback. "moonsighting" has no
 * countries, so it is never recommended.
 */
export function recommendedPrayerMethod(countryCode: string): PrayerMethod {
  return prayerMethods.find((method) => COUNTRIES[method]?.includes(countryCode)) ?? "muslim-world-league";
}
