import { useLayoutEffect } from "react";
import { createSignal, useSignal } from "@/core/state/signal";
import { DoubleTapGuard, useJustChanged } from "./DoubleTapGuard";

/** Counts the pages that were opened or left, and the layers that have come or gone. */
const changes = createSignal(0);
export const countLayerChange = () => changes.set(changes.get() + 1);

/** True for a moment after each change. */
export function useLayerChanged(): boolean {
  return useJustChanged(useSignal(changes));
}

/**
 * Lies over the pages for a moment after each change, so that a double tap is one step. A dialog's own guard
 * does not outlast an owner that takes the dialog away at once.
 */
export function LayerGuard() {
  return useLayerChanged() ? <DoubleTapGuard /> : null;
}

/** Raises the guard when a layer within a page comes, and when it goes. */
export function useGuardedLayer(isShown: boolean): void {
  useLayoutEffect(() => {
    if (!isShown) return;
    countLayerChange();
    return countLayerChange;
  }, [isShown]);
}
