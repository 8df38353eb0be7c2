// The Arabic names of the countries, which the phone's engine does not have.
import { writeFileSync } from "node:fs";

const regions = new Intl.DisplayNames("ar", { type: "region", fallback: "none" });
const letters = [..."ABCDEFGHIJKLMNOPQRSTUVWXYZ"];
const UNKNOWN_REGION = "ZZ";

const names = letters
  .flatMap((first) => letters.map((second) => first + second))
  .filter((code) => code !== UNKNOWN_REGION && regions.of(code))
  .map((code) => [code, regions.of(code)]);

const file = new URL("../../src/prayer/cities/countryNames.json", import.meta.url);
writeFileSync(file, `${JSON.stringify(Object.fromEntries(names), null, 2)}\n`);
console.log(`${names.length} countries`);
