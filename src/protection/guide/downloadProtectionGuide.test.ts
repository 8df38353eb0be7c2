/*
 * Runs the guide download against a fake file store whose `downloads` map answers by address and
 * whose `requests` show what was fetched. The base film is a listed Samsung one whose size and
 * digest are replaced by those of the four letters "film", and `download` changes single fields of
 * it. The store is reset after each test.
 */
import { files } from "@/platform/files.fake";
import { guideDigests } from "@tests/servers/services/protectionGuides";
import { sha256 } from "@tests/servers/services/uploads";
import testSettings from "../../../tools/testSettings.json";
import { downloadProtectionGuide } from "./downloadProtectionGuide";
import { getAndroidProtectionVideoGuide } from "./permissionGuides";
import { canWatchGuide } from "./protectionVideoGuides";

jest.mock("@/core/settings", () => ({
  CONTENT_API_BASE: "https://content.test/wp-json",
  PROTECTION_GUIDE_DIGESTS: "",
}));

const listed = getAndroidProtectionVideoGuide({
  manufacturer: " SAMSUNG ",
  systemLocale: "ar_SA",
  sdkVersion: 34,
})!;
/**
 * Size and digest must describe the same body, as the downloader checks both: "film" is 4 bytes
 * long.
 */
const guide = { ...listed, bytes: 4, sha256: sha256("film") };
const download = (change = {}) =>
  downloadProtectionGuide({ ...guide, ...change }, new AbortController().signal);
const cached = () => files.list(files.uri("cache", "focus-protection-guides-v1"));

afterEach(() => files.reset());

test("a film is fetched once, and again when the cached one has changed", async () => {
  files.downloads.set(guide.url, { body: "film" });
  await download();
  // The inner download finds the cached film and makes no second request. "fake" is also 4 bytes
  // long, so the digest alone gives the change away.
  await files.write(await download(), "fake");
  expect(files.requests).toHaveLength(1);
  expect(await files.readText(await download())).toBe("film");
});

// One body has the right size but a wrong digest, one is 3 bytes long, and one runs to 13 bytes
// where 4 are allowed.
test.each(["fake", "fil", "film and more"])("%j leaves nothing in the cache", async (body) => {
  files.downloads.set(guide.url, { body });
  await expect(download()).rejects.toThrow();
  expect(await cached()).toEqual([]);
});

test("a stalled download is given up after 20 seconds", async () => {
  jest.useFakeTimers();
  files.downloads.set(guide.url, { body: "film", after: new Promise(() => {}) });
  // Both run together: the download can't settle until the clock moves, and the clock passes the
  // limit of 20,000 ms by one.
  await Promise.all([expect(download()).rejects.toThrow(), jest.advanceTimersByTimeAsync(20_001)]);
});

// Each row breaks one rule of the check that runs first; 2e6 bytes, for instance, exceed the limit
// of 1,048,576.
test.each([
  { url: "https://other.test/wp-content/uploads/a.mp4" },
  { name: "../a.mp4" },
  { bytes: 2e6 },
  { sha256: "" },
])("%j is refused before any request", async (change) => {
  await expect(download(change)).rejects.toThrow("Invalid protection guide");
  expect(files.requests).toEqual([]);
});

test("a film without a digest is not offered, and the test build knows those of the stand-in", () => {
  expect([listed, guide].map(canWatchGuide)).toEqual([false, true]);
  expect(testSettings.EXPO_PUBLIC_PROTECTION_GUIDE_DIGESTS).toBe(guideDigests());
});
