import { keyValueStore } from "@/platform/keyValue";

/** Remembers that something has happened once: a hint was seen, an offer was made. */
export function createOneTimeMark(key: string) {
  return {
    isSet: async () => (await keyValueStore.getItem(key)) === "1",
    set: () => keyValueStore.setItem(key, "1"),
  };
}
