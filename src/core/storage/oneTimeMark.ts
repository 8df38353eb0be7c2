import { keyValueStore } from "@/platform/keyValue";

/** Remembers that something has happened once, as `word` under `key`: a hint was seen, an offer was made. */
export function createOneTimeMark(key: string, word = "1") {
  return {
    isSet: async () => (await keyValueStore.getItem(key)) === word,
    set: () => keyValueStore.setItem(key, word),
  };
}
