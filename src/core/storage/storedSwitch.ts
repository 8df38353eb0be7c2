import { createQueue } from "@/core/async/queue";
import { keyValueStore } from "@/platform/keyValue";

/**
 * A switch of its own, stored as "true" or "false", and off until it is first set. Any other text
 * that is found there counts as `whenUnclear`. What a failed read means is the caller's to say.
 */
export function createStoredSwitch(key: string, whenUnclear: boolean) {
  const writes = createQueue();
  return {
    async read(): Promise<boolean> {
      // Behind the writes, but not in their queue: a read that hangs must not hold up the next write.
      await writes(() => undefined);
      const text = await keyValueStore.getItem(key);
      return text === "true" || (whenUnclear && text !== null && text !== "false");
    },
    write: (isOn: boolean): Promise<void> => writes(() => keyValueStore.setItem(key, String(isOn))),
  };
}
