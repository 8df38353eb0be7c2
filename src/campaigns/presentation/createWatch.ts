/**
 * Work that stands on some values: it starts anew whenever one of them is another, and what it
 * answered last, if anything, is called first.
 */
export function createWatch(work: () => (() => void) | undefined) {
  let seen: readonly unknown[] | null = null;
  let cancel: (() => void) | undefined;
  return {
    follow(...values: unknown[]) {
      if (seen?.every((value, index) => Object.is(value, values[index]))) return;
      seen = values;
      cancel?.();
      cancel = work();
    },
    stop() {
      cancel?.();
      cancel = undefined;
      seen = null;
    },
  };
}
