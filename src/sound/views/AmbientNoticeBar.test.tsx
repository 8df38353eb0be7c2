/*
 * Checks that the notice bar's action button can replace one notice with another, and that the
 * bar's own dismissal leaves the newer one in place.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { appStrings } from "@/core/texts/appStrings";
import { createAmbientMixer } from "@/sound/mixer/ambientMixer";
import { registerRecitationControls, setRecitationPolicy } from "@/sound/session/recitationPolicy";
import { renderScreen } from "@tests/renderScreen";
import { AmbientNoticeBar } from "./AmbientNoticeBar";

const texts = appStrings.ambientAudio;
const recite = (active: boolean) => setRecitationPolicy({ active, paused: false, allowedSoundIds: [] });

test("a button that leads to the next notice does not take it away", async () => {
  jest.useFakeTimers();
  const unregister = registerRecitationControls({ stop: () => recite(false), interrupt() {} });
  const mixer = createAmbientMixer();
  const stop = mixer.start();
  // Four sounds fill the mix before the recitation starts with an empty allow list. The fifth,
  // oceanWaves, is refused, and once the button has ended the recitation the retry finds the mix
  // full and expects the maximumReached notice.
  for (const id of ["windowRain", "forestBreeze", "gentleStream", "brownNoise"]) await mixer.toggleSound(id);
  recite(true);
  await mixer.toggleSound("oceanWaves");
  renderScreen(<AmbientNoticeBar mixer={mixer} />);
  await act(async () => fireEvent.press(screen.getByText(texts.stopRecitationAndPlay)));
  expect(screen.getByText(texts.maximumReached)).toBeTruthy();
  stop();
  unregister();
});
