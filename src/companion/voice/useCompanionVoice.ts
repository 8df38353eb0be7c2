import { useEffect, useLayoutEffect, useState } from "react";
import { useSignal } from "@/core/state/signal";
import { useOptionalGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { createCompanionVoice, type PlayLine, type VoiceLine } from "./companionVoice";
import { findDeviceVoice } from "./deviceVoice";
import { useSpeechVolume } from "./speechVolume";

export interface CompanionVoice {
  muted: boolean;
  /** The mute switch is known. */
  ready: boolean;
  /** So is the screen reader. */
  automaticReady: boolean;
  /** A line was accepted and is not over. */
  active: boolean;
  speaking: boolean;
  /** Accepted, and its player not started yet. */
  pending: boolean;
  lowVolume: boolean;
  failed: boolean;
  saveFailed: boolean;
  guidedPlaying: boolean;
  screenReader: boolean;
  /** False when the line is refused; the caller then shows its text or nothing. */
  play: PlayLine;
  toggle(line: VoiceLine): void;
  toggleMuted(): void;
  stop(): void;
}

/** The companion's voice for one screen; it falls silent when no longer `enabled`. Its functions never change. */
export function useCompanionVoice(enabled: boolean): CompanionVoice {
  const [voice] = useState(createCompanionVoice);
  const duck = useAmbientAudio((audio) => audio.setAmbientDucked);
  const isGuidedPlaying = useOptionalGuidedContentPlayback((playback) => playback?.isPlaying ?? false);
  const pauseGuided = useOptionalGuidedContentPlayback((playback) => playback?.pausePlayback);
  useLayoutEffect(
    () => voice.setSurroundings({ duck, isGuidedPlaying, pauseGuided: () => pauseGuided?.() }),
    [voice, duck, isGuidedPlaying, pauseGuided],
  );
  useLayoutEffect(() => voice.start(), [voice]);
  useLayoutEffect(() => (enabled ? voice.enable() : undefined), [voice, enabled]);
  useEffect(() => void findDeviceVoice(), []);

  const { waitsForVolume, screenReaderKnown, ...flags } = useSignal(voice.state);
  const isTooQuiet = useSpeechVolume(flags.speaking);
  return {
    ...flags,
    automaticReady: flags.ready && screenReaderKnown,
    lowVolume: waitsForVolume || isTooQuiet,
    guidedPlaying: isGuidedPlaying,
    play: voice.play,
    toggle: voice.toggle,
    toggleMuted: voice.toggleMuted,
    stop: voice.stop,
  };
}
