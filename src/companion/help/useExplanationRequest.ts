import { useEffect, useEffectEvent } from "react";
import { useSignal } from "@/core/state/signal";
import type { WylaHelpCue } from "./helpCues";
import type { WylaHelpStore } from "./helpStore";

interface Place {
  /** What can be explained here. */
  cues: readonly WylaHelpCue[];
  isInDialog: boolean;
  /** The figure is there, and its voice has settled. */
  isReady: boolean;
  explain(cue: WylaHelpCue): void;
}

/** Serves whoever asks, from anywhere in the app, for an explanation of the place in front. */
export function useExplanationRequest(store: WylaHelpStore, { cues, isInDialog, isReady, explain }: Place) {
  const asked = useSignal(store.explanation);
  const isOffered = asked !== null && cues.includes(asked);
  const serve = useEffectEvent(() => {
    if (!asked) return;
    store.requestExplanation(null);
    if (isOffered) explain(asked);
  });
  // A dialog leaves what it does not know to the page beneath it.
  const isDecided = asked !== null && (isOffered ? isReady : !isInDialog);
  useEffect(() => (isDecided ? serve() : undefined), [isDecided]);
}
