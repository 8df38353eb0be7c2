import { keyValueStore } from "@/platform/keyValue";

/** The key-value store for a strict record whose empty text is no damage: there is nothing in it to lose. */
export const blankAsMissing = {
  async multiGet(keys: readonly string[]) {
    const texts = await keyValueStore.multiGet(keys);
    return new Map([...texts].filter(([, text]) => text !== ""));
  },
  setItem: (key: string, text: string) => keyValueStore.setItem(key, text),
  removeItem: (key: string) => keyValueStore.removeItem(key),
};
