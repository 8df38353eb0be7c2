import { useEffect, useEffectEvent } from "react";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import type { CompanionVoice } from "@/companion/voice/useCompanionVoice";

/** Lends the chat his words of encouragement, and the voice that speaks them. */
export function useEncouragementInChat(encourage: () => string | null, voice: CompanionVoice): void {
  const setFocusCompanion = useSmartWyla((wyla) => wyla.setFocusCompanion);
  const { active: speaking, muted, stop, toggleMuted } = voice;
  const say = useEffectEvent(encourage);
  useEffect(() => {
    setFocusCompanion({
      encourage: () => say(),
      speaking,
      stop,
      // He speaks only when he is asked.
      automatic: false,
      muted,
      setMuted: (next) => void (next !== muted && toggleMuted()),
    });
  }, [muted, setFocusCompanion, speaking, stop, toggleMuted]);
  useEffect(() => () => setFocusCompanion(null), [setFocusCompanion]);
}
