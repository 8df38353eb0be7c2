import { createQueue } from "@/core/async/queue";
import { keyValueStore } from "@/platform/keyValue";

const KEY = "@vererazu/mental-exercises/companion-muted-v1";

const queue = createQueue();
const listeners = new Set<(muted: boolean) => void>();

/** Whatever else than "false" is stored counts as muted: better silent than speaking unwanted. */
export async function loadCompanionMuted(): Promise<boolean> {
  // Behind the writes, but not in their queue: a read that hangs must not hold up the next write.
  await queue(() => undefined);
  const stored = await keyValueStore.getItem(KEY);
  return stored !== null && stored !== "false";
}

export function saveCompanionMuted(muted: boolean): Promise<void> {
  return queue(() => keyValueStore.setItem(KEY, String(muted)));
}

/** Every voice obeys at once; the saving follows. */
export function publishCompanionMuted(muted: boolean): Promise<void> {
  for (const listener of [...listeners]) listener(muted);
  return saveCompanionMuted(muted);
}

export function subscribeCompanionMuted(listener: (muted: boolean) => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
