/** What the phone's engine has of the arrays of ES2023: all but `toSorted`, and nothing on typed arrays. */
interface ReadonlyArray<T> {
  findLast<S extends T>(isIt: (value: T, index: number, all: readonly T[]) => value is S): S | undefined;
  findLast(isIt: (value: T, index: number, all: readonly T[]) => unknown): T | undefined;
  findLastIndex(isIt: (value: T, index: number, all: readonly T[]) => unknown): number;
  toReversed(): T[];
  toSpliced(start: number, deleteCount?: number, ...items: T[]): T[];
  with(index: number, value: T): T[];
}

interface Array<T> {
  findLast<S extends T>(isIt: (value: T, index: number, all: T[]) => value is S): S | undefined;
  findLast(isIt: (value: T, index: number, all: T[]) => unknown): T | undefined;
  findLastIndex(isIt: (value: T, index: number, all: T[]) => unknown): number;
  toReversed(): T[];
  toSpliced(start: number, deleteCount?: number, ...items: T[]): T[];
  with(index: number, value: T): T[];
}
