/** Something slow that the start begins, and whoever needs it first takes over. */
export function createHeadStart<T>(begin: () => Promise<T>) {
  let begun: Promise<T> | null = null;
  return {
    start() {
      const started = (begun = begin());
      // What failed before anybody needed it may work by then.
      started.catch(() => {
        if (begun === started) begun = null;
      });
    },
    /** Only once: after a failure the next one begins anew. */
    take(): Promise<T> {
      const taken = begun ?? begin();
      begun = null;
      return taken;
    },
  };
}
