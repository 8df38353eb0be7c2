/**
 * Work that runs only when one of the values it watches has changed. What a run gives back is
 * called before the next one, and at `stop`.
 */
export function createReaction() {
  let seen: readonly unknown[] | null = null;
  let undo: (() => void) | void;

  function stop() {
    undo?.();
    undo = undefined;
    seen = null;
  }

  return {
    stop,
    watch(values: readonly unknown[], run: () => (() => void) | void): void {
      if (seen?.every((value, index) => Object.is(value, values[index]))) return;
      stop();
      seen = values;
      undo = run();
    },
  };
}
