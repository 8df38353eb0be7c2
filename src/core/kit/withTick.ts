import { selectionFeedback } from "./hapticFeedback";

/** The action, after the haptic that every press on a row or a choice plays. */
export function withTick(action: () => unknown): () => void {
  return () => {
    selectionFeedback();
    action();
  };
}
