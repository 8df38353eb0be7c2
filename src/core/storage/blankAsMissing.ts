import type { KeyValueStore } from "@/platform/keyValue";

export type RecordStorage = Pick<KeyValueStore, "multiGet" | "setItem" | "removeItem">;

/** An empty text holds nothing that could be lost, so a strict record need not refuse it. */
export function blankAsMissing(storage: RecordStorage): RecordStorage {
  return {
    setItem: (key, text) => storage.setItem(key, text),
    removeItem: (key) => storage.removeItem(key),
    async multiGet(keys) {
      const texts = await storage.multiGet(keys);
      return new Map(keys.map((key) => [key, texts.get(key) || null]));
    },
  };
}
