/*
 * Repeats one request on a clock, passing on answers and failures until the returned function is
 * called. The next request is timed when the last one settles, so two of the same poll do not
 * overlap.
 */
import type { Clock } from "@/rooms/client/clock";
import { backoffDelay, retryAfterOf } from "./backoff";

interface Polling<T> {
  everyMs: number;
  firstInMs?: number;
  ask(): Promise<T>;
  onAnswer(answer: T): void;
  onFailure?(error: unknown): void;
}

/** Asks again and again, more slowly while it fails. Once it is stopped, a late answer is dropped. */
export function poll<T>(
  clock: Clock,
  { everyMs, firstInMs = 0, ask, onAnswer, onFailure }: Polling<T>,
): () => void {
  let isStopped = false;
  let failures = 0;
  let cancel: (() => void) | undefined;

  function askOnce() {
    ask().then(
      (answer) => {
        if (isStopped) return;
        failures = 0;
        // The next request is timed before `onAnswer` runs. If `onAnswer` stops the poll, there is
        // already a timer to cancel; timed afterwards, it would outlive the stop.
        cancel = clock.after(backoffDelay(everyMs, failures), askOnce);
        onAnswer(answer);
      },
      (error: unknown) => {
        if (isStopped) return;
        failures += 1;
        cancel = clock.after(backoffDelay(everyMs, failures, retryAfterOf(error)), askOnce);
        onFailure?.(error);
      },
    );
  }

  if (firstInMs > 0) cancel = clock.after(firstInMs, askOnce);
  else askOnce();
  return () => {
    isStopped = true;
    cancel?.();
  };
}
