import { createLatest } from "@/core/async/latest";
import { onAppReturn } from "@/core/state/onAppReturn";
import type { ReadonlySignal } from "@/core/state/signal";

type Stop = () => void;

/** Starts anew whenever one of the chosen values changes, after stopping what ran for the earlier ones. */
export function watchValues<T, const Values extends readonly unknown[]>(
  signal: ReadonlySignal<T>,
  choose: (value: T) => Values,
  start: (...values: [...Values]) => Stop | void,
): Stop {
  let values: Values | null = null;
  let stop: Stop | void;
  function check() {
    const next = choose(signal.get());
    if (values && next.every((value, index) => Object.is(value, values![index]))) return;
    values = next;
    stop?.();
    stop = start(...next);
  }
  const unsubscribe = signal.subscribe(check);
  check();
  return () => {
    unsubscribe();
    stop?.();
  };
}

/** Runs the step now and at every return to the app; `isCurrent` tells whether its answer still counts. */
export function atEachReturn(step: (isCurrent: () => boolean) => Promise<void>): Stop {
  const begin = createLatest();
  function run() {
    step(begin()).catch(() => undefined);
  }
  run();
  const stopListening = onAppReturn(run);
  return () => {
    begin();
    stopListening();
  };
}
