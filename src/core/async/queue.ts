export type Queue = <T>(job: () => T | Promise<T>) => Promise<T>;

/** Runs jobs one after another in the order they were given; a failed job fails only its own caller. */
export function createQueue(): Queue {
  let last: Promise<unknown> = Promise.resolve();
  return function enqueue<T>(job: () => T | Promise<T>): Promise<T> {
    const result = last.then(job);
    last = result.catch(() => undefined);
    return result;
  };
}
