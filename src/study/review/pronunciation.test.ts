/*
 * Checks, against fake audio and app state, that a playing clip is paused and released by whatever
 * interrupts it, and that an open microphone refuses one before any player is made.
 */
import { moveApp } from "@/platform/appState.fake";
import { audio } from "@/platform/audio.fake";
import { acquireAudioCapture, releaseAudioCapture } from "@/sound/session/audioSession";
import { playPronunciation, stopPronunciation } from "./pronunciation";

beforeEach(() => jest.useFakeTimers());
// The clip is stopped while the fake clock is still in place, because its time limit was set on
// that clock.
afterEach(() => {
  stopPronunciation();
  moveApp("active");
  audio.reset();
  jest.useRealTimers();
});

// The last case advances by exactly the clip's limit, so it must follow `LONGEST_MS`.
test.each<[string, () => unknown]>([
  ["another clip", () => playPronunciation("other.mp3")],
  ["leaving the app", () => moveApp("background")],
  ["its time limit", () => jest.advanceTimersByTime(15_000)],
])("a clip is silenced and let go by %s", (_cause, interrupt) => {
  playPronunciation("word.mp3");
  const player = audio.players[0]!;
  expect(player.status().phase).toBe("playing");
  interrupt();
  expect([player.status().phase, player.released]).toEqual(["paused", true]);
});

test("nothing plays into an open microphone", async () => {
  await acquireAudioCapture();
  expect([playPronunciation("word.mp3"), audio.players]).toEqual([false, []]);
  await releaseAudioCapture();
});
