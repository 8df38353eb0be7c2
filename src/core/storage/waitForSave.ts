import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";

/** On a busy disk a save can take a minute. For so long the user waits for it, and then goes on. */
export const SAVE_PATIENCE_MS = 5000;

/** Rejects when the save takes too long. It goes on, and its late answer is dropped. */
export function waitForSave<T>(saving: Promise<T>): Promise<T> {
  return waitForNativeOperation(saving, { timeoutMs: SAVE_PATIENCE_MS });
}
