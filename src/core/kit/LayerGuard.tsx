import { useEffect, useLayoutEffect, useState } from "react";
import { createSignal, useSignal } from "@/core/state/signal";
import { DOUBLE_TAP_MS } from "./doubleTap";
import { DoubleTapGuard } from "./DoubleTapGuard";

/** Counts the pages that were opened, and the layers that have come or gone. */
const changes = createSignal(0);
export const countLayerChange = () => changes.set(changes.get() + 1);

/**
 * Lies over the pages for a moment after each change, so that a double tap is one step. A dialog's own guard
 * does not outlast an owner that takes the dialog away at once.
 */
export function LayerGuard() {
  const count = useSignal(changes);
  const [settled, setSettled] = useState(count);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(count), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, [count]);
  return settled === count ? null : <DoubleTapGuard />;
}

/** Raises the guard when a layer within a page comes, and when it goes. */
export function useGuardedLayer(isShown: boolean): void {
  useLayoutEffect(() => {
    if (!isShown) return;
    countLayerChange();
    return countLayerChange;
  }, [isShown]);
}
