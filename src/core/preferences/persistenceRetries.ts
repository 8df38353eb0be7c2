/*
 * Turns the queue's status reports into timed retries, holding at most one timer and one listener
 * at once.
 */
import { onAppReturn } from "@/core/state/onAppReturn";
import type { PersistenceStatus } from "./persistenceQueue";

export const PREFERENCES_RETRY_DELAYS_MS = [5_000, 15_000, 30_000, 60_000] as const;

/** After a failed write tries again, each time later, and at every return to the app. */
export function createPersistenceRetries(retry: () => void) {
  let failures = 0;
  let disarm = () => {};
  return {
    follow(status: PersistenceStatus) {
      disarm();
      disarm = () => {};
      if (status === "saved") failures = 0;
      if (status !== "error") return;
      // The first four failures in a row wait 5, 15, 30 and 60 seconds; later ones run past the
      // list and stay at 60.
      const delay = PREFERENCES_RETRY_DELAYS_MS[failures] ?? PREFERENCES_RETRY_DELAYS_MS.at(-1);
      failures += 1;
      const timer = setTimeout(retry, delay);
      const stopListening = onAppReturn(retry);
      disarm = () => {
        clearTimeout(timer);
        stopListening();
      };
    },
    stop: () => disarm(),
  };
}
