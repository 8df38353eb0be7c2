/*
 * Checks which files the prefetch asks for, given the stored mood, the catalog and what is already
 * on the device. The remote media module is mocked throughout, while the stored mood passes
 * through the real load and save functions over a fake store.
 */
import * as remoteMedia from "@/core/media/remoteMedia";
import { keyValueStore } from "@/platform/keyValue.fake";
import { loadLastQuickMood, QUICK_MOOD_STORAGE_KEY, saveLastQuickMood } from "./lastQuickMood";
import { prefetchQuickReadinessFilm, removeQuickMoodMedia } from "./quickMoodMedia";

jest.mock("@/core/media/remoteMedia");
const media = jest.mocked(remoteMedia);
const item = { url: "https://media.example/a", bytes: 1, sha256: "", version: 3 };

// Resets the implementations as well as the calls, so a mocked function returns undefined until a
// test gives it a result.
beforeEach(() => jest.resetAllMocks());

// Matching is exact: a bare JSON string has no mood field, and "Anxious" with a capital is not a
// known mood.
test.each(["", '"anxious"', '{"mood":"Anxious"}'])("with %j stored the server is not asked", async (text) => {
  keyValueStore.entries.set(QUICK_MOOD_STORAGE_KEY, text);
  await prefetchQuickReadinessFilm();
  expect(media.fetchRemoteMediaCatalog).not.toHaveBeenCalled();
});

test("only what the last mood lacks, or has in an older version, is fetched", async () => {
  await saveLastQuickMood("anxious");
  media.fetchRemoteMediaCatalog.mockResolvedValue({
    quickFilmAnxious: item,
    quickVoiceAnxious: item,
    quickFilmScattered: item,
    quickEndingIntention: item,
  });
  // The catalog offers version 3, so the film at 2 is fetched and the voice at 3 is not. The
  // general ending is skipped as the catalog lacks it, the scattered film as it belongs to another
  // mood.
  const versions: Record<string, number> = { quickFilmAnxious: 2, quickVoiceAnxious: 3 };
  media.readLocalRemoteMedia.mockImplementation(async (key) =>
    versions[key] ? { uri: key, bytes: 1, version: versions[key] } : null,
  );
  // Every download fails, which must neither reject the prefetch nor keep the second file from
  // being started.
  media.downloadRemoteMedia.mockImplementation(
    () => ({ promise: Promise.reject(new Error("offline")) }) as never,
  );
  await prefetchQuickReadinessFilm();
  expect(media.downloadRemoteMedia.mock.calls.map(([key]) => key)).toEqual([
    "quickFilmAnxious",
    "quickEndingIntention",
  ]);
});

test("files that the user has deleted are not fetched again before their mood is chosen", async () => {
  media.fetchRemoteMediaCatalog.mockResolvedValue({ quickFilmAnxious: item });
  media.downloadRemoteMedia.mockReturnValue({ promise: Promise.resolve() } as never);
  // The deletion is noted only if this mood is the stored one, so it has to be saved first.
  await saveLastQuickMood("anxious");
  await removeQuickMoodMedia("anxious");
  await prefetchQuickReadinessFilm();
  expect(media.downloadRemoteMedia).not.toHaveBeenCalled();
  expect(await loadLastQuickMood()).toBe("anxious");
  // Choosing again writes the record without its deleted mark, which allows the fetch.
  await saveLastQuickMood("anxious");
  await prefetchQuickReadinessFilm();
  expect(media.downloadRemoteMedia).toHaveBeenCalledTimes(1);
});
