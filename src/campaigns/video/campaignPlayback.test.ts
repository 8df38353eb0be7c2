/*
 * Runs one playback against a fake player, fake app states and fake timers, and checks when it
 * holds the sound and what its state tells. The helper starts a playback and lets its loading
 * settle; the function that ends it is kept for the cleanup after each test.
 */
import { moveApp } from "@/platform/appState.fake";
import { video } from "@/platform/video.fake";
import { isLessonVideoHoldingAudio } from "@/sound/session/lessonVideoAudio";
import { createCampaignPlayback } from "./campaignPlayback";

let stop = () => {};

async function play(position = 0) {
  const player = video.createPlayer();
  const options = {
    url: "https://films.test/a.mp4",
    title: "فيلم",
    position,
    onPlay: jest.fn(),
    onFullscreenChange: jest.fn(),
  };
  const playback = createCampaignPlayback(player, options);
  stop = playback.start();
  await jest.advanceTimersByTimeAsync(100);
  return { player, playback, ...options };
}

beforeEach(() => {
  jest.useFakeTimers();
  video.reset();
  moveApp("active");
});
afterEach(() => stop());

test("it has the sound while it plays, goes on in full screen, and stops when the app is left", async () => {
  const { player, playback, onPlay } = await play();
  playback.setFullScreen(true);
  // Full screen lets the film go on in the background; the same move after full screen is left
  // must stop it.
  moveApp("background");
  expect([player.isPlaying(), player.mixing, onPlay.mock.calls.length]).toEqual([true, "alone", 1]);
  moveApp("active");
  playback.setFullScreen(false);
  moveApp("background");
  expect([player.isPlaying(), player.mixing, isLessonVideoHoldingAudio()]).toEqual([false, "auto", false]);
});

test("a long wait is told, and a try that never loaded keeps the place for the next", async () => {
  video.loadsLate = true;
  const { player, playback, onPlay } = await play(12);
  await jest.advanceTimersByTimeAsync(15_000);
  expect(playback.state.get()).toMatchObject({ isLoading: true, isDelayed: true });
  player.fail();
  expect(playback.state.get()).toMatchObject({ hasFailed: true, isLoading: false, isDelayed: false });
  // Loading never finished, so the answer is the 12 that was given and not the player's own
  // position.
  expect([playback.position(), onPlay.mock.calls]).toEqual([12, []]);
});
