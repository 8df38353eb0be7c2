import type { RecordStorage } from "./blankAsMissing";

/** Keeps a damaged text under another key, for whoever can still make something of it. */
export async function putAside(storage: RecordStorage, key: string): Promise<void> {
  const text = (await storage.multiGet([key])).get(key);
  if (text == null) return;
  await storage.setItem(`${key}/damaged/${Date.now()}`, text);
  await storage.removeItem(key);
}
