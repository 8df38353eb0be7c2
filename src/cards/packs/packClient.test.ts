import { PACKS } from "@tests/servers/packs/packShelf";
import { file, json } from "@tests/servers/reply";
import cardPacks, { CATALOG_ROUTE, PACK_CONTENT_ROUTE, PACK_ROUTE } from "@tests/servers/services/cardPacks";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { knownUnits } from "./examUnits";
import { packAudioUrl, packImageUrl, packShareUrl } from "./packAddresses";
import { fetchPack, fetchPackCatalogPayload, fetchPackContent } from "./packClient";
import { sendPackRequest } from "./sendPackRequest";

// The factory requires its module inline, because Jest lifts this call above the imports, where an
// imported name would not be ready.
jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
const servers = standInForEachTest();
const ID = "a".repeat(64);

test("every pack of the stand-in arrives whole", async () => {
  const { catalog } = await fetchPackCatalogPayload();
  expect(catalog.packs).toHaveLength(PACKS.length);
  expect([...knownUnits(catalog).keys()]).toEqual(["s-1", "s-2:biology", "s-2:chemistry", "s-2:physics"]);
  servers.service(cardPacks).deliverWhole("cp-8");
  // A chapter with null cards would add a single null to the flattened list, so the length is a
  // real check that the cards came.
  for (const { id, cardCount } of catalog.packs) {
    expect((await fetchPackContent(id)).chapters.flatMap(({ cards }) => cards)).toHaveLength(cardCount);
  }
  expect(await fetchPack("cp-4")).toMatchObject({ pack: { id: "cp-4" }, section: { subjects: true } });
  expect((await fetchPack("cp-7")).section).toBeNull();
  expect(servers.received(PACK_CONTENT_ROUTE)[0]).toMatchObject({
    json: {},
    headers: { "x-vererazu-pack-cards": "10000", "content-type": "application/json" },
  });
});

const page = () => file(Buffer.from("<html>"), "text/html");
const region = { code: "card_pack_region_unavailable" };

// The region rows use the same statuses as the "missing" and "busy" rows, so they pass only if the
// code in the body outranks the status. In the last row the parser answers null, which must
// surface as "server".
test.each([
  ["region", "a refusal for the region with 404", () => json(region, 404)],
  ["region", "the same with 429", () => json(region, 429)],
  ["missing", "404", () => json(null, 404)],
  ["busy", "429", () => json(null, 429)],
  ["server", "503", () => json(null, 503)],
  ["server", "a page in the place of JSON", page],
  ["server", "a newer form", () => ({ schemaVersion: 2 })],
])("the reason is %s for %s", async (reason, _, answer) => {
  servers.on(PACK_ROUTE, answer);
  await expect(fetchPack("cp-1")).rejects.toMatchObject({ reason });
});

// The answer is well formed but describes cp-2 while cp-1 was asked for, so only the comparison of
// ids can refuse it.
test("an answer about another pack is refused", async () => {
  const { pack } = await fetchPack("cp-2");
  servers.on(PACK_ROUTE, () => ({ schemaVersion: 1, pack }));
  await expect(fetchPack("cp-1")).rejects.toMatchObject({ reason: "server" });
});

test.each(["head", "body"] as const)(
  "a time limit before the %s has come is the line's fault",
  async (part) => {
    servers.stallNext(CATALOG_ROUTE, part);
    // The parser lets anything through, so the rejection can come only from the time limit, kept
    // at half a second to make the test quick.
    const request = sendPackRequest({ path: "/card-packs", timeoutMs: 500, parse: (payload) => payload });
    await expect(request).rejects.toMatchObject({ reason: "connection" });
  },
);

test("so is any failure of fetch itself, which on a phone is a plain error", async () => {
  globalThis.fetch = () => Promise.reject(new Error("fetch failed"));
  await expect(fetchPackCatalogPayload()).rejects.toMatchObject({ reason: "connection" });
});

test("without a server nothing is sent, and no address is made", async () => {
  // `packServerRoot` reads the setting at each call, so replacing the getter works without loading
  // the modules again.
  jest.spyOn(require("@/core/settings"), "CONTENT_API_BASE", "get").mockReturnValue("");
  globalThis.fetch = jest.fn();
  await expect(fetchPackCatalogPayload()).rejects.toMatchObject({ reason: "connection" });
  expect(fetch).not.toHaveBeenCalled();
  // A valid id gives null here, while a malformed one throws in the test below: the id is checked
  // before the server is looked up.
  expect(packImageUrl(ID)).toBeNull();
  jest.restoreAllMocks();
});

test("addresses are made from the server's origin, and only of ids", () => {
  // The share path carries the number alone: "cp-42" loses its first three characters and becomes
  // "42".
  expect(packShareUrl("cp-42", "ch-0000000a")).toBe(`${servers.origin}/cards/42/?chapter=ch-0000000a`);
  expect(() => packImageUrl(`../${ID}`)).toThrow("invalid_image_id");
  expect(() => packAudioUrl(ID, "wav")).toThrow("invalid_audio_id");
});
