import { useIsFocused } from "expo-router";
import { useEffect } from "react";
import { onAppReturn } from "@/core/state/onAppReturn";
import { useAppActive } from "@/core/state/useAppActive";
import { useIntentions } from "@/intentions/IntentionsProvider";

const RELOAD_MS = 60_000;

/** A store of figures that can be read again. */
export interface Reloading {
  refresh(): Promise<void>;
  /** A load that is under way no longer counts. */
  dropLoad(): void;
}

/**
 * Keeps figures current while their page is looked at: it loads when the page gains focus, when the
 * app returns, when a session was finished, every minute, and when the `question` is another one.
 */
export function useReloads(store: Reloading, isWanted: boolean, question: string | number): void {
  const canRead = useIntentions((intentions) => intentions.isReady && !intentions.hasStorageError);
  const pulseId = useIntentions((intentions) => intentions.achievementProgressPulseId);
  const isOn = useIsFocused() && isWanted && canRead;
  const isAppActive = useAppActive();

  useEffect(() => {
    if (!isOn) return;
    void store.refresh();
    return store.dropLoad;
  }, [store, isOn, pulseId, question]);

  useEffect(() => (isOn ? onAppReturn(() => void store.refresh()) : undefined), [store, isOn]);

  useEffect(() => {
    if (!isOn || !isAppActive) return;
    const timer = setInterval(() => void store.refresh(), RELOAD_MS);
    return () => clearInterval(timer);
  }, [store, isOn, isAppActive]);
}
