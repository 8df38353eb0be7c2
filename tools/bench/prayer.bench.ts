/*
 * Times the city search and the prayer times on a stored list of cities. One index, parsed at the
 * start, serves the later searches and finds the city whose times are computed.
 */
import { readFileSync } from "node:fs";
import { parseCityIndex } from "@/prayer/cities/cityIndex";
import { prayerOccurrences } from "@/prayer/times/prayerOccurrences";
import { defaultPrayerPreferences } from "@/prayer/times/prayerPreferences";
import { print, time } from "./figures";

const text = readFileSync("tests/servers/prayer/cities.json", "utf8");
const index = parseCityIndex(text)!;
const ms = (value: number) => `${value.toFixed(1)} ms`;

console.log(`\nPrayer times: ${index.cities.length.toLocaleString("en")} cities`);
// Each run parses the text anew, so the figure holds the parsing as well as the search.
print(
  "from the stored text to the first match (aim: 400 ms)",
  ms(await time(5, () => parseCityIndex(text)!.search("القاهرة"))),
);
for (const [name, query] of [
  ["a city", "cairo"],
  ["no match", "لاشيءهنا"],
  ["no match, after a word that most have", "ا zzzz"],
] as const) {
  print(`a later search: ${name} (aim: 10 ms)`, ms(await time(21, () => index.search(query))));
}

const location = index.search("مكة")[0]!;
/**
 * The overrides come after the defaults, or the defaults would win.
 */
const preferences = { ...defaultPrayerPreferences, enabled: true, location, method: "umm-al-qura" as const };
print("nine days of times", ms(await time(21, () => prayerOccurrences(preferences, Date.now()))));
