import { createQueue } from "@/core/async/queue";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";

export interface RecordOptions<T> {
  /** The key that is written. */
  key: string;
  /** Keys of earlier versions, newest first; each is read once and rewritten under `key`. */
  olderKeys?: readonly string[];
  /** Leaves an older key in place after its value was rewritten, for a way back to an earlier app. */
  keepsOlderKeys?: boolean;
  /** What stands for a missing record. */
  empty: () => T;
  /** Turns stored JSON into a value field by field; null or an error when nothing in it can be used. */
  parse: (stored: unknown, fromKey: string) => T | null;
  /** The stored form, where it differs from the value. */
  serialize?: (value: T) => unknown;
  /** A value that needs no record: writing it removes the key. */
  isEmpty?: (value: T) => boolean;
  storage?: Pick<KeyValueStore, "multiGet" | "setItem" | "removeItem">;
}

interface StrictRecordOptions<T> extends RecordOptions<T> {
  /** The message of the failure for a text that is no JSON, or for which the parser gives null. */
  invalidCode: string;
}

export interface StoredRecord<T> {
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
 * order on one queue, so a later write never overtakes an earlier one. Damaged data reads as empty.
 */
export function createRecord<T>(options: RecordOptions<T>): StoredRecord<T> {
  return openRecord(options, null);
}

/**
 * A record for what the user cannot get back. Damaged or newer data fails `read`, `write` and
 * `update` alike, with the parser's own error or else `invalidCode`, and stays as it is.
 */
export function createStrictRecord<T>(options: StrictRecordOptions<T>): StoredRecord<T> {
  return openRecord(options, options.invalidCode);
}

function openRecord<T>(options: RecordOptions<T>, invalidCode: string | null): StoredRecord<T> {
  const { key, olderKeys = [], keepsOlderKeys = false, empty, parse, serialize = (value) => value } = options;
  const isStrict = invalidCode !== null;
  const storage = options.storage ?? keyValueStore;
  const queue = createQueue();
  const listeners = new Set<(value: T) => void>();

  async function store(value: T) {
    // Without the newest key, a kept older one would be read again.
    if (!keepsOlderKeys && options.isEmpty?.(value)) await storage.removeItem(key);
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
      if (value === null && isStrict) throw new Error(invalidCode);
      if (value === null) continue;
      if (candidate !== key) {
        await storage.setItem(key, JSON.stringify(serialize(value)));
        if (!keepsOlderKeys) await storage.removeItem(candidate);
      }
      return value;
    }
    return empty();
  }

  function parseText(text: string, fromKey: string): T | null {
    let stored: unknown;
    try {
      stored = JSON.parse(text);
    } catch {
      return null;
    }
    try {
      return parse(stored, fromKey);
    } catch (error) {
      if (isStrict) throw error;
      return null;
    }
  }

  return {
    read: () => queue(load),
    write: (value) =>
      queue(async () => {
        if (isStrict) await load();
        await store(value);
      }),
    update: (change) =>
      queue(async () => {
        const current = await load();
        const next = change(current);
        if (!Object.is(next, current)) await store(next);
        return next;
      }),
    remove: () =>
      queue(async () => {
        if (keepsOlderKeys) for (const older of olderKeys) await storage.removeItem(older);
        await storage.removeItem(key);
      }),
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}
