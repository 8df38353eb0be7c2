/*
 * Stores a single failure and tells listeners of it; the same parser serves the record and the
 * save, which throws on a failure that does not pass.
 */
import { createRecord } from "@/core/storage/record";
import { parseWylaFailure, type WylaFailure } from "./wylaFailure";

const record = createRecord<WylaFailure | null>({
  key: "@ostrel/smart-wyla/last-failure/v1",
  empty: () => null,
  parse: parseWylaFailure,
});

export const readWylaFailure = record.read;

/** The last failure only moves forward in time. */
export async function saveWylaFailure(failure: WylaFailure): Promise<void> {
  const checked = parseWylaFailure(failure);
  if (!checked) throw new Error("invalid_failure");
  // At equal times the new failure wins.
  await record.update((stored) => (stored && stored.at > checked.at ? stored : checked));
}

export function subscribeWylaFailure(listener: (failure: WylaFailure) => void): () => void {
  // The record is null while empty, and listeners are not called with that.
  return record.subscribe((failure) => failure && listener(failure));
}
