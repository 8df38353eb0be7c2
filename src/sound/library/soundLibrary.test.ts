/*
 * Runs the sound library against a fake file system, a fake key-value store and a stubbed fetch,
 * so a refresh and a download go through without a network. Each test starts from empty stores and
 * a catalog of one free sound. The first builds two libraries in turn over the same stores, as
 * after a restart; the second has the server give out the address only on request.
 */
import { sha256Hex } from "@/core/hash";
import { files } from "@/platform/files.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { loadStoredAmbientSoundDownloads } from "./ambientSoundDownloads";
import { createSoundLibrary, getSoundAvailability } from "./soundLibrary";

jest.mock("@/core/settings", () => ({ CONTENT_API_BASE: "https://content.example" }));

const body = "waves";
const audioUrl = "https://sounds.example/waves.m4a";
/**
 * Size and hash are worked out from `body`, so the entry agrees with what the fake download
 * delivers.
 */
const item = {
  id: "oceanWaves",
  accessTier: "free",
  audioUrl,
  audioBytes: body.length,
  revision: "r1",
  sha256: sha256Hex(body),
};

beforeEach(() => {
  files.reset();
  keyValueStore.reset();
  files.downloads.set(audioUrl, { body });
  globalThis.fetch = (async () => Response.json({ revision: "1", items: [item] })) as unknown as typeof fetch;
});

const availability = (library: ReturnType<typeof createSoundLibrary>) =>
  getSoundAvailability("oceanWaves", library.state.get());

test("downloads whose records can't be read at first are neither forgotten nor deleted", async () => {
  const first = createSoundLibrary(() => {});
  await first.refresh();
  expect(availability(first)).toBe("downloadable");
  expect(await first.ensureAvailable("oceanWaves")).toBe("downloaded");
  first.dispose();

  // With reads failing, the second library's refresh takes over the catalog but leaves records and
  // files alone. It doesn't count the records as read either, so the refresh after the failure
  // reads them again.
  keyValueStore.failReads = new Error("locked");
  const second = createSoundLibrary(() => {});
  await second.load();
  await second.refresh();
  keyValueStore.failReads = null;
  expect(Object.keys(await loadStoredAmbientSoundDownloads())).toEqual(["oceanWaves"]);
  await second.refresh();
  expect(availability(second)).toBe("downloaded");
  expect(await second.ensureAvailable("oceanWaves")).toBe("available");
  // Still the one request of the first library: the second answers from the stored file.
  expect(files.requests).toHaveLength(1);
});

test("a sound without an address is asked for at the server", async () => {
  const premium = { ...item, accessTier: "premium", audioUrl: null };
  const asked: string[] = [];
  globalThis.fetch = (async (url: string) => {
    asked.push(url);
    // Only the resolve address answers with the audio's address; any other gets the catalog, in
    // which it is null.
    return Response.json(url.endsWith("/resolve") ? { audioUrl } : { revision: "1", items: [premium] });
  }) as unknown as typeof fetch;
  const library = createSoundLibrary(() => {});
  await library.refresh();
  expect(await library.ensureAvailable("oceanWaves")).toBe("downloaded");
  expect(asked.at(-1)).toBe("https://content.example/premium-assets/resolve");
});
