import { useEffect, useLayoutEffect, useState } from "react";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { DoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { createSignal, useSignal } from "@/core/state/signal";

/** Counts the layers that have come or gone. */
const changes = createSignal(0);
const countChange = () => changes.set(changes.get() + 1);

/**
 * The page's layers replace each other at once, with their back buttons in one place. This lies over
 * the page for a moment after it opens and after each change, so that a double tap is one step.
 */
export function LayerGuard() {
  const count = useSignal(changes);
  const [settled, setSettled] = useState<number | null>(null);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(count), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, [count]);
  return settled === count ? null : <DoubleTapGuard />;
}

/** Raises the guard when a layer comes, and when it goes. */
export function useGuardedLayer(isShown: boolean): void {
  useLayoutEffect(() => {
    if (!isShown) return;
    countChange();
    return countChange;
  }, [isShown]);
}
