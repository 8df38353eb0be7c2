import { act, render } from "@testing-library/react-native";
import { moveApp } from "@/platform/appState.fake";
import { stopClock } from "@tests/clock";
import { AppBackgroundVideo } from "./AppBackgroundVideo";

let players = 0;

jest.mock("expo-video", () => ({
  useVideoPlayer: () => jest.requireActual<typeof import("react")>("react").useState(mockPlayer)[0],
  VideoView: () => null,
}));

/** It plays, but never draws a frame. */
function mockPlayer() {
  players += 1;
  const startedAt = Date.now();
  return {
    addListener: () => ({ remove() {} }),
    replaceAsync: async () => undefined,
    play() {},
    pause() {},
    get currentTime() {
      return (Date.now() - startedAt) / 1000;
    },
  };
}

test("a film without a picture is dropped after 8 s and tried once more, and again after a return", async () => {
  const clock = stopClock("2026-03-02T09:00");
  render(<AppBackgroundVideo poster={1} />);
  await clock.advance(0);
  await clock.advance(8000);
  await clock.advance(499);
  expect(players).toBe(1);
  await clock.advance(1);
  expect(players).toBe(2);
  await clock.advance(60_000);
  expect(players).toBe(2);
  act(() => moveApp("background"));
  await clock.advance(60_000);
  expect(players).toBe(2);
  act(() => moveApp("active"));
  await clock.advance(500);
  expect(players).toBe(3);
});
