import { useSyncExternalStore } from "react";
import { createListeners } from "@/core/state/listeners";

const changed = createListeners();
let missing = 0;

/** Notes a part of the app that comes over the line, however slow that is. */
export function awaitArrival(part: Promise<unknown>): void {
  count(1);
  const settle = () => count(-1);
  part.then(settle, settle);
}

function count(more: number) {
  missing += more;
  changed.notify();
}

const haveAllArrived = () => missing === 0;

export const useAllArrived = (): boolean => useSyncExternalStore(changed.add, haveAllArrived);
