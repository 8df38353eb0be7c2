/*
 * Selects the task from the flow's state, so the caller follows the task and the mode.
 */
import { useSignal } from "@/core/state/signal";
import type { CardsFlow } from "./cardsFlow";
import type { CardsTask } from "./cardsTask";

/** Null outside the cards mode. */
export function useShownTask(flow: CardsFlow): CardsTask | null {
  return useSignal(flow.state, ({ task, active }) => (active ? task : null));
}
