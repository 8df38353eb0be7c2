/*
 * Runs the interlude against a fake video player, fake haptics and a stopped clock, so that its
 * timing can be checked to the millisecond. The cases cover a normal run, a tap that ends it
 * early, and a film that never draws.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { AccessibilityInfo } from "react-native";
import { moveApp } from "@/platform/appState.fake";
import { playedHaptics } from "@/platform/haptics.fake";
import { video } from "@/platform/video.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { SproutInterlude } from "./SproutInterlude";

/**
 * Reduced motion is mocked as off, or the interlude would skip the film and create no player to
 * return. Advancing by 0 lets that mocked promise settle before the test goes on.
 */
async function plant() {
  video.reset();
  playedHaptics.length = 0;
  jest.spyOn(AccessibilityInfo, "isReduceMotionEnabled").mockResolvedValue(false);
  const clock = stopClock("2026-03-02T09:00");
  const onDone = jest.fn();
  const sprout = (soundOn: boolean) => <SproutInterlude intention="درس" onDone={onDone} soundOn={soundOn} />;
  renderScreen(sprout(false));
  await clock.advance(0);
  // Each step advances the clock separately, so a timer that starts as a result of one step is
  // counted from there in the next.
  async function wait(...steps: number[]) {
    for (const ms of steps) await clock.advance(ms);
  }
  return { wait, onDone, film: video.players[0]!, unmute: () => screen.rerender(sprout(true)) };
}

const tap = () => fireEvent.press(screen.getByRole("button"));

test("the film plays from its first frame, takes its sound, rests in the background and ends once", async () => {
  const { wait, onDone, film, unmute } = await plant();
  expect(film.isPlaying()).toBe(false);
  act(() => film.drawFirstFrame());
  // This tap comes too early to count; the film still plays a second later.
  tap();
  await wait(1000);
  expect([film.isPlaying(), film.muted]).toEqual([true, true]);
  unmute();
  expect(film.muted).toBe(false);
  act(() => moveApp("background"));
  expect(film.isPlaying()).toBe(false);
  act(() => moveApp("active"));
  await wait(1000);
  expect(playedHaptics).toEqual(["confirm"]);

  act(() => film.finish());
  act(() => moveApp("background"));
  act(() => moveApp("active"));
  expect(film.isPlaying()).toBe(false);
  // 500 ms hold the last picture, and 79 of the 80 ms before the caller is told have passed. The
  // next millisecond completes them, and 5000 more show that no second call follows.
  await wait(500, 79);
  expect(onDone).not.toHaveBeenCalled();
  tap();
  await wait(1, 5000);
  expect([onDone.mock.calls.length, film.released]).toEqual([1, true]);
});

test("a tap ends it after a second of film, and nothing is told once it has been removed", async () => {
  const { wait, onDone, film } = await plant();
  // Without a first frame the film starts after 2500 ms, and taps count 1000 ms after that.
  await wait(2500, 1000);
  tap();
  expect(film.released).toBe(true);
  screen.unmount();
  await wait(1000);
  expect(onDone).not.toHaveBeenCalled();
});

test("a film that draws nothing gives way to the still, which ends by itself", async () => {
  const { wait, onDone } = await plant();
  // The film is given up after 8000 ms, and the still then stands for 2600. The last step adds the
  // final 80.
  await wait(8000, 2599);
  expect(onDone).not.toHaveBeenCalled();
  await wait(1, 80);
  expect(onDone).toHaveBeenCalledTimes(1);
});
