/*
 * Runs `saveForOffline` from the download to the stored record, against fake files and a fake
 * key-value store that are reset before each test. `save` registers the answer for the item's
 * address and starts the saving with options that a test can override. Tests of a failed or
 * cancelled save end in `expectNothingLeft`, which looks for a leftover file, record or claim.
 */
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { meditation, RECORDING } from "@/guided/catalog/sampleCatalog";
import { loadPlaybackState, playbackRecords } from "@/guided/playback/playbackRecords";
import { type FakeDownload, files } from "@/platform/files.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { deleteGuidedContentFiles, findDownload, guidedFileUri } from "./guidedFiles";
import { saveForOffline } from "./saveForOffline";

const MIB = 1024 * 1024;
const item = meditation("a");
/**
 * Never settles; as `after` it keeps a fake download hanging until something aborts it.
 */
const never = new Promise(() => {});

function save(answer: FakeDownload, fields: Partial<GuidedContentItem> = {}, options = {}) {
  const wanted = { ...item, ...fields };
  files.downloads.set(wanted.audioUrl!, answer);
  return saveForOffline(wanted, {
    signal: new AbortController().signal,
    isAvailable: () => true,
    onProgress() {},
    ...options,
  });
}

/**
 * Comes last in a test, since its own closing save succeeds and leaves a file and a record behind.
 */
async function expectNothingLeft() {
  expect(await files.list(guidedFileUri())).toEqual([]);
  expect((await loadPlaybackState("a"))?.downloadedUri).toBeUndefined();
  // Nor a claim on its name.
  expect(await save({ body: RECORDING })).not.toBeNull();
}

beforeEach(() => {
  keyValueStore.reset();
  files.reset();
});

test.each([
  ["https://media.test/get.wav?file=A.MP3", "a-r1.mp3"],
  ["https://media.test/a.ogg", "a-r1.m4a"],
])("%s is kept as %s", async (audioUrl, name) => {
  const file = await save({ body: RECORDING }, { audioUrl, audioBytes: RECORDING.length });
  expect(file).toEqual({ uri: guidedFileUri(name), bytes: RECORDING.length });
  expect(await loadPlaybackState("a")).toMatchObject({ downloadedRevision: "r1", downloadedUri: file?.uri });
});

// The second body starts with a valid `ID3` mark but has 11 bytes, one fewer than the signature
// check asks for.
test.each([
  [{ body: "<html>an error page</html>" }, {}, "Downloaded response is not media"],
  [{ body: "ID3 11bytes" }, {}, "Downloaded response is not media"],
  [{ body: "" }, {}, "Downloaded file is empty"],
  [{ body: RECORDING }, { audioBytes: 5 }, "Downloaded file size mismatch"],
  [{ body: RECORDING, status: 403 }, {}, "HTTP 403"],
])("%j fails and leaves nothing", async (answer, fields, message) => {
  await expect(save(answer, fields)).rejects.toThrow(message);
  await expectNothingLeft();
});

test("a recording of unknown size needs 96 MiB", async () => {
  // 32 MiB assumed for the recording plus the margin of 64. One byte less is refused, while
  // exactly 96 MiB is enough for the save inside `expectNothingLeft`.
  files.space = 96 * MIB - 1;
  await expect(save({ body: RECORDING })).rejects.toMatchObject({ reason: "storage" });
  files.space = 96 * MIB;
  await expectNothingLeft();
});

test("a second download is refused while the first hangs, which ends after a minute", async () => {
  jest.useFakeTimers();
  // The `catch` is attached at once, because the rejection comes while the clock is being
  // advanced, before `first` is awaited.
  const first = save({ body: RECORDING, after: never }).catch((error: Error) => error.message);
  await expect(save({ body: RECORDING, after: never })).rejects.toThrow("Download already active");
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await first).toBe("Guided content download stalled");
  await expectNothingLeft();
});

test("cancelling is no failure", async () => {
  const abort = new AbortController();
  expect(
    await save({ body: RECORDING }, {}, { signal: abort.signal, onProgress: () => abort.abort() }),
  ).toBeNull();
  await expectNothingLeft();
});

test("an item withdrawn while its file is being recorded leaves neither", async () => {
  // Turns false as soon as the record is written, so the item is withdrawn between that write and
  // the check that follows it.
  const isAvailable = () => !keyValueStore.entries.has("@vererazu/guided-content/playback-v1");
  expect(await save({ body: RECORDING }, {}, { isAvailable })).toBeNull();
  await expectNothingLeft();
});

test("a newer file that is cancelled at the last moment leaves the older one in use", async () => {
  const older = await save({ body: RECORDING });
  let isRecorded = false;
  // The subscription starts after the first save, so it is the record of `r2` that withdraws the
  // item. The fields of `r1` are then put back, and its file still serves `r2` because both are
  // sound.
  const stop = playbackRecords.subscribe(() => (isRecorded = true));
  const newer = await save({ body: RECORDING }, { revision: "r2" }, { isAvailable: () => !isRecorded });
  stop();
  expect(newer).toBeNull();
  expect(await findDownload({ ...item, revision: "r2" }, await loadPlaybackState("a"))).toEqual(older);
});

test("a file that cannot be recorded is deleted", async () => {
  // The download itself succeeds and the record fails, hence the reason `save`. Writes must work
  // again before `expectNothingLeft`, which saves once more.
  keyValueStore.failWrites = new Error("full");
  await expect(save({ body: RECORDING })).rejects.toMatchObject({ reason: "save" });
  keyValueStore.failWrites = null;
  await expectNothingLeft();
});

test("a stored record cannot delete a file outside the folder", async () => {
  const outside = files.uri("documents", "cards.db");
  await files.write(outside, "cards");
  // The first lacks the folder's prefix. The second has it, but the rest, `../cards.db`, is no
  // plain file name.
  await deleteGuidedContentFiles([outside, `${guidedFileUri()}/../cards.db`]);
  expect(await files.size(outside)).toBe(5);
});
