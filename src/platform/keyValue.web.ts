import { createStore, delMany, get, getMany, keys, setMany, type UseStore } from "idb-keyval";
import { withReadAhead } from "./keyValueStore";

const records = createStore("ostrel", "records");
let reading: Promise<IDBObjectStore> | null = null;

/** Reads share a transaction as long as it goes on: the start asks for dozens of records at once. */
const database: UseStore = (mode, work) => {
  if (mode === "readwrite") {
    // What is read from now on must see the change.
    reading = null;
    return records(mode, work);
  }
  reading ??= startReading();
  // The transaction may just have ended, or another's damaged record has broken it off.
  return reading.then(work).catch(() => records(mode, work));
};

function startReading(): Promise<IDBObjectStore> {
  const started = records("readonly", (store) => {
    store.transaction.oncomplete = store.transaction.onabort = end;
    return store;
  });
  function end() {
    if (reading === started) reading = null;
  }
  started.catch(end);
  return started;
}

export const { keyValueStore, readAhead } = withReadAhead({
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
});
