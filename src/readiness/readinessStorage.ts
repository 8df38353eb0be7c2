import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import type { KeyValueStore } from "@/platform/keyValue";

export const READINESS_STORAGE_TIMEOUT_MS = 8000;

export type RecordStorage = Pick<KeyValueStore, "multiGet" | "setItem" | "removeItem">;

/** For what a screen waits for. Past the limit only the waiting ends: the operation may still succeed. */
export function waitForReadinessStorage<T>(operation: Promise<T>): Promise<T> {
  return waitForNativeOperation(operation, { timeoutMs: READINESS_STORAGE_TIMEOUT_MS });
}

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
