/*
 * Drives the playback area with a real audio object and a fake key-value store, through the
 * slider's accessibility actions and the pause button. Each test starts the audio, plays one sound
 * and stops it at the end.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { createSignal } from "@/core/state/signal";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createAmbientAudio } from "@/sound/mixer/ambientAudio";
import { renderScreen } from "@tests/renderScreen";
import { PlaybackArea } from "./PlaybackArea";

// The store is shared by the tests, so a mix or volume saved in one must not reach the next.
beforeEach(() => keyValueStore.reset());

test("during a pause the master volume goes down to nothing and up again", async () => {
  jest.useFakeTimers();
  const audio = createAmbientAudio(createSignal(null));
  const stop = audio.start();
  await audio.mixer.toggleSound("windowRain");
  audio.mixer.setMuted(true);
  // A volume of 0.1 is one step above nothing: the decrement shows 0 and the increment shows 10,
  // as the slider reports percent.
  audio.mixer.changeVolume(0.1);
  renderScreen(<PlaybackArea audio={audio} mixerLimit={200} isPermanent />);
  // The icons arrive a moment later.
  await act(async () => {});
  const slider = screen.getByRole("slider");
  const step = (actionName: string) =>
    act(async () => fireEvent(slider, "accessibilityAction", { nativeEvent: { actionName } }));
  // The value may sit on the element under either of two props, so both are tried.
  const shown = () => slider.props.accessibilityValue?.now ?? slider.props["aria-valuenow"];
  await step("decrement");
  expect(shown()).toBe(0);
  await step("increment");
  expect(shown()).toBe(10);
  stop();
});

test("the button pauses what plays, and lets it go on", async () => {
  jest.useFakeTimers();
  const audio = createAmbientAudio(createSignal(null));
  const stop = audio.start();
  await audio.mixer.toggleSound("windowRain");
  renderScreen(<PlaybackArea audio={audio} mixerLimit={200} isPermanent />);
  await act(async () => {});
  for (const [name, isMuted] of [
    ["إيقاف الصوت مؤقتًا", true],
    ["متابعة الصوت", false],
  ] as const) {
    await act(async () => fireEvent.press(screen.getByRole("button", { name })));
    // The pause button goes through a single-tap guard, so the fake clock moves on between the two
    // presses.
    jest.advanceTimersByTime(500);
    expect(audio.mixer.state.get().isMuted).toBe(isMuted);
  }
  stop();
});
