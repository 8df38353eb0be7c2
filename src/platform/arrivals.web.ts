import { useSyncExternalStore } from "react";
import { createListeners } from "@/core/state/listeners";

const changed = createListeners();
let missing = 0;

/** Also a poor line brings a part in five minutes. One that stands still tells of no failure. */
async function longestArrival(): Promise<void> {
  // In steps: a device that sleeps meanwhile loses one of them, and not the whole time.
  for (let step = 0; step < 10; step += 1) await new Promise((resolve) => setTimeout(resolve, 30_000));
}

/** Notes a part of the app that comes over the line, until it is here, has failed or stands still. */
export async function awaitArrival(part: Promise<unknown>): Promise<void> {
  count(1);
  await Promise.race([part, longestArrival()]).catch(() => undefined);
  count(-1);
}

function count(more: number) {
  missing += more;
  changed.notify();
}

const haveAllArrived = () => missing === 0;

export const useAllArrived = (): boolean => useSyncExternalStore(changed.add, haveAllArrived);
