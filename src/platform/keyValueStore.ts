/** Strings by key. Every operation rejects when the storage fails; null means "not there". */
export interface KeyValueStore {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<void>;
  multiGet(keys: readonly string[]): Promise<Map<string, string | null>>;
  /** All or nothing where the device can. */
  multiSet(entries: readonly (readonly [string, string])[]): Promise<void>;
  multiRemove(keys: readonly string[]): Promise<void>;
  allKeys(): Promise<string[]>;
}

/** A store that can read a record before anybody needs it, and keeps what it read until the record changes. */
export function withReadAhead(store: KeyValueStore): {
  keyValueStore: KeyValueStore;
  readAhead(keys: readonly string[]): void;
} {
  const ahead = new Map<string, Promise<string | null>>();
  const read = (key: string) => ahead.get(key)?.catch(() => store.getItem(key)) ?? store.getItem(key);

  function forget(keys: readonly string[]) {
    for (const key of keys) ahead.delete(key);
  }

  return {
    readAhead(keys) {
      const reading = store.multiGet(keys);
      for (const key of keys) {
        const value = reading.then((values) => values.get(key) ?? null);
        value.catch(() => undefined);
        ahead.set(key, value);
      }
    },
    keyValueStore: {
      ...store,
      getItem: read,
      async multiGet(keys) {
        if (!keys.some((key) => ahead.has(key))) return store.multiGet(keys);
        const values = keys.map(async (key) => [key, await read(key)] as const);
        return new Map(await Promise.all(values));
      },
      setItem(key, value) {
        forget([key]);
        return store.setItem(key, value);
      },
      removeItem(key) {
        forget([key]);
        return store.removeItem(key);
      },
      multiSet(entries) {
        forget(entries.map(([key]) => key));
        return store.multiSet(entries);
      },
      multiRemove(keys) {
        forget(keys);
        return store.multiRemove(keys);
      },
    },
  };
}
