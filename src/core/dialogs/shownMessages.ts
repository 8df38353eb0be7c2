import { useEffect } from "react";
import { createSignal, useSignal } from "@/core/state/signal";

const count = createSignal(0);

/** Counts the caller's message while it shows. */
export function useShownMessage(isShown: boolean): void {
  useEffect(() => {
    if (!isShown) return;
    count.update((now) => now + 1);
    return () => count.update((now) => now - 1);
  }, [isShown]);
}

/** Whether a passing message stands at the foot of the window, where nothing else may cover it. */
export function useHasMessage(): boolean {
  return useSignal(count, (now) => now > 0);
}
