/** Callers that ask while the work for the same key is under way all get its one result. */
export function createShared<A extends unknown[], T>(
  work: (...args: A) => Promise<T>,
  keyOf: (...args: A) => string = () => "",
): (...args: A) => Promise<T> {
  const running = new Map<string, Promise<T>>();
  return (...args) => {
    const key = keyOf(...args);
    const current = running.get(key);
    if (current) return current;
    const started = (async () => work(...args))().finally(() => running.delete(key));
    running.set(key, started);
    return started;
  };
}
