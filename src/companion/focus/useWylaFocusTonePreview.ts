/*
 * Plays a sample of a tone, or shows its words where it isn't heard. `previewed` counts as playing
 * only while the voice is active, so the end of a sample needs no reset.
 */
import { useState } from "react";
import { useWylaHelpVoice } from "@/companion/help/useWylaHelpVoice";
import { useWylaHelpStore } from "@/companion/help/WylaHelpProvider";
import { focusCompanionRecording } from "./focusClips";
import type { WylaFocusTone } from "./focusCompanionSettings";

const sampleOf = (tone: WylaFocusTone) => focusCompanionRecording(tone, "focus_tap_early_01");

/** A sample of each tone: heard, or written where it can't be. */
export function useWylaFocusTonePreview() {
  const voice = useWylaHelpVoice(useWylaHelpStore());
  const [previewed, setPreviewed] = useState<WylaFocusTone | null>(null);
  const [written, setWritten] = useState<WylaFocusTone | null>(null);
  const playing = voice.active ? previewed : null;

  function toggle(tone: WylaFocusTone) {
    voice.stop();
    if (playing === tone) return;
    const options = { duckLevel: 0.35, onUnheard: () => setWritten(tone) };
    setPreviewed(tone);
    setWritten(null);
    // `written` still has its value from before this tap. Without sound, a second tap on the same
    // tone therefore closes its words instead of showing them again.
    if (!voice.play(sampleOf(tone), false, false, undefined, options) && written !== tone) setWritten(tone);
  }

  return {
    playing,
    written,
    writtenText: written && sampleOf(written).transcript,
    muted: voice.muted,
    toggle,
  };
}
