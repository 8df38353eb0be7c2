import { createListeners } from "@/core/state/listeners";
import { createStoredSwitch } from "@/core/storage/storedSwitch";

// Better silent than speaking unwanted.
const stored = createStoredSwitch("@vererazu/mental-exercises/companion-muted-v1", true);
const listeners = createListeners<[muted: boolean]>();

export const loadCompanionMuted = stored.read;
export const saveCompanionMuted = stored.write;
export const subscribeCompanionMuted = listeners.add;

/** Every voice obeys at once; the saving follows. */
export function publishCompanionMuted(muted: boolean): Promise<void> {
  listeners.notify(muted);
  return saveCompanionMuted(muted);
}
