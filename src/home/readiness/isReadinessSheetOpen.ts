/*
 * Holds the readiness sheet's open flag, shared by its importers, closed at first.
 */
import { createSignal } from "@/core/state/signal";

export const isReadinessSheetOpen = createSignal(false);
