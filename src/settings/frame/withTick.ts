import { selectionFeedback } from "@/core/kit/hapticFeedback";

/** A press that gives the tick of a selection before it acts, and waits for nothing. */
export function withTick(act: () => unknown): () => void {
  return () => {
    selectionFeedback();
    act();
  };
}
