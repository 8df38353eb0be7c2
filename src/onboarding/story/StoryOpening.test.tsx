/*
 * Plays the whole story opening against a fake video platform, a stopped clock and a faked app
 * state. `openStory` renders it and hands back the two players, a `tap`, a `wait`, and logs of the
 * music calls and reported beats. The tests then move the films by hand (first frame, position,
 * end, failure) and read the result from the stills' opacities, the players' sources and the texts
 * on the screen. The fakes are shared by the tests and are set back before each one.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { AccessibilityInfo } from "react-native";
import { getAnimatedStyle } from "react-native-reanimated";
import { moveApp } from "@/platform/appState.fake";
import { type FakeVideoPlayer, video } from "@/platform/video.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { StoryOpening } from "./StoryOpening";

// Each film becomes a plain name, so that `player.source` tells which film a player holds.
jest.mock("@assets/images/onboarding-story-shot-1.mp4", () => "shot 1");
jest.mock("@assets/images/onboarding-story-shot-2.mp4", () => "shot 2");
jest.mock("@assets/images/onboarding-story-shot-3.mp4", () => "shot 3");
jest.mock("@assets/images/onboarding-story-loop-1.mp4", () => "loop 1");
jest.mock("@assets/images/onboarding-story-loop-2.mp4", () => "loop 2");
jest.mock("@assets/images/onboarding-story-loop-3.mp4", () => "loop 3");

const HINT = "المس الشاشة للمتابعة.";

// The fakes live outside the tests, so a `loadsLate` or `refusesPlay` set in one could otherwise
// reach the next.
beforeEach(() => {
  video.reset();
  moveApp("active");
});

async function openStory({ startAtEnd = false, reduced = false } = {}) {
  jest.spyOn(AccessibilityInfo, "isReduceMotionEnabled").mockResolvedValue(reduced);
  const clock = stopClock("2026-03-02T09:00");
  const music: string[] = [];
  const beats: number[] = [];
  const sound = { play: () => music.push("play"), pause: () => music.push("pause"), duckForShot() {} };
  const props = { startAtEnd, sound, muted: false, onToggleMuted() {}, onDone() {} };
  renderScreen(<StoryOpening {...props} onBeat={(beat) => beats.push(beat)} />);
  /** In steps, because a wait may begin only when the one before it has been drawn. */
  async function wait(ms: number) {
    // `left >= 0` gives even `wait(0)` one step, which lets pending promises and effects settle;
    // `wait(250)` goes 100, 100, 50.
    for (let left = ms; left >= 0; left -= 100) await clock.advance(Math.min(left, 100));
  }
  await wait(0);
  // The order is that of the two `useFilm` calls in `StoryFilms`: shot first, loop second.
  const [shot, loop] = video.players as [FakeVideoPlayer, FakeVideoPlayer];
  async function tap() {
    fireEvent.press(screen.getByRole("button", { name: /للمتابعة/ }));
    await wait(0);
  }
  return { wait, tap, shot, loop, music, beats };
}

/**
 * The stills lie in an `aria-hidden` ground, so hidden elements must be included. They come in
 * beat order, one more than the beat has reached, up to three.
 */
const opacities = (id: string) =>
  screen.getAllByTestId(id, { includeHiddenElements: true }).map((view) => getAnimatedStyle(view).opacity);
const playing = () => video.players.filter((player) => player.isPlaying()).map((player) => player.source);
const draw = (...players: FakeVideoPlayer[]) =>
  act(() => players.forEach((player) => player.drawFirstFrame()));

test("a shot brings its words, hands over to its loop, and the next shot is loaded meanwhile", async () => {
  const { wait, tap, shot, loop, music } = await openStory();
  expect(opacities("still")[0]).toBe(1);
  draw(shot, loop);
  act(() => shot.advanceTo(1.4));
  await wait(500);
  expect(opacities("still")).toEqual([0, 0]);
  expect(opacities("story-word")).toEqual([1, 1, 0, 0, 0]);
  expect(music).toEqual(["pause", "play"]);

  // 800 ms outlasts the steps after the shot's end: hand-over at 300, pause at 620, loading the
  // next shot at 680.
  act(() => shot.finish());
  await wait(800);
  expect([playing(), shot.source]).toEqual([["loop 1"], "shot 2"]);
  expect(screen.getByTestId("story-shot", { includeHiddenElements: true })).toHaveStyle({ opacity: 0 });
  draw(shot);
  await tap();
  expect(playing()).toEqual(["shot 2", "loop 1"]);
  await wait(800);
  expect([playing(), loop.source]).toEqual([["shot 2"], "loop 2"]);
  expect(video.players.map((player) => player.muted)).toEqual([true, true]);
});

test("from shot to shot a still covers the gap, and the old shot's late reports are dropped", async () => {
  const { wait, tap, shot, loop } = await openStory();
  draw(shot, loop);
  act(() => shot.advanceTo(4));
  await wait(500);
  video.loadsLate = true;
  await tap();
  // These reports come from the player while "shot 2" is still loading. Were they counted for the
  // second beat, 4.1 s would bring out its words and the end would start its loop.
  act(() => shot.advanceTo(4.1));
  act(() => shot.finish());
  await wait(500);
  expect(opacities("still")).toEqual([1, 0, 0]);
  expect(screen.queryByText(HINT)).toBeNull();

  await act(async () => shot.finishLoading());
  draw(shot);
  await wait(500);
  expect([playing(), opacities("still")]).toEqual([["shot 2"], [0, 0, 0]]);
});

test("a shot that is skipped at once gets its loop at once", async () => {
  const { tap, loop } = await openStory();
  for (let count = 0; count < 3; count += 1) await tap();
  expect([loop.source, loop.isPlaying()]).toEqual(["loop 2", true]);
});

test.each<[string, (shot: FakeVideoPlayer) => void, number]>([
  ["fails", (shot) => shot.fail(), 0],
  ["is refused", (shot) => ((video.refusesPlay = true), shot.play()), 0],
  ["draws nothing", () => {}, 8000],
])("when a film %s, the stills keep the time, but not in the background", async (_, spoil, ms) => {
  const { wait, shot, music } = await openStory();
  act(() => spoil(shot));
  // The stills' clock starts after 400 ms, so about 0.6 s of the story has passed here, short of
  // the first word at 1.2 s. The 5 s in the background add nothing; the last 2.5 s make about 3.1
  // s, enough for the hint.
  await wait(ms + 1000);
  expect(video.players.map((player) => player.released)).toEqual([true, true]);
  act(() => moveApp("background"));
  await wait(5000);
  expect([screen.queryByText(HINT), music.at(-1)]).toEqual([null, "pause"]);
  act(() => moveApp("active"));
  await wait(2500);
  expect(screen.getByText(HINT)).toBeTruthy();
  expect([opacities("still")[0], music.at(-1)]).toEqual([1, "play"]);
});

test("under reduced motion no player is made, and two taps tell the story", async () => {
  const { tap, beats } = await openStory({ reduced: true });
  await tap();
  await tap();
  expect(screen.getByText("لنبدأ")).toBeTruthy();
  expect([video.players, beats]).toEqual([[], [0, 1, 2]]);
});

test("opened at its end it is told, and once left it does not call the fading music back", async () => {
  const { wait, loop, beats, music } = await openStory({ startAtEnd: true });
  await wait(1000);
  expect([playing(), beats]).toEqual([["loop 3"], [2]]);
  fireEvent.press(screen.getByText("لنبدأ"));
  // The first frame comes after the press on purpose: it reports that the pictures move, which
  // would otherwise start the music.
  draw(loop);
  expect(music).toEqual(["pause"]);
  screen.unmount();
  expect(video.players.map((player) => player.released)).toEqual([true, true]);
});
