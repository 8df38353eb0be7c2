import { useEffect, useState } from "react";
import { useAppActive } from "@/core/state/useAppActive";
import { bloomSpeech } from "./bloomSpeech";
import { markFlowersSeen } from "./growthState";
import { getGrowthSnapshot, updateGrowth } from "./growthStore";
import { useGrowthStore } from "./useGrowthStore";

/** How long the words about a bloom stay. */
export const BLOOM_REVEAL_MS = 4000;
/** The time that the companion by the pot gets to show a bloom first. */
export const WYLA_REVEAL_GRACE_MS = 3000;

export interface WaitingReveal {
  ids: string[];
  /** Never empty. */
  speech: string[];
}

/** Reveals the flowers that nobody has shown after `delayMs`, and holds the words about them for a moment. */
export function useWaitingReveal(enabled: boolean, delayMs = 0): WaitingReveal | null {
  const unseen = useGrowthStore(({ state }) => state.unseen.join(","));
  const isActive = useAppActive();
  const [reveal, setReveal] = useState<WaitingReveal | null>(null);

  useEffect(() => {
    if (!enabled || !isActive || unseen === "") return;
    const ids = unseen.split(",");
    const timer = setTimeout(() => {
      updateGrowth((state) => markFlowersSeen(state, ids));
      const speech = bloomSpeech(getGrowthSnapshot().state.plants, ids);
      if (speech) setReveal({ ids, speech });
    }, delayMs);
    return () => clearTimeout(timer);
  }, [delayMs, enabled, isActive, unseen]);

  useEffect(() => {
    if (!reveal) return;
    const timer = setTimeout(() => setReveal(null), BLOOM_REVEAL_MS);
    return () => clearTimeout(timer);
  }, [reveal]);

  return reveal;
}
