/*
 * Renders both hooks without any provider and expects null from each instead of an error.
 */
import { renderHook } from "@testing-library/react-native";
import { useQuranRadio } from "@/sound/radio/QuranRadioProvider";
import { useOptionalAmbientAudio } from "./AmbientAudioProvider";

test("a view outside the providers finds no sounds and no radio", () => {
  const { result } = renderHook(() => [useOptionalAmbientAudio(), useQuranRadio()]);
  expect(result.current).toEqual([null, null]);
});
