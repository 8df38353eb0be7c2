import { useLayoutEffect } from "react";
import {
  CompanionPortrait,
  ReadinessCompanion,
  useCompanionVoice,
  useWylaHelpStore,
  type WylaHelpVisuals,
  WylaPageHost,
} from "@/companion/entry";

export const wylaHelpVisuals: WylaHelpVisuals = { Floating: ReadinessCompanion, Portrait: CompanionPortrait };

/** The one voice through which the help on every page speaks. */
export function WylaVoiceHost() {
  const store = useWylaHelpStore();
  const { muted, ready, automaticReady, active, speaking, pending, lowVolume, failed, ...rest } =
    useCompanionVoice(true);
  const { saveFailed, guidedPlaying, screenReader, play, toggle, toggleMuted, stop } = rest;
  // Stays the same record until one of its values changes.
  const voice = {
    muted,
    ready,
    automaticReady,
    active,
    speaking,
    pending,
    lowVolume,
    failed,
    saveFailed,
    guidedPlaying,
    screenReader,
    play,
    toggle,
    toggleMuted,
    stop,
  };

  // Before the frame is drawn, so that no help element shows an old state.
  useLayoutEffect(() => store?.setVoice(voice), [store, voice]);
  useLayoutEffect(() => () => store?.setVoice(null), [store]);

  return <WylaPageHost />;
}
