/*
 * Ties a guidance object, which lives outside React's state, to a component: each change of input
 * is passed to it in an effect, and its signals flow back as plain values.
 */
import { useEffect, useState } from "react";
import { useSpeechVolume } from "@/companion/voice/speechVolume";
import { useSignal } from "@/core/state/signal";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { createDisconnectGuidance, type GuidanceInput } from "./disconnectGuidance";

export function useDisconnectGuidance(input: GuidanceInput) {
  const { phase, configured, durationSeconds, elapsedSeconds, blocked, focused } = input;
  const duck = useAmbientAudio((audio) => audio.setAmbientDucked);
  const [guidance] = useState(() => createDisconnectGuidance(duck));
  useEffect(() => guidance.start(), [guidance]);
  // The fields are listed one by one because a caller may build a new input object for each
  // render, which would otherwise rerun this effect every time.
  useEffect(
    () => guidance.follow({ phase, configured, durationSeconds, elapsedSeconds, blocked, focused }),
    [blocked, configured, durationSeconds, elapsedSeconds, focused, guidance, phase],
  );

  // What is sounding stays in here and only decides whether the speech volume is watched.
  const { sounding, ...state } = useSignal(guidance.state);
  const { muted, saveFailed } = useSignal(guidance.mute.state);
  const { toggleMuted, continueSilent, dismissError } = guidance.mute;
  return {
    ...state,
    canStart: state.preparationState === "ready",
    lowVolume: useSpeechVolume(sounding !== null),
    muted,
    saveFailed,
    toggleMuted,
    continueSilent,
    dismissError,
  };
}
