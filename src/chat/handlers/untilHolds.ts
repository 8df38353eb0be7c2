/** Leaves a command time to report before its own limit makes it uncertain. */
const PATIENCE_MS = 15_000;

/** Waits for something that the user or the network decides; the caller looks afterwards at what came of it. */
export function untilHolds(source: { subscribe(listener: () => void): () => void }, holds: () => boolean) {
  return new Promise<void>((resolve) => {
    if (holds()) return resolve();
    const timer = setTimeout(finish, PATIENCE_MS);
    const unsubscribe = source.subscribe(() => holds() && finish());
    function finish() {
      clearTimeout(timer);
      unsubscribe();
      resolve();
    }
  });
}
