import { createQueue } from "@/core/async/queue";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";

/** The storage as it will be after the write. */
export type StorageDraft = Pick<KeyValueStore, "multiGet" | "setItem" | "removeItem">;

interface JointWrite {
  parts: ((draft: StorageDraft) => Promise<unknown>)[];
  retryAfterMs: number | null;
  /** Rejects when the storage refused the write. */
  done: Promise<void>;
}

interface Options {
  storage?: KeyValueStore;
  /** A write that fails is tried once more, before any later one. */
  retryAfterMs?: number;
}

const writers = new WeakMap<KeyValueStore, () => JointWrite>();

/**
 * For records that must agree whenever the app is killed. All parts that are asked for in one go,
 * with no `await` between them, are stored in one write: all of them or none. Writes keep their
 * order, so a part must not wait for another joint write. A part that fails spoils no other.
 */
export async function writeJointly<T>(
  part: (draft: StorageDraft) => Promise<T>,
  { storage = keyValueStore, retryAfterMs }: Options = {},
): Promise<T> {
  const join = writers.get(storage) ?? createWriter(storage);
  writers.set(storage, join);
  const write = join();
  let result!: Promise<T>;
  write.parts.push((draft) => (result = part(draft)));
  write.retryAfterMs ??= retryAfterMs ?? null;
  await write.done;
  return result;
}

function createWriter(storage: KeyValueStore): () => JointWrite {
  const queue = createQueue();
  let open: JointWrite | null = null;
  return () => {
    if (open) return open;
    void Promise.resolve().then(() => (open = null));
    const write: JointWrite = { parts: [], retryAfterMs: null, done: queue(() => carryOut(write, storage)) };
    open = write;
    return write;
  };
}

async function carryOut({ parts, retryAfterMs }: JointWrite, storage: KeyValueStore): Promise<void> {
  const changes = new Map<string, string | null>();
  const draft: StorageDraft = {
    async multiGet(keys) {
      const stored = await storage.multiGet(keys);
      return new Map(keys.map((key) => [key, (changes.has(key) ? changes : stored).get(key) ?? null]));
    },
    setItem: async (key, text) => void changes.set(key, text),
    removeItem: async (key) => void changes.set(key, null),
  };
  for (const part of parts) await part(draft).catch(() => undefined);
  try {
    await store(changes, storage);
  } catch (error) {
    if (retryAfterMs === null) throw error;
    await new Promise((resolve) => setTimeout(resolve, retryAfterMs));
    await store(changes, storage);
  }
}

/** The storage cannot set and remove at once: a kill between the two leaves an outdated record behind. */
async function store(changes: Map<string, string | null>, storage: KeyValueStore): Promise<void> {
  const entries = [...changes].filter((entry): entry is [string, string] => entry[1] !== null);
  if (entries.length > 1) await storage.multiSet(entries);
  else if (entries[0]) await storage.setItem(...entries[0]);
  for (const [key, text] of changes) if (text === null) await storage.removeItem(key);
}
