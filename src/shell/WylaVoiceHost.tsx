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
  const voice = useCompanionVoice(true);
  const { muted, ready, automaticReady, active, speaking, pending, lowVolume, failed } = voice;
  const { saveFailed, guidedPlaying, screenReader, play, toggle, toggleMuted, stop } = voice;

  // Before the frame is drawn, so that no help element shows an old state; a new record only for a real change.
  useLayoutEffect(() => {
    store?.setVoice({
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
    });
  }, [
    store,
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
  ]);
  useLayoutEffect(() => () => store?.setVoice(null), [store]);

  return <WylaPageHost />;
}
