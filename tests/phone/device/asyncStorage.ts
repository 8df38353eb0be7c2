/** A row must fit into the window of Android's cursor. Writing a larger one succeeds. */
const LARGEST_READ = 2 * 1024 * 1024;
const LARGEST_STORE = 6 * 1024 * 1024;

export const storedValues = new Map<string, string>();

function read(key: string): string | null {
  const value = storedValues.get(key) ?? null;
  // The limit counts UTF-8 bytes, not characters. In `multiGet` one row that is too large rejects
  // the whole call.
  if (value !== null && Buffer.byteLength(value) > LARGEST_READ)
    throw new Error("Row too big to fit into CursorWindow requiredPos=0, totalRows=1");
  return value;
}

function write(entries: [string, string][]) {
  if (entries.some(([, value]) => typeof value !== "string")) throw new Error("Invalid Value");
  // Merging first means that a key being overwritten counts once, with its new value, and that of
  // duplicate keys in `entries` the last wins.
  const values = [...new Map([...storedValues, ...entries]).values()];
  // Checked before anything is stored, so a write that goes over the limit leaves all the old
  // values as they were.
  if (values.reduce((sum, value) => sum + Buffer.byteLength(value), 0) > LARGEST_STORE)
    throw new Error("database or disk is full (code 13 SQLITE_FULL)");
  for (const [key, value] of entries) storedValues.set(key, value);
}

export const asyncStorage = {
  getItem: async (key: string) => read(key),
  setItem: async (key: string, value: string) => write([[key, value]]),
  removeItem: async (key: string) => void storedValues.delete(key),
  multiGet: async (keys: string[]) => keys.map((key) => [key, read(key)]),
  multiSet: async (entries: [string, string][]) => write(entries),
  multiRemove: async (keys: string[]) => keys.forEach((key) => storedValues.delete(key)),
  getAllKeys: async () => [...storedValues.keys()],
};
