/*
 * Runs downloads, lookups and deletions against fake files and a fake store. One small text plays
 * the sound, and its real size and hash go through the catalog parser, so the item looks like one
 * from the server. The tests then look at the folder itself, because a refused download must leave
 * no partial file there.
 */
import { sha256Hex } from "@/core/hash";
import { files } from "@/platform/files.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { parseAmbientSoundCatalog } from "./ambientSoundCatalog";
import { loadStoredAmbientSoundDownloads, storeAmbientSoundDownload } from "./ambientSoundDownloads";
import {
  deleteStoredAmbientSoundFile,
  downloadAmbientSound,
  getAmbientSoundFileName,
  getStoredAmbientSoundFile,
} from "./ambientSoundFiles";

/**
 * Plain ASCII, so its length of 20 is also its size in bytes.
 */
const body = "the sound of the sea";
/**
 * The path has no extension; ".mp3" is taken from the query and put into lower case.
 */
const audioUrl = "https://sounds.example/get?file=sea.MP3";
/**
 * Title and colour are left out: the app knows "oceanWaves" and fills them in.
 */
const item = parseAmbientSoundCatalog({
  revision: "1",
  items: [
    {
      id: "oceanWaves",
      accessTier: "free",
      audioUrl,
      audioBytes: body.length,
      revision: "r1",
      sha256: sha256Hex(body),
    },
  ],
}).items[0]!;
const { audioBytes, revision, sha256 } = item;
const folder = () => files.list(files.uri("documents", "ambient-audio"));

beforeEach(() => {
  files.reset();
  keyValueStore.reset();
});

test("a downloaded sound is found again, also after the app's folder has moved", async () => {
  files.downloads.set(audioUrl, { body });
  const progress: (number | null)[] = [];
  const uri = await downloadAmbientSound(item, (fraction) => progress.push(fraction));
  expect(progress).toEqual([0.5, 1]);
  expect(await folder()).toEqual(["oceanWaves-r1.mp3"]);

  // The folder in this address is gone; only the last part, the file's name, counts.
  const download = { audioBytes, revision, sha256, uri: "file:///old/place/oceanWaves-r1.mp3" };
  expect(await getStoredAmbientSoundFile(item.id, download)).toBe(uri);
  // The file exists, but its name doesn't begin with "another-r1.".
  expect(await getStoredAmbientSoundFile("another", download)).toBeNull();
  // One byte less is enough for null. The lookup compares sizes only, so a change that kept the
  // length would not show here.
  await files.write(uri, body.slice(1));
  expect(await getStoredAmbientSoundFile(item.id, download)).toBeNull();
  await deleteStoredAmbientSoundFile(download);
  expect(await folder()).toEqual([]);
});

// "the sound of the bee" also has 20 bytes, so it passes the size check and fails only at the
// hash. 17,000,000 bytes exceed the limit of 16,777,216, which ends the transfer before either
// check.
test.each([
  ["another content", "the sound of the bee", "Downloaded ambient sound hash mismatch"],
  ["another size", "the sea", "Downloaded ambient sound size mismatch"],
  ["17 MB", Buffer.alloc(17_000_000), "Ambient sound download is too large"],
])("a file of %s is refused and leaves nothing", async (_fault, wrong, message) => {
  files.downloads.set(audioUrl, { body: wrong });
  await expect(downloadAmbientSound(item, () => {})).rejects.toThrow(message);
  expect(await folder()).toEqual([]);
});

test("a download that stands still ends after a minute; one that is cancelled says so", async () => {
  jest.useFakeTimers();
  files.downloads.set(audioUrl, { body, after: new Promise(() => {}) });
  const stalled = downloadAmbientSound(item, () => {});
  // Attached before the clock moves; otherwise the rejection would come while nobody handles it.
  const outcome = expect(stalled).rejects.toThrow("Ambient sound download stalled");
  await jest.advanceTimersByTimeAsync(60_000);
  await outcome;

  const user = new AbortController();
  const cancelled = downloadAmbientSound(item, () => {}, user.signal);
  const cancellation = expect(cancelled).rejects.toThrow("aborted");
  // Gives the steps before the transfer time to run, so that the abort meets a download under way.
  await jest.advanceTimersByTimeAsync(10);
  user.abort();
  await cancellation;
});

test("a full device is not filled up", async () => {
  // The spare space alone is 33,554,432 bytes, so even a file of 20 bytes is too much.
  files.space = 33_000_000;
  await expect(downloadAmbientSound(item, () => {})).rejects.toThrow("Insufficient storage");
});

// The encoded cases turn into names with a slash or backslash only after decoding, and the lone
// "%" can't be decoded at all.
test.each(["file:///a/..", "file:///a/", "file:///a/..%2Fcards.db", "file:///a/%5Cb", "file:///a/%"])(
  "the address %s names no sound",
  (uri) => expect(getAmbientSoundFileName(uri)).toBeNull(),
);

test("downloads stored together are both kept, and nothing is written over records that can't be read", async () => {
  const download = { audioBytes, revision, sha256, uri: "file:///a/b" };
  // Started together on purpose: if both read the map before either wrote it, one entry would be
  // lost.
  await Promise.all([
    storeAmbientSoundDownload("first", download),
    storeAmbientSoundDownload("second", download),
  ]);
  keyValueStore.failReads = new Error("locked");
  await expect(storeAmbientSoundDownload("third", download)).rejects.toThrow("locked");
  keyValueStore.failReads = null;
  expect(Object.keys(await loadStoredAmbientSoundDownloads())).toEqual(["first", "second"]);
});
