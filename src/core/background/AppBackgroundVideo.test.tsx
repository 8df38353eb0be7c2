import { act, render } from "@testing-library/react-native";
import { moveApp } from "@/platform/appState.fake";
import { video } from "@/platform/video.fake";
import { stopClock } from "@tests/clock";
import { AppBackgroundVideo } from "./AppBackgroundVideo";

test("a film without a picture is dropped after 8 s and tried once more, and again after a return", async () => {
  const clock = stopClock("2026-03-02T09:00");
  render(<AppBackgroundVideo poster={1} />);
  await clock.advance(0);
  await clock.advance(8000);
  await clock.advance(499);
  expect(video.players).toHaveLength(1);
  await clock.advance(1);
  expect(video.players).toHaveLength(2);
  await clock.advance(60_000);
  expect(video.players).toHaveLength(2);
  act(() => moveApp("background"));
  await clock.advance(60_000);
  expect(video.players).toHaveLength(2);
  act(() => moveApp("active"));
  await clock.advance(500);
  expect(video.players).toHaveLength(3);
});
