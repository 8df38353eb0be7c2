import { sha256Hex } from "@/core/hash";
import type { files } from "@/platform/files.fake";
import type * as RemoteMedia from "./remoteMedia";
import type { RemoteMediaItem } from "./remoteMediaCatalog";

jest.mock("@/core/settings", () => ({ CONTENT_API_BASE: "https://content.example/wp-json/vererazu/v1" }));

const UPLOADS = "https://content.example/wp-content/uploads";

let media: typeof RemoteMedia;
let store: typeof files;

beforeEach(() => {
  // What is known of the catalogue and of running downloads lasts as long as the app.
  jest.resetModules();
  media = require("./remoteMedia");
  store = require("@/platform/files").files;
  store.reset();
});

/** A file on the server, and its entry in the catalogue. */
function offer(name: string, body: string, version = 1): RemoteMediaItem {
  const url = `${UPLOADS}/${name}`;
  store.downloads.set(url, { body });
  return { url, bytes: body.length, sha256: sha256Hex(body), version };
}

const folder = () => store.uri("documents", "remote-media-v1");

test("stores what it has checked, tells of its progress, and reads it again", async () => {
  const stored = jest.fn();
  media.onRemoteMediaStored(() => {
    throw new Error("a listener's own fault");
  });
  media.onRemoteMediaStored(stored);
  const item = offer("cities.json", "[1,2]");
  const download = media.downloadRemoteMedia("prayerCities", item);
  expect(media.downloadRemoteMedia("prayerCities", item)).toBe(download);
  const progress: number[] = [];
  download.listeners.add((share) => progress.push(share));

  const local = await download.promise;
  expect(progress).toEqual([0.4, 1]);
  expect(stored).toHaveBeenCalledWith("prayerCities", local);
  expect(await media.readLocalRemoteMedia("prayerCities")).toEqual(local);
  expect(await media.readLocalRemoteText("prayerCities")).toBe("[1,2]");
  expect(media.remoteMediaDownload("prayerCities")).toBeNull();
  expect(store.requests).toEqual([{ address: item.url, headers: { "User-Agent": "Ostrel-App-Media/1.0" } }]);
});

test("a newer version takes the place of the old file", async () => {
  await media.downloadRemoteMedia("prayerCities", offer("cities.json", "old")).promise;
  await media.downloadRemoteMedia("prayerCities", offer("cities.json", "newer", 2)).promise;
  expect(await media.readLocalRemoteText("prayerCities")).toBe("newer");
  expect(await store.list(folder())).toEqual([
    expect.stringMatching(/^index|^prayerCities-v2-/),
    expect.anything(),
  ]);
});

test.each([
  ["other content", { sha256: "0".repeat(64) }],
  ["less than was announced", { bytes: 6 }],
  ["more than was announced", { bytes: 4 }],
])("%s leaves the stored version in use, and no part behind", async (_fault, change) => {
  await media.downloadRemoteMedia("prayerCities", offer("cities.json", "old")).promise;
  const before = await store.list(folder());
  const wrong = { ...offer("cities.json", "newer", 2), ...change };
  await expect(media.downloadRemoteMedia("prayerCities", wrong).promise).rejects.toThrow();
  expect(await media.readLocalRemoteText("prayerCities")).toBe("old");
  expect(await store.list(folder())).toEqual(before);
});

test("downloads that end together are all kept", async () => {
  const keys = ["quickFilmAnxious", "quickVoiceAnxious", "quickEndingGeneral"] as const;
  await Promise.all(keys.map((key) => media.downloadRemoteMedia(key, offer(`${key}.mp4`, key)).promise));
  for (const key of keys) expect(await media.readLocalRemoteText(key)).toBe(key);
});

test("an index that can't be read for a moment is not written over", async () => {
  await media.downloadRemoteMedia("quickFilmAnxious", offer("film.mp4", "film")).promise;
  const readText = jest.spyOn(store, "readText").mockRejectedValue(new Error("locked"));
  expect(await media.readLocalRemoteMedia("quickFilmAnxious")).toBeNull();
  await expect(media.downloadRemoteMedia("prayerCities", offer("a.json", "[]")).promise).rejects.toThrow();
  await expect(media.removeRemoteMedia("quickFilmAnxious")).rejects.toThrow();
  readText.mockRestore();
  expect(await media.readLocalRemoteText("quickFilmAnxious")).toBe("film");
});

test("a removal leaves a running download alone, and is told", async () => {
  const removed = jest.fn();
  media.onRemoteMediaRemoved(removed);
  const download = media.downloadRemoteMedia("prayerCities", offer("a.json", "[]"));
  await media.removeRemoteMedia("prayerCities");
  await download.promise;
  expect(await media.readLocalRemoteText("prayerCities")).toBe("[]");
  await media.removeRemoteMedia("prayerCities");
  await media.removeRemoteMedia("prayerCities");
  expect(removed.mock.calls).toEqual([["prayerCities"]]);
  expect(await store.list(folder())).toEqual(["index.json"]);
});

test("a transfer that stands still is given up", async () => {
  jest.useFakeTimers();
  const item = offer("a.json", "[]");
  store.downloads.set(item.url, { body: "[]", after: new Promise(() => undefined) });
  const { promise } = media.downloadRemoteMedia("prayerCities", item);
  const failure = expect(promise).rejects.toMatchObject({ code: "aborted" });
  await jest.advanceTimersByTimeAsync(30_000);
  await failure;
});

test("the catalogue is asked for once in five minutes, however many ask, unless a download fails", async () => {
  jest.useFakeTimers();
  const item = { ...offer("a.json", "[]"), url: `${UPLOADS}/gone.json` };
  const answer = () =>
    new Response(JSON.stringify({ schemaVersion: 1, media: { prayerCities: item } }), {
      headers: { "content-type": "application/json" },
    });
  const fetch = jest.spyOn(globalThis, "fetch").mockImplementation(async () => answer());
  expect(media.knownRemoteMediaCatalog()).toBeNull();
  const [first] = await Promise.all([media.fetchRemoteMediaCatalog(), media.fetchRemoteMediaCatalog()]);
  expect(first).toEqual({ prayerCities: item });
  jest.advanceTimersByTime(299_999);
  await media.fetchRemoteMediaCatalog();
  expect(fetch).toHaveBeenCalledTimes(1);
  await expect(media.downloadRemoteMedia("prayerCities", item).promise).rejects.toThrow();
  await media.fetchRemoteMediaCatalog();
  expect(fetch).toHaveBeenCalledTimes(2);

  jest.advanceTimersByTime(300_000);
  fetch.mockRejectedValue(new TypeError("offline"));
  await expect(media.fetchRemoteMediaCatalog()).rejects.toMatchObject({ kind: "network" });
  expect(media.knownRemoteMediaCatalog()).toEqual({ prayerCities: item });
  fetch.mockRestore();
});
