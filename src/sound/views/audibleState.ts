import type { AmbientAudioContext } from "@/sound/mixer/ambientAudioContext";

/** The radio can be heard while the mix is muted. */
export function isAudible({ isPlaying, isMuted, isRadioPlaying }: AmbientAudioContext): boolean {
  return (isPlaying && !isMuted) || isRadioPlaying;
}

export function isMutedWithoutRadio({ isMuted, isRadioPlaying }: AmbientAudioContext): boolean {
  return isMuted && !isRadioPlaying;
}
