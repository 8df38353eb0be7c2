/**
 * Work that must see the latest state but not run twice at once: all calls during a run ask for
 * one more round of it, and get the run's end. The arguments are those of the call that began it.
 */
export function createRerun<A extends unknown[]>(
  work: (...args: A) => Promise<unknown>,
): (...args: A) => Promise<void> {
  let running: Promise<void> | null = null;
  let again = false;

  async function run(args: A) {
    try {
      do {
        again = false;
        await work(...args);
      } while (again);
    } finally {
      running = null;
    }
  }

  return (...args) => {
    again = true;
    // Begun a moment later, so that a call from inside the work finds the run.
    return (running ??= Promise.resolve(args).then(run));
  };
}
