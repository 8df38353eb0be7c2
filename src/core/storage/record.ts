import { createQueue } from "@/core/async/queue";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";

interface RecordOptions<T> {
  /** The key that is written. */
  key: string;
  /** Keys of earlier versions, newest first; each is read once and rewritten under `key`. */
  olderKeys?: readonly string[];
  /** What stands for a missing record. */
  empty: () => T;
  /** Turns stored JSON into a value field by field; null when nothing in it can be used. */
  parse: (stored: unknown, fromKey: string) => T | null;
  /** The stored form, where it differs from the value. */
  serialize?: (value: T) => unknown;
  /** A value that needs no record: writing it removes the key. */
  isEmpty?: (value: T) => boolean;
  storage?: KeyValueStore;
}

interface StoredRecord<T> {
  /** Rejects when the storage cannot be read; the stored text stays untouched. */
  read(): Promise<T>;
  write(value: T): Promise<void>;
  /**
   * Changes the newest value; rejects without writing when that could not be read. A change that
   * gives the same value back writes nothing.
   */
  update(change: (current: T) => T): Promise<T>;
  remove(): Promise<void>;
  /** Hears every value after it was written. */
  subscribe(listener: (value: T) => void): () => void;
}

/**
 * One versioned JSON record in the key-value store. All its reads and writes run in
 * order on one queue, so a later write never overtakes an earlier one.
 */
export function createRecord<T>(options: RecordOptions<T>): StoredRecord<T> {
  const { key, olderKeys = [], empty, parse, serialize = (value) => value } = options;
  const storage = options.storage ?? keyValueStore;
  const queue = createQueue();
  const listeners = new Set<(value: T) => void>();

  async function store(value: T) {
    if (options.isEmpty?.(value)) await storage.removeItem(key);
    else await storage.setItem(key, JSON.stringify(serialize(value)));
    for (const listener of [...listeners]) listener(value);
  }

  async function load(): Promise<T> {
    const candidates = [key, ...olderKeys];
    const texts = await storage.multiGet(candidates);
    for (const candidate of candidates) {
      const text = texts.get(candidate);
      if (text == null) continue;
      const value = parseText(text, candidate);
      if (value === null) continue;
      if (candidate !== key) {
        await storage.setItem(key, JSON.stringify(serialize(value)));
        await storage.removeItem(candidate);
      }
      return value;
    }
    return empty();
  }

  function parseText(text: string, fromKey: string): T | null {
    try {
      return parse(JSON.parse(text), fromKey);
    } catch {
      return null;
    }
  }

  return {
    read: () => queue(load),
    write: (value) => queue(() => store(value)),
    update: (change) =>
      queue(async () => {
        const current = await load();
        const next = change(current);
        if (!Object.is(next, current)) await store(next);
        return next;
      }),
    remove: () => queue(() => storage.removeItem(key)),
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}
