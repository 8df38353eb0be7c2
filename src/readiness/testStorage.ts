import { createMemoryKeyValueStore } from "@/platform/keyValue.fake";

/** A key-value store whose writes can be held up. */
export function createSlowStorage() {
  const storage = createMemoryKeyValueStore();
  const { setItem } = storage;
  let held = Promise.resolve();
  storage.setItem = (key, text) => held.then(() => setItem(key, text));
  return Object.assign(storage, {
    /** Answers the function that lets them through. */
    holdWrites(): () => void {
      let release = () => {};
      held = new Promise((resolve) => (release = resolve));
      return release;
    },
  });
}
