/*
 * Checks when the pop sounds and which variant is heard, by setting the clock and looking for a
 * playing fake player. The module keeps its last time and variant across the calls, so the order
 * of the expectations matters.
 */
import { audio } from "@/platform/audio.fake";
import { acquireAudioCapture, releaseAudioCapture } from "@/sound/session/audioSession";
import { acquireSmartWylaAudio } from "./acquireSmartWylaAudio";
import { playCompanionPopSound } from "./playCompanionPopSound";

jest.mock("@assets/sounds/companion/wyla_pop_out_1.wav", () => 1);
jest.mock("@assets/sounds/companion/wyla_pop_out_2.wav", () => 2);
jest.mock("@assets/sounds/companion/wyla_pop_out_3.wav", () => 3);

/** The sound that is heard, if any. */
async function popAt(time: number) {
  jest.setSystemTime(time);
  audio.reset();
  playCompanionPopSound();
  // Lets the promises behind the playback settle.
  await jest.advanceTimersByTimeAsync(0);
  return audio.players.find((player) => player.status().phase === "playing")?.source ?? null;
}

test("the pops take turns, at most one in half a minute, and never while a call holds anything", async () => {
  jest.useFakeTimers();
  // 29,999 ms is one short of the interval; 30,000 is enough.
  expect([await popAt(0), await popAt(29_999), await popAt(30_000)]).toEqual([1, null, 2]);

  const release = acquireSmartWylaAudio(() => {})!;
  expect(await popAt(90_000)).toBeNull();
  release();
  await acquireAudioCapture();
  expect(await popAt(90_000)).toBeNull();
  await releaseAudioCapture();
  // The refused attempts used up neither the interval nor a turn, so the third sound follows.
  expect(await popAt(90_000)).toBe(3);

  // The clock was set back.
  expect(await popAt(80_000)).toBe(1);
});
