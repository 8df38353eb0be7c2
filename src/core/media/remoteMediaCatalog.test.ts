import { parseRemoteMediaCatalog, remoteMediaApiUrl } from "./remoteMediaCatalog";

jest.mock("@/core/settings", () => ({ CONTENT_API_BASE: "https://content.example/wp-json/vererazu/v1" }));

const good = {
  url: "https://content.example/wp-content/uploads/2026/cities.json",
  bytes: 4_194_304,
  sha256: "a".repeat(64),
  version: 3,
};

const parse = (item: unknown) => parseRemoteMediaCatalog({ schemaVersion: 1, media: { prayerCities: item } });

test("takes the known fields of known keys", () => {
  const media = { prayerCities: { ...good, note: "x" }, somethingElse: good };
  expect(parseRemoteMediaCatalog({ schemaVersion: 1, media })).toEqual({ prayerCities: good });
  expect(remoteMediaApiUrl()).toBe("https://content.example/wp-json/vererazu/v1/app-media");
});

test.each([
  ["another host", { url: "https://other.example/wp-content/uploads/a.json" }],
  ["a host that only begins like it", { url: "https://content.example.org/wp-content/uploads/a.json" }],
  ["an open connection", { url: "http://content.example/wp-content/uploads/a.json" }],
  ["a port", { url: "https://content.example:8443/wp-content/uploads/a.json" }],
  ["a password", { url: "https://me:secret@content.example/wp-content/uploads/a.json" }],
  ["a query", { url: `${good.url}?x=1` }],
  ["another folder", { url: "https://content.example/wp-admin/a.json" }],
  ["a way out of the folder", { url: "https://content.example/wp-content/uploads/../a.json" }],
  ["an encoded way out", { url: "https://content.example/wp-content/uploads/%2e%2e/a.json" }],
  ["more bytes than the key allows", { bytes: 4_194_305 }],
  ["no bytes", { bytes: 0 }],
  ["a part of a byte", { bytes: 10.5 }],
  ["an upper-case hash", { sha256: "A".repeat(64) }],
  ["a short hash", { sha256: "a".repeat(63) }],
  ["no version", { version: 0 }],
])("leaves out an item with %s", (_fault, change) => {
  expect(parse({ ...good, ...change })).toEqual({});
});

test.each([
  null,
  [],
  { schemaVersion: 2, media: { prayerCities: good } },
  { schemaVersion: 1, media: [good] },
])("finds nothing in %j", (payload) => expect(parseRemoteMediaCatalog(payload)).toEqual({}));
