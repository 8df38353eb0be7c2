import { createStore, delMany, get, getMany, keys, setMany } from "idb-keyval";
import type { KeyValueStore } from "./keyValue";

const database = createStore("ostrel", "records");

export const keyValueStore: KeyValueStore = {
  getItem: async (key) => (await get<string>(key, database)) ?? null,
  setItem: (key, value) => setMany([[key, value]], database),
  removeItem: (key) => delMany([key], database),
  async multiGet(wanted) {
    const values = await getMany<string>([...wanted], database);
    return new Map(wanted.map((key, index) => [key, values[index] ?? null]));
  },
  multiSet: (entries) =>
    setMany(
      entries.map(([key, value]) => [key, value]),
      database,
    ),
  multiRemove: (unwanted) => delMany([...unwanted], database),
  allKeys: () => keys<string>(database),
};
