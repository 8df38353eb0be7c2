/** Fails with "command_timeout" when the work takes too long. The work itself goes on. */
export function commandDeadline<T>(work: Promise<T>, limitMs = 10_000): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error("command_timeout")), limitMs);
    void work.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
