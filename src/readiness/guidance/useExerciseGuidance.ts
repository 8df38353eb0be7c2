/*
 * Binds one guidance object to a screen. Progress becomes a cue index, the mute switch and focus
 * become `present` and `muted`, and effects hand these to the guidance, whose signal comes back as
 * the state to draw. Loading is declared before following, so that the first moment meets its
 * players.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { findDeviceVoice } from "@/companion/voice/deviceVoice";
import { useSpeechVolume } from "@/companion/voice/speechVolume";
import { useSignal } from "@/core/state/signal";
import { useAppActive } from "@/core/state/useAppActive";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import {
  createExerciseGuidance,
  guidanceCueIndex,
  type GuidanceCues,
  keyOfSources,
} from "./exerciseGuidance";
import { useGuidanceMute } from "./useGuidanceMute";
import type { AudioPreparationState } from "./watchAudioPreparation";

interface Input {
  /** Null while they are not on the device. */
  cues: GuidanceCues | null;
  progress: number;
  running: boolean;
  complete: boolean;
  reset: boolean;
  focused: boolean;
}

/** The spoken guidance of the quick and the visual minute, with its mute switch. */
export function useExerciseGuidance({ cues, progress, running, complete, reset, focused }: Input) {
  const duck = useAmbientAudio((audio) => audio.setAmbientDucked);
  // Made once per mounted screen. The initializer form keeps a render from building another one
  // with its own players.
  const [guidance] = useState(() => createExerciseGuidance(duck));
  const { settled, ...mute } = useGuidanceMute(focused);
  const { muted } = mute;
  useEffect(() => {
    void findDeviceVoice();
    return guidance.dispose;
  }, [guidance]);

  const sources = cues?.sources ?? [];
  const key = keyOfSources(sources);
  // An effect event reads the newest `sources` while the effect depends on `key` alone, so a new
  // array with equal content does not reload the players.
  const load = useEffectEvent(() => guidance.load(sources));
  useEffect(() => load(), [key]);

  // With thresholds 0 and 0.5, a progress of 0.6 gives 1. Without cues it gives -1, which matches
  // no slot. The effect below thus runs when a threshold is crossed, not at every progress update.
  const index = guidanceCueIndex(progress, cues?.thresholds ?? []);
  const present = useAppActive() && focused && settled;
  useEffect(
    () => guidance.follow({ index, running, complete, reset, present, muted }),
    [complete, guidance, index, muted, present, reset, running],
  );

  const { sourcesKey, preparation, speaking, playbackFailed } = useSignal(guidance.state);
  // In the render that brings new sources, the signal still speaks of the earlier set. Comparing
  // the keys shows "loading" until the effect has loaded them.
  const ofPlayers = settled && sourcesKey === key ? preparation : "loading";
  // Muted guidance needs no sound, so failed or slow audio does not hold up the start.
  const preparationState: AudioPreparationState = settled && muted ? "ready" : ofPlayers;
  return {
    ...mute,
    preparationState,
    canStart: preparationState === "ready",
    playbackFailed,
    lowVolume: useSpeechVolume(speaking),
    stop: guidance.stop,
  };
}
