import type { KeyValueStore } from "@/platform/keyValue";

/** A store in which certain texts count as absent, so that a strict record may write over them. */
export function overlooking(store: KeyValueStore, isWorthless: (text: string) => boolean): KeyValueStore {
  return {
    ...store,
    async multiGet(keys) {
      const texts = [...(await store.multiGet(keys))];
      return new Map(texts.map(([key, text]) => [key, text !== null && isWorthless(text) ? null : text]));
    },
  };
}
