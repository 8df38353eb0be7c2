import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";

export const READINESS_STORAGE_TIMEOUT_MS = 8000;

/** For what a screen waits for. Past the limit only the waiting ends: the operation may still succeed. */
export function waitForReadinessStorage<T>(operation: Promise<T>): Promise<T> {
  return waitForNativeOperation(operation, { timeoutMs: READINESS_STORAGE_TIMEOUT_MS });
}
