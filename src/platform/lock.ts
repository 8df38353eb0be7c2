import { createQueue, type Queue } from "@/core/async/queue";

/** Jobs take turns with everything else that works on the same data. A phone runs the app once. */
export function createLock(_name: string): Queue {
  return createQueue();
}
