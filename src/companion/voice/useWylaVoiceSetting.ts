import { useEffect, useState } from "react";
import { useSignal } from "@/core/state/signal";
import { createCompanionVoice } from "./companionVoice";

/** The mute switch, for the settings: a voice of its own that never speaks. */
export function useWylaVoiceSetting() {
  const [voice] = useState(createCompanionVoice);
  useEffect(() => voice.start(), [voice]);
  useEffect(() => voice.enable(), [voice]);
  const { muted, ready, saveFailed } = useSignal(voice.state);
  return { muted, ready, failed: saveFailed, toggle: voice.toggleMuted };
}
