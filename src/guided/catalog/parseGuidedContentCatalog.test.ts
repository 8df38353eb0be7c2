/*
 * Feeds the parser records from the sample builders with single fields altered, and checks what is
 * refused, what is corrected and what makes the whole answer throw.
 */
import { parseGuidedContentCatalog, parseItem } from "./parseGuidedContentCatalog";
import { catalogOf, lesson, meditation } from "./sampleCatalog";

const sound = meditation("m");
const film = lesson("f", "video");

test.each([
  ["a blank inside the id", { ...sound, id: "a b" }],
  ["no length", { ...sound, durationSeconds: 0.4 }],
  ["another kind", { ...sound, kind: "podcast" }],
  ["a revision that is a path", { ...sound, revision: "../r1" }],
  ["a plain address", { ...sound, audioUrl: "http://media.test/m.mp3" }],
  ["a size as text", { ...sound, audioBytes: "123" }],
  ["a size above the limit", { ...sound, audioBytes: 268_435_457 }],
  ["unknown media", { ...film, lesson: { ...film.lesson, mediaType: "pdf" } }],
  [
    "a user name in the film's address",
    { ...film, lesson: { ...film.lesson, videoUrl: "https://a@b.test/f" } },
  ],
])("an item with %s is refused", (_name, sent) => {
  expect(parseItem(sent)).toBeNull();
});

// Corrected, not refused: blanks are folded, 2.5 rounds to 3, and plain http passes for the local
// machine. A restricted lesson loses its addresses even when they were sent.
test.each([
  [
    { ...sound, id: " m ", title: " a\n  b ", sortOrder: 2.5 },
    { id: "m", title: "a b", sortOrder: 3 },
  ],
  [{ ...sound, audioUrl: "http://127.0.0.1:80/m" }, { audioUrl: "http://127.0.0.1/m" }],
  [lesson("t", "text", { durationSeconds: 0, audioUrl: null }), { durationSeconds: 0 }],
  [
    { ...film, regionRestricted: true },
    { audioUrl: null, lesson: { videoUrl: null }, offlineOnly: false },
  ],
])("an item is read field by field (%#)", (sent, expected) => {
  expect(parseItem(sent)).toMatchObject(expected);
});

// Four records and 496 nulls fill the 500 places, so "beyond" is never read. The second "late" has
// order 0 and would sort first if it won.
test("the first of an id wins, equal orders keep theirs, and only the first 500 entries count", () => {
  const items = [
    meditation("late", { sortOrder: 9 }),
    meditation("late", { title: "twin" }),
    meditation("z"),
    meditation("a"),
    ...Array<null>(496).fill(null),
    meditation("beyond"),
  ];
  const parsed = parseGuidedContentCatalog({
    items,
    surfaces: { library: "PUBLISHED", meditations: "published" },
  });
  expect(parsed.items.map(({ title }) => title)).toEqual(["title of z", "title of a", "title of late"]);
  expect(parsed.surfaces).toEqual({ library: "hidden", meditations: "published" });
});

// In turn: surfaces that are no object, an unknown schema, schema 3 without its list, and a region
// id with a leading zero.
test.each([
  [{ surfaces: [] }, "Invalid guided content catalog"],
  [{ schemaVersion: 2, unavailableRegionIds: [] }, "Invalid regional catalog"],
  [{ schemaVersion: 3 }, "Invalid regional catalog"],
  [{ unavailableRegionIds: ["p-01"] }, "Invalid regional catalog"],
])("%j refuses the whole answer", (fields, message) => {
  expect(() => parseGuidedContentCatalog({ ...catalogOf([]), ...fields })).toThrow(message);
});
