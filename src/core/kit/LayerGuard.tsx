import { useLayoutEffect } from "react";
import { createSignal, useSignal } from "@/core/state/signal";
import { DoubleTapGuard, FingerGuard, useDoubleTapGuard, useJustChanged } from "./DoubleTapGuard";

/** Counts the touches that brought something else under the finger. */
const changes = createSignal(0);
/** Called by such a touch: a second one right after it presses nothing. */
export const endDoubleTap = () => changes.set(changes.get() + 1);

/** Lies where the finger was, for a moment after each change. */
function useLayerGuard() {
  const count = useSignal(changes);
  return useJustChanged(count) ? <FingerGuard key={count} /> : null;
}

/** For a dialog, which lies above the pages' guard. Once it has left, its closing touch still counts. */
export function useDialogGuard(visible: boolean) {
  const isChanging = useDoubleTapGuard(visible);
  const layerGuard = useLayerGuard();
  if (isChanging && (visible || layerGuard)) return <DoubleTapGuard />;
  return visible ? layerGuard : null;
}

/**
 * Lies over the pages for a moment after each change, so that a double tap is one step. A dialog's own guard
 * does not outlast an owner that takes the dialog away at once.
 */
export function LayerGuard() {
  return useLayerGuard();
}

/** Raises the guard when a layer within a page comes, and when it goes. */
export function useGuardedLayer(isShown: boolean): void {
  useLayoutEffect(() => {
    if (!isShown) return;
    endDoubleTap();
    return endDoubleTap;
  }, [isShown]);
}
