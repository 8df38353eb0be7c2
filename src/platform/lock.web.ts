import { createQueue, type Queue } from "@/core/async/queue";

/** Every tab runs the app anew on the same data; they take turns by the lock's name. */
export function createLock(name: string): Queue {
  // A page that is not served securely has no locks.
  if (!navigator.locks) return createQueue();
  return async (job) => navigator.locks.request(`ostrel/${name}`, async () => job());
}
