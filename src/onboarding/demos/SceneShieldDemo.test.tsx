/*
 * Drives the lock demo through its props alone: no gesture is made, the `locked` flag is flipped
 * by a rerender under a stopped clock, and the audio and haptics fakes are read for the outcome.
 * Both fakes are shared by the tests, so they are emptied before each one.
 */
import { screen } from "@testing-library/react-native";
import { audio } from "@/platform/audio.fake";
import { playedHaptics } from "@/platform/haptics.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { SceneShieldDemo } from "./SceneShieldDemo";

const shield = (locked: boolean, soundOn: boolean) => (
  <SceneShieldDemo
    action={{ label: "التالي", onPress() {} }}
    honest="تجربة"
    intention="درس"
    locked={locked}
    onLock={() => {}}
    soundOn={soundOn}
  />
);

beforeEach(() => {
  audio.reset();
  // Emptied in place, because an imported binding cannot be reassigned.
  playedHaptics.length = 0;
});

test("the lock ticks at its three quarters and sounds, and leaving cuts the sound off", async () => {
  const clock = stopClock("2026-03-02T09:00");
  renderScreen(shield(false, true));
  await clock.advance(100);
  expect([audio.players, screen.queryByText("التالي")]).toEqual([[], null]);
  // The player list was empty just before, so the sound found below comes from this flip.
  screen.rerender(shield(true, true));
  await clock.advance(1000);
  expect(playedHaptics).toEqual(Array(3).fill("segment-frequent-tick"));
  expect(audio.players.map((player) => player.status().phase)).toEqual(["playing"]);
  screen.unmount();
  expect(audio.players[0]!.released).toBe(true);
});

test("shown locked it offers only the way on, and sound that comes later plays nothing", async () => {
  const clock = stopClock("2026-03-02T09:00");
  renderScreen(shield(true, false));
  // Only `soundOn` changes here, and the playing effect depends on `locked` alone.
  screen.rerender(shield(true, true));
  await clock.advance(1000);
  expect(screen.getByRole("button")).toHaveAccessibleName("التالي");
  expect([audio.players, playedHaptics]).toEqual([[], []]);
});
