/*
 * Tests the picture and clip downloads against a fake file system whose contents outlive a
 * simulated restart. A test offers files under the addresses that the app will ask for, runs one
 * or more passes, then compares the stored files and the number of requests. The counts matter as
 * much as the files, since they show that nothing is fetched twice or after a pass should have
 * ended.
 */
import type { CardAudio } from "@/cards/content/types";
import { sha256Hex } from "@/core/hash";

jest.mock("@/core/settings", () => ({ CONTENT_API_BASE: "https://content.example/api" }));

const UPLOADS = "https://content.example/wp-content/uploads/vardel-card-packs";
const { files } = require("@/platform/files.fake") as typeof import("@/platform/files.fake");

/** The app as it is after a start: it knows nothing of the stored files yet. */
function startApp() {
  let app!: typeof import("./packImages") & typeof import("./packAudio");
  const device = require("@/platform/files");
  // Fresh modules forget their maps and queues, while `device` is handed to each of them, so
  // stored files stay. Without the shared device every start would find an empty disk.
  jest.isolateModules(() => {
    jest.doMock("@/platform/files", () => device);
    app = { ...require("./packImages"), ...require("./packAudio") };
  });
  return app;
}

/**
 * The file is named by the hash of its body, as the app expects; a test that wants a mismatch
 * replaces the body afterwards.
 */
function offer(body: Uint8Array, extension: string): string {
  const id = sha256Hex(body);
  files.downloads.set(`${UPLOADS}/${id}.${extension}`, { body });
  return id;
}
/**
 * The first three bytes are those of a JPEG, and the fourth makes each picture, and so its id,
 * different. It is a single byte, so numbers above 255 would repeat earlier pictures.
 */
const picture = (number: number) => offer(Uint8Array.of(0xff, 0xd8, 0xff, number), "jpg");
const clip = (word: string): CardAudio => ({
  id: offer(Buffer.from(`ID3${word}`.padEnd(20)), "mp3"),
  format: "mp3",
});
const stored = (folder: string) => files.list(files.uri("documents", folder));

beforeEach(() => files.reset());

test("a large pack's pictures arrive over two starts, each of them once", async () => {
  const ids = Array.from({ length: 250 }, (_, number) => picture(number));
  await startApp().fetchPackImages(() => ids);
  expect(await stored("card-images")).toHaveLength(200);
  await startApp().fetchPackImages(() => ids);
  expect(await stored("card-images")).toHaveLength(250);
  // 200 in the first pass and the remaining 50 in the second; a higher number would mean that
  // stored pictures were fetched again.
  expect(files.requests).toHaveLength(250);
  expect(await files.list(files.uri("cache", "pack-downloads"))).toEqual([]);
});

test("a bad file is passed over; a dead line ends the pass", async () => {
  const ids = [0, 1, 2, 3, 4, 5].map(picture);
  const address = (index: number) => `${UPLOADS}/${ids[index]}.jpg`;
  files.downloads.set(address(0), { body: "", status: 404 });
  files.downloads.set(address(1), { body: new Uint8Array(3_000_000) });
  // Still begins like a JPEG, but the bytes no longer match the hash in the name.
  files.downloads.set(address(2), { body: Uint8Array.of(0xff, 0xd8, 0xff, 99) });
  files.downloads.delete(address(4));
  await startApp().fetchPackImages(() => ids);
  expect(await stored("card-images")).toEqual([`${ids[3]}.jpg`]);
  // Pictures 0 to 2 fail one by one, 3 is stored, and 4 has no answer at all, which ends the pass
  // before 5 is asked for: five requests.
  expect(files.requests).toHaveLength(5);
});

test("a download that hangs ends the pass at its limit", async () => {
  jest.useFakeTimers();
  const ids = [0, 1].map(picture);
  // The promise never settles, so only the time limit can end this download. The second picture
  // must not be tried after it.
  files.downloads.set(`${UPLOADS}/${ids[0]}.jpg`, { body: "", after: new Promise(() => {}) });
  const run = startApp().fetchPackImages(() => ids);
  await jest.advanceTimersByTimeAsync(15_000);
  await run;
  expect(files.requests).toHaveLength(1);
});

test("clips last over a start, outlast a list that fails, and go when no card names them", async () => {
  const [kept, dropped] = [clip("focus"), clip("habit")];
  await startApp().syncPackAudio(() => [kept, dropped]);

  const app = startApp();
  // A list that fails is not an empty list: nothing may be deleted, so both clips are still there.
  await app.syncPackAudio(() => Promise.reject(new Error("database is locked")));
  expect(await stored("card-audio")).toHaveLength(2);

  await app.syncPackAudio(() => [kept]);
  expect(await stored("card-audio")).toEqual([`${kept.id}.mp3`]);
  expect([app.packAudioUri(kept), app.packAudioUri(dropped)]).toEqual([expect.any(String), null]);
  // Deleting a clip also releases its playable address; the kept clip's address must stay in use.
  expect(files.released).toEqual([expect.stringContaining(dropped.id)]);
  expect(files.requests).toHaveLength(2);
});

test("calls during a run ask for one more round", async () => {
  const app = startApp();
  const other = jest.fn();
  const list = jest.fn((): CardAudio[] => {
    // Only the first round makes the extra calls, or the rounds would never end. Three calls
    // during a run are merged into one more round, which uses the running call's list again, hence
    // 2 and 0.
    if (list.mock.calls.length === 1) for (let call = 0; call < 3; call += 1) void app.syncPackAudio(other);
    return [];
  });
  await app.syncPackAudio(list);
  expect([list.mock.calls.length, other.mock.calls.length]).toEqual([2, 0]);
});

// The sizes sit just at or past the limits: 12 bytes is the least, 1,048,576 the most. For a bare
// frame the top three bits of the second byte must be set: 0xfb & 0xe0 is 0xe0, while 0xd8 & 0xe0
// is 0xc0 and fails.
test.each([
  ["mp3", "\xff\xfb", 12, true],
  ["mp3", "\xff\xd8", 12, false],
  ["mp3", "ID3", 11, false],
  ["mp3", "ID3", 1_048_577, false],
  ["m4a", "....ftyp", 12, true],
  ["m4a", "ID3", 12, false],
] as const)("as %s, %j in %d bytes is a clip: %s", async (format, start, length, isClip) => {
  // Latin-1 turns each character into one byte; UTF-8 would make two of "\xff" and spoil both the
  // start and the length.
  const bytes = Buffer.from(start.padEnd(length), "latin1");
  const store = (id: string) =>
    startApp()
      .storePackAudio({ id, format }, bytes)
      .then(
        () => true,
        () => false,
      );
  // The second id is not the hash of the bytes, so storing must fail even for a well-formed clip.
  expect([await store(sha256Hex(bytes)), await store("0".repeat(64))]).toEqual([isClip, false]);
});
