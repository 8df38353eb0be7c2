/*
 * Runs the story sound against fake players and fake timers, reading volumes as pairs of music and
 * lake. `playing` brings a test to full volume, and the release it stores is called after each
 * test.
 */
import { moveApp } from "@/platform/appState.fake";
import { audio } from "@/platform/audio.fake";
import { createStorySound } from "./storySound";

let release: () => void;

beforeEach(audio.reset);
afterEach(() => release());

function playing() {
  jest.useFakeTimers();
  const sound = createStorySound();
  release = sound.hold();
  sound.play();
  // Wanting the sound is not enough: players appear once it is also allowed.
  expect(audio.players).toEqual([]);
  sound.allow(true);
  jest.advanceTimersByTime(900);
  return sound;
}

const heard = () =>
  audio.players.map((player) =>
    player.status().phase === "playing" ? Number(player.volume.toFixed(4)) : "still",
  );

test("the music gives way to a shot and more to the voice, and nothing ticks in between", () => {
  const sound = playing();
  expect([heard(), jest.getTimerCount()]).toEqual([[0.75, 0.5], 0]);
  // The music's factor falls from 1 to 0.45 in six ticks of 50 ms, and 0.75 × 0.45 = 0.3375.
  sound.duckForShot(true);
  jest.advanceTimersByTime(300);
  expect(heard()).toEqual([0.3375, 0.5]);
  sound.duckForVoice(true);
  jest.advanceTimersByTime(150);
  expect([heard(), jest.getTimerCount()]).toEqual([[0.15, 0.5], 0]);
});

test("the last fade takes its whole time, and unmuting does not bring the story back", () => {
  const sound = playing();
  sound.fadeOut(2000);
  // A pause must not shorten the last fade: halfway through its 2000 ms, both stand at half
  // volume.
  sound.pause();
  jest.advanceTimersByTime(1000);
  expect(heard()).toEqual([0.375, 0.25]);
  sound.allow(false);
  sound.allow(true);
  jest.advanceTimersByTime(1000);
  expect(heard()).toEqual(["still", "still"]);
  release();
  expect(audio.players.map(({ released }) => released)).toEqual([true, true]);
});

test("leaving the app silences it at once, and music that is over stays over", () => {
  const sound = playing();
  audio.players[0]!.finish();
  moveApp("background");
  // In the background this starts nothing, so it takes another call after the return.
  sound.play();
  expect(heard()).toEqual(["still", "still"]);
  moveApp("active");
  sound.play();
  jest.advanceTimersByTime(900);
  expect(heard()).toEqual(["still", 0.5]);
});
