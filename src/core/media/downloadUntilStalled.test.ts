/*
 * Checks with fake timers that the time limit counts from the last progress, not from the start of
 * the download.
 */
import { type DownloadOptions, files } from "@/platform/files";
import { downloadUntilStalled } from "./downloadUntilStalled";

test("a slow file may take any time, and is given up once nothing more of it comes", async () => {
  jest.useFakeTimers();
  let line: DownloadOptions = {};
  // Stands in for a transfer that never finishes by itself: it ends only through the abort signal,
  // and `line` keeps the options so the test can report progress.
  jest.spyOn(files, "download").mockImplementation((_address, _to, options = {}) => {
    line = options;
    return new Promise((_resolve, reject) => {
      options.signal?.addEventListener("abort", () => reject(new Error("aborted")));
    });
  });
  const hasEnded = jest.fn();
  const onProgress = jest.fn();
  const download = downloadUntilStalled("https://content.test/a.mp4", "file:///a.mp4", 15_000, {
    onProgress,
  });
  // Attached before the clock moves, so the rejection already has a handler when it comes.
  const outcome = expect(download.finally(hasEnded)).rejects.toThrow("stalled");
  // Ten waits of 14 seconds make 140 in all, yet each stays under the limit of 15.
  for (let received = 1; received <= 10; received += 1) {
    await jest.advanceTimersByTimeAsync(14_000);
    line.onProgress?.(received, 100);
  }
  expect(hasEnded).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(15_000);
  await outcome;
  // Progress after the end must not reach the caller, and no timer may be left.
  line.onProgress?.(11, 100);
  expect([onProgress.mock.calls.length, jest.getTimerCount()]).toEqual([10, 0]);
});
