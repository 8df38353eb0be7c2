import { createSignal } from "@/core/state/signal";

/** The latest category that was found for an intention, for whatever else shows that intention. */
export const foundCategory = createSignal<{ pathId: string; categoryId: string } | null>(null);
