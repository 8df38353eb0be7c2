/*
 * Keeps records in a map behind the asynchronous store interface, and can be made to fail.
 * Operations go through `reading` or `writing`, which wait a microtask, check their failure field
 * and only then touch the map.
 */
import type { KeyValueStore } from "./keyValue";

export interface MemoryKeyValueStore extends KeyValueStore {
  readonly entries: Map<string, string>;
  /** While set, every call of that kind rejects with it. */
  failReads: Error | null;
  failWrites: Error | null;
  reset(): void;
}

export function createMemoryKeyValueStore(): MemoryKeyValueStore {
  const entries = new Map<string, string>();
  async function reading<T>(read: () => T): Promise<T> {
    await Promise.resolve();
    // Checked after the wait: a failure set right after the call, in the same synchronous run,
    // still makes it reject.
    if (store.failReads) throw store.failReads;
    return read();
  }
  async function writing(write: () => void): Promise<void> {
    await Promise.resolve();
    // Thrown before `write` runs, so a failed `multiSet` changes no entry.
    if (store.failWrites) throw store.failWrites;
    write();
  }
  const store: MemoryKeyValueStore = {
    entries,
    failReads: null,
    failWrites: null,
    reset() {
      // Emptied in place, so references to `entries` stay good.
      entries.clear();
      store.failReads = null;
      store.failWrites = null;
    },
    getItem: (key) => reading(() => entries.get(key) ?? null),
    setItem: (key, value) => writing(() => void entries.set(key, value)),
    removeItem: (key) => writing(() => void entries.delete(key)),
    multiGet: (keys) => reading(() => new Map(keys.map((key) => [key, entries.get(key) ?? null]))),
    multiSet: (pairs) => writing(() => pairs.forEach(([key, value]) => entries.set(key, value))),
    multiRemove: (keys) => writing(() => keys.forEach((key) => entries.delete(key))),
    allKeys: () => reading(() => [...entries.keys()]),
  };
  return store;
}

export const keyValueStore = createMemoryKeyValueStore();

export const readAhead = (): void => undefined;
