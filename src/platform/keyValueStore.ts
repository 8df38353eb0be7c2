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

/** A store that can read records before anybody needs them, and knows them until they change. */
export function withReadAhead(store: KeyValueStore): {
  keyValueStore: KeyValueStore;
  readAhead(keys: readonly string[]): void;
} {
  const known = new Map<string, string | null>();
  /** What is being read ahead and has not changed since. */
  const reading = new Set<string>();

  function forget(keys: readonly string[]) {
    for (const key of keys) {
      known.delete(key);
      reading.delete(key);
    }
  }

  async function multiGet(keys: readonly string[]) {
    const values = new Map(keys.map((key) => [key, known.get(key) ?? null]));
    const unknown = keys.filter((key) => !known.has(key));
    if (unknown.length > 0) for (const [key, value] of await store.multiGet(unknown)) values.set(key, value);
    return values;
  }

  return {
    readAhead(keys) {
      for (const key of keys) reading.add(key);
      store.multiGet(keys).then(
        (values) => {
          for (const key of keys) if (reading.delete(key)) known.set(key, values.get(key) ?? null);
        },
        () => forget(keys),
      );
    },
    keyValueStore: {
      ...store,
      getItem: async (key) => (known.has(key) ? (known.get(key) ?? null) : store.getItem(key)),
      multiGet,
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
