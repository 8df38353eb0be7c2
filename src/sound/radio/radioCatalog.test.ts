import { keyValueStore } from "@/platform/keyValue.fake";
import { parseQuranRadioCatalog, parseStreamUrl } from "./radioCatalog";
import { loadRadioState, storeRadioCatalog, storeRadioPreferences } from "./radioStorage";

const station = {
  id: "cairo",
  title: " إذاعة القاهرة ",
  streamUrl: "https://radio.example/cairo",
  fallbackUrl: null,
  sortOrder: 1,
};
const document = {
  schemaVersion: 1,
  revision: "r1",
  enabled: true,
  compatibleAmbientSoundIds: ["windowRain", "windowRain", "gentleStream"],
  items: [station],
};

test("a catalog is taken with its stations in order", () => {
  const items = [
    { ...station, sortOrder: 2 },
    { ...station, id: "bbb" },
    { ...station, id: "aaa" },
  ];
  const catalog = parseQuranRadioCatalog({ ...document, items });
  expect(catalog.items.map(({ id }) => id)).toEqual(["aaa", "bbb", "cairo"]);
  expect(catalog.items[0]?.title).toBe("إذاعة القاهرة");
  expect(catalog.compatibleAmbientSoundIds).toEqual(["windowRain", "gentleStream"]);
});

test.each([
  ["a version as text", { schemaVersion: "1" }, "Invalid Quran radio catalog"],
  ["65 stations", { items: Array.from({ length: 65 }, () => station) }, "Invalid Quran radio catalog"],
  ["no second address", { items: [{ ...station, fallbackUrl: undefined }] }, "Invalid Quran station"],
  ["one station twice", { items: [station, station] }, "Invalid Quran station"],
  ["markup in a title", { items: [{ ...station, title: "<b>" }] }, "Invalid Quran station"],
  ["half an order", { items: [{ ...station, sortOrder: 1.5 }] }, "Invalid Quran station"],
  ["a short sound id", { compatibleAmbientSoundIds: ["ab"] }, "Invalid radio mix policy"],
])("a catalog with %s is refused", (_fault, change, message) => {
  expect(() => parseQuranRadioCatalog({ ...document, ...change })).toThrow(message);
});

test.each([
  ["https://radio.example", "https://radio.example/"],
  ["http://radio.example/", null],
  ["https://user:secret@radio.example/", null],
  ["https://radio.example/a b", null],
  ["https:\\\\radio.example", null],
  ["radio.example", null],
])("the stream %s is taken as %s", (value, taken) => expect(parseStreamUrl(value)).toBe(taken));

test("what is stored comes back; what is damaged falls back", async () => {
  const source = "https://content.example/quran-radios";
  const catalog = parseQuranRadioCatalog(document);
  await storeRadioCatalog(source, catalog);
  await storeRadioPreferences(source, { stationId: "cairo", volume: 3 });
  expect(await loadRadioState(source)).toEqual({ catalog, preferences: { stationId: "cairo", volume: 1 } });

  for (const key of keyValueStore.entries.keys())
    keyValueStore.entries.set(key, '{"stationId":5,"volume":0.4}');
  expect(await loadRadioState(source)).toEqual({
    catalog: null,
    preferences: { stationId: null, volume: 0.7 },
  });
});
