/** One figure of the result; `run.mjs` sets it in columns, beside the same one without a JIT. */
export function print(name: string, value: string): void {
  console.log(`${name}\t${value}`);
}

export function median(values: readonly number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!;
}

/** The median time of several runs, in ms, after one that warms up. */
export async function time(runs: number, work: () => unknown): Promise<number> {
  await work();
  const times: number[] = [];
  for (let run = 0; run < runs; run += 1) {
    const start = performance.now();
    await work();
    times.push(performance.now() - start);
  }
  return median(times);
}
