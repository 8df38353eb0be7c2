import { act, fireEvent, screen } from "@testing-library/react-native";
import { renderScreen } from "@tests/renderScreen";
import { createSignal } from "@/core/state/signal";
import { createAmbientAudio } from "@/sound/mixer/ambientAudio";
import { PlaybackArea } from "./PlaybackArea";

test("during a pause the master volume goes down to nothing and up again", async () => {
  jest.useFakeTimers();
  const audio = createAmbientAudio(createSignal(null));
  const stop = audio.start();
  await audio.mixer.toggleSound("windowRain");
  audio.mixer.setMuted(true);
  audio.mixer.changeVolume(0.1);
  renderScreen(<PlaybackArea audio={audio} mixerLimit={200} isPermanent />);
  // The icons arrive a moment later.
  await act(async () => {});
  const slider = screen.getByRole("slider");
  const step = (actionName: string) =>
    act(async () => fireEvent(slider, "accessibilityAction", { nativeEvent: { actionName } }));
  const shown = () => slider.props.accessibilityValue?.now ?? slider.props["aria-valuenow"];
  await step("decrement");
  expect(shown()).toBe(0);
  await step("increment");
  expect(shown()).toBe(10);
  stop();
});
