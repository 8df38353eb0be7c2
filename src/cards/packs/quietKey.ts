import { createQueue } from "@/core/async/queue";
import { keyValueStore } from "@/platform/keyValue";

/**
 * A stored text that the app can do without: nothing here fails. What could not be read may
 * still be whole, so nothing is written over it until a read succeeds.
 */
export function createQuietKey(key: string) {
  const inTurn = createQueue();
  let isUnread = false;
  return {
    read: (): Promise<string | null> =>
      inTurn(async () => {
        const text = await keyValueStore.getItem(key).catch(() => undefined);
        isUnread = text === undefined;
        return text ?? null;
      }),
    write: (value: unknown): Promise<void> =>
      inTurn(async () => {
        if (!isUnread) await keyValueStore.setItem(key, JSON.stringify(value)).catch(() => undefined);
      }),
  };
}
