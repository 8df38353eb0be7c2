/*
 * Turns the state of the ambient sounds into the icon, tone, texts and press action of a tile.
 * Each selector picks one small part of the audio context, and the value text is chosen from those
 * parts.
 */
import { appStrings } from "@/core/texts/appStrings";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { isAudible, isMutedWithoutRadio } from "./audibleState";

/** The sounds as a tile of a control sheet. */
export function useAmbientSoundTile(onOpen?: () => void) {
  const audible = useAmbientAudio(isAudible);
  const isMuted = useAmbientAudio(isMutedWithoutRadio);
  const isRadioPlaying = useAmbientAudio((audio) => audio.isRadioPlaying);
  const openPanel = useAmbientAudio((audio) => audio.openPanel);
  const { tile, open } = appStrings.ambientAudio;

  // The radio is asked first because it also makes audible true, and would otherwise read as the
  // mix playing.
  function getValue() {
    if (isRadioPlaying) return tile.radio;
    if (isMuted) return tile.muted;
    return audible ? tile.playing : tile.idle;
  }

  return {
    accessibilityHint: open,
    icon: isMuted ? "headphones-off" : "headphones",
    onPress() {
      onOpen?.();
      openPanel();
    },
    title: tile.title,
    tone: audible ? ("on" as const) : ("neutral" as const),
    value: getValue(),
  };
}
