/*
 * Checks how a list from the server becomes a catalog: which gaps are filled, which faults refuse
 * the whole list, which entries are passed over, and how the result survives being stored. The
 * base sound is valid by itself, and each case changes only what it tests.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import {
  loadStoredAmbientSoundCatalog,
  parseAmbientSoundCatalog,
  storeAmbientSoundCatalog,
} from "./ambientSoundCatalog";

const sound = {
  id: "nightRain",
  title: "مطر الليل",
  color: "#aabbcc",
  accessTier: "free",
  audioBytes: 1000,
  audioUrl: "https://sounds.example/night.m4a",
  revision: "r1",
  sha256: "A".repeat(64),
};
const parse = (...items: unknown[]) => parseAmbientSoundCatalog({ revision: "7", items }).items;

test("a sound is taken with its gaps filled in", () => {
  expect(parse(sound)[0]).toEqual({
    ...sound,
    category: "nature",
    color: "#AABBCC",
    icon: "music-note",
    outputMultiplier: 1,
    previewUrl: null,
    sha256: "a".repeat(64),
    sortOrder: 1000,
  });
  // A known id supplies the colour and icon. The order 250.5 is rounded to 251 and the multiplier
  // 7 is cut down to 1.
  const [known] = parse({
    ...sound,
    id: "oceanWaves",
    title: "",
    color: null,
    sortOrder: 250.5,
    outputMultiplier: 7,
  });
  expect(known).toMatchObject({ color: "#3F6F91", icon: "waves", sortOrder: 251, outputMultiplier: 1 });
  expect(
    parse({ ...sound, accessTier: "premium", audioUrl: "http://plain.example/a.mp3" })[0]?.audioUrl,
  ).toBeNull();
});

test.each([
  ["a short digest", { sha256: "a".repeat(63) }],
  ["a plain address", { audioUrl: "http://sounds.example/night.m4a" }],
  ["an endless address", { audioUrl: `https://sounds.example/${"a".repeat(2049)}` }],
  ["a revision that is a path", { revision: "@/sound/r" }],
  ["a file of 17 MB", { audioBytes: 17_000_000 }],
  ["an unknown tier", { accessTier: "gold" }],
  ["no title", { title: " " }],
  ["an id that is a path", { id: "@/sound/x" }],
])("a list with %s is refused whole", (_fault, change) => {
  // The sound before the faulty one is sound in itself, which shows that nothing of the list is
  // kept.
  expect(() => parse({ ...sound, id: "other" }, { ...sound, ...change })).toThrow(
    "Incomplete ambient sound catalog",
  );
});

test("built-in and retired sounds are left out, doubles too, and the rest is sorted", () => {
  // The two entries with only an id would be refused as incomplete if they were not skipped first.
  // The first "bbb" wins although the second has the lower order, and its tie with "zzz" at 1 is
  // settled by id.
  const items = parse(
    { ...sound, id: "zzz", sortOrder: 1 },
    { id: "windowRain" },
    { id: "jazz" },
    { ...sound, id: "bbb", sortOrder: 1, title: "first" },
    { ...sound, id: "bbb", sortOrder: 0, title: "second" },
  );
  expect(items.map(({ id, title }) => [id, title])).toEqual([
    ["bbb", "first"],
    ["zzz", sound.title],
  ]);
  // The same sound 65 times: entries are counted before doubles are dropped.
  expect(() => parse(...Array.from({ length: 65 }, () => sound))).toThrow("Invalid ambient sound catalog");
});

test("the stored catalog is checked as a received one", async () => {
  expect(await loadStoredAmbientSoundCatalog()).toBeNull();
  const catalog = parseAmbientSoundCatalog({ revision: "7", items: [sound] });
  await storeAmbientSoundCatalog(catalog);
  expect(await loadStoredAmbientSoundCatalog()).toEqual(catalog);
  keyValueStore.entries.set("@vererazu/ambient-audio/catalog-v1", "{");
  await expect(loadStoredAmbientSoundCatalog()).rejects.toThrow();
});
