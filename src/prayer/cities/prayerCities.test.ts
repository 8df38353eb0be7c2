import { FileError, files } from "@/platform/files.fake";
import { CONTENT_ROOT } from "@tests/servers/route";
import appMedia from "@tests/servers/services/appMedia";
import uploads from "@tests/servers/services/uploads";
import { standInForEachTest, standInSettings } from "@tests/servers/standInForEachTest";
import { parsePrayerLocation } from "../times/prayerLocation";
import { parseCityIndex } from "./cityIndex";

const servers = standInForEachTest();

const DOWNLOAD = "GET /wp-content/uploads/*";
const CATALOG = `GET ${CONTENT_ROOT}/app-media`;
/**
 * In the order of `CityRow`. The empty Arabic name makes the label fall back to the Latin one.
 */
const istanbul = ["1", "Istanbul", "", 41, 29, "TR", "Europe/Istanbul"];

let cities: typeof import("./prayerCities");
const labels = (query: string) => cities.searchPrayerCities(query).map(({ label }) => label);

function startApp() {
  jest.resetModules();
  // The server and the files outlast it.
  jest.doMock("@/core/settings", () => standInSettings);
  jest.doMock("@/platform/files", () => ({ files, FileError }));
  // Has to be a `require` after the mocks above: an import at the top would be bound before them.
  cities = require("./prayerCities");
}

beforeEach(() => {
  files.reset();
  // The fake's downloads come from the stand-in here.
  const { download } = files;
  // Fetches the bytes first and lays them where the fake looks for them. The original was taken
  // out above, since `files.download` would now call this function again.
  jest.spyOn(files, "download").mockImplementation(async (address, ...rest) => {
    files.downloads.set(address, { body: new Uint8Array(await (await fetch(address)).arrayBuffer()) });
    return download(address, ...rest);
  });
  startApp();
});
afterEach(() => jest.restoreAllMocks());

test("the list is downloaded once, and searched in Arabic and Latin letters with the server gone", async () => {
  expect(await cities.loadPrayerCities()).toBe(false);
  expect(await Promise.all([cities.ensurePrayerCities(), cities.ensurePrayerCities()])).toEqual([true, true]);
  // Both calls ran at once and had to share a single download.
  expect(servers.received(DOWNLOAD)).toHaveLength(1);

  await servers.stop();
  // With the server stopped and memory empty, the list can come from the stored file alone.
  startApp();
  expect(await cities.ensurePrayerCities()).toBe(true);

  for (const query of ["القاهرة", "cairo", "مصر", " EG  القَاهِرَة "])
    expect(labels(query)[0]).toBe("القاهرة · مصر");
  // Typed without the hamza that the name has; the next one ends in another form of its last
  // letter.
  expect(labels("الاسكندرية")[0]).toBe("الإسكندرية · مصر");
  expect(labels("دبى")[0]).toMatch(/^دبي/);
  expect(labels("عمان الأردن")[0]).toBe("عمّان · الأردن");
  expect(labels("الخرطوم")[0]).toBe("الخرطوم · السودان");
  expect(labels("")).toHaveLength(60);
  expect(labels("a")).toHaveLength(60);
  // Each word matches some city, but no city has both.
  expect(labels("cairo لبنان")).toEqual([]);
  expect(cities.findPrayerCity("geonames:360630")).toMatchObject({
    timeZone: "Africa/Cairo",
    countryCode: "EG",
  });
  expect(cities.searchPrayerCities("").every(parsePrayerLocation)).toBe(true);
});

test.each<[string, () => unknown]>([
  ["no server", () => servers.stop()],
  ["no entry", () => servers.service(appMedia).withdraw("prayerCities")],
  [
    "a wrong digest",
    () => {
      const url = `${servers.origin}/wp-content/uploads/media/prayerCities-2.json`;
      const bytes = Buffer.from(JSON.stringify([istanbul]));
      servers.service(appMedia).offer("prayerCities", bytes, "json");
      // The size is true to the file, so it gives no reason to refuse it.
      const prayerCities = { url, bytes: bytes.length, sha256: "0".repeat(64), version: 2 };
      servers.on(CATALOG, () => ({ schemaVersion: 1, media: { prayerCities } }));
    },
  ],
  [
    "one short row",
    () =>
      servers
        .service(appMedia)
        .offer("prayerCities", Buffer.from(JSON.stringify([istanbul, istanbul.slice(1)])), "json"),
  ],
])("with %s there is no list", async (_, spoil) => {
  await spoil();
  expect(await cities.ensurePrayerCities()).toBe(false);
  expect(labels("")).toEqual([]);
});

test("a newly stored version takes the place of the one in memory", async () => {
  // Required after `startApp`, so it is the same copy that the cities module listens to.
  const media: typeof import("@/core/media/remoteMedia") = require("@/core/media/remoteMedia");
  await cities.ensurePrayerCities();
  const upload = servers.service(uploads).add("next.json", Buffer.from(JSON.stringify([istanbul])));
  await media.downloadRemoteMedia("prayerCities", { ...upload, version: 2 }).promise;
  // Storing the file drops the list in memory; the next load reads the new one.
  expect(cities.prayerCitiesLoaded()).toBe(false);
  await cities.loadPrayerCities();
  expect(labels("")).toEqual(["Istanbul · تركيا"]);
});

test("neither a Turkish device nor an odd row leads a search astray", () => {
  // Lowers "Istanbul" to "ıstanbul", as a Turkish device would; a search relying on it would miss
  // "istanbul".
  jest.spyOn(String.prototype, "toLocaleLowerCase").mockImplementation(function (this: string) {
    return this.replace(/I/g, "ı").toLowerCase();
  });
  // The line break in the first name must not shift the search keys against their cities. The
  // unknown country code stands in the label as it is.
  const index = parseCityIndex(JSON.stringify([["0", "Two\nLines", "", 0, 0, "QQ", "UTC"], istanbul]))!;
  expect(index.search("istanbul").map(({ id }) => id)).toEqual(["geonames:1"]);
  expect(index.cities[0]!.label).toBe("Two\nLines · QQ");
});
