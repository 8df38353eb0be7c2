import { useEffect, useState } from "react";
import { useSpeechVolume } from "@/companion/voice/speechVolume";
import { useSignal } from "@/core/state/signal";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { createRecallCuePlayer } from "./recallCuePlayer";

/** Its two functions never change. */
export function useRecallCuePlayer({ rehearsal = false, muted = false } = {}) {
  const duck = useAmbientAudio((audio) => audio.setAmbientDucked);
  const [player] = useState(() => createRecallCuePlayer({ duck, rehearsal }));
  useEffect(() => player.start(), [player]);
  useEffect(() => player.setMuted(muted), [muted, player]);
  const state = useSignal(player.state);
  return { ...state, lowVolume: useSpeechVolume(state.speaking), play: player.play, stop: player.stop };
}
