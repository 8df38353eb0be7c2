import { createSignal, useSignal } from "@/core/state/signal";

/** Hides the tab bar and the cards above it while an exercise is opening. */
const isEntering = createSignal(false);

export const beginChromelessEntry = () => isEntering.set(true);
export const endChromelessEntry = () => isEntering.set(false);
export const useChromelessEntry = () => useSignal(isEntering);
