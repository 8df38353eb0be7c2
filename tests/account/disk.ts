/** What a kill would leave of a test device, at each moment of something that the app does. */
import { createHash } from "node:crypto";
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from "node:fs";
import { dirname, join, relative } from "node:path";
import { fileURLToPath } from "node:url";
import { createQueue } from "@/core/async/queue";
import type { Database } from "@/platform/sql";
import { newDevice } from "./testDevice";

export interface Disk {
  values: [string, string][];
  secrets: [string, string][];
  /** By their paths; among them the databases, with whatever their journals hold. */
  files: [string, Buffer][];
}

const EMPTY: Disk = { values: [], secrets: [], files: [] };
const cleanUps: (() => void)[] = [];
afterEach(() => cleanUps.splice(0).forEach((cleanUp) => cleanUp()));

/** A device whose databases are real files, and which begins with what `disk` holds. */
export function deviceWith(disk = EMPTY) {
  const device = newDevice();
  const { keyValueStore } = device.keyValue;
  const { secrets } = device.secureStore;
  const { files } = device.files;
  const { openDatabase, resetDatabases } = device.database;
  const root = dirname(fileURLToPath(files.uri("documents")));
  cleanUps.push(resetDatabases);

  for (const [key, value] of disk.values) keyValueStore.entries.set(key, value);
  for (const [key, value] of disk.secrets) secrets.set(key, value);
  for (const [path, bytes] of disk.files) {
    mkdirSync(dirname(join(root, path)), { recursive: true });
    writeFileSync(join(root, path), bytes);
  }

  let look = () => {};
  // One write at a time, so that there is a look between any two.
  const inTurn = createQueue();
  function watch<T extends object>(storage: T, writes: (keyof T)[]): T {
    for (const name of writes) {
      const write = storage[name] as (...args: unknown[]) => Promise<unknown>;
      Object.assign(storage, {
        [name]: (...args: unknown[]) =>
          inTurn(() => {
            look();
            return write(...args).finally(() => look());
          }),
      });
    }
    return storage;
  }
  watch(keyValueStore, ["setItem", "removeItem", "multiSet", "multiRemove"]);
  watch(files, ["write", "move", "copy", "remove"]);
  device.database.openDatabase = async (name: string) =>
    watch<Database>(await openDatabase(name, join(root, name)), ["exec", "run", "transaction"]);

  function read(): Disk {
    const paths = readdirSync(root, { recursive: true, withFileTypes: true })
      // SQLite builds its index of the journal anew.
      .filter((entry) => entry.isFile() && !entry.name.endsWith("-shm"))
      .map((entry) => join(entry.parentPath, entry.name));
    return {
      values: [...keyValueStore.entries],
      secrets: [...secrets],
      files: paths.map((path) => [relative(root, path), readFileSync(path)]),
    };
  }

  return {
    ...device,
    /** The disk before the work and after each of its writes, each with the last that the user saw over it. */
    async cutEverywhere<Seen>(work: () => Promise<unknown>, see: () => Seen) {
      const cuts = new Map<string, { disk: Disk; seen: Seen }>();
      look = () => {
        const now = read();
        cuts.set(digestOf(now), { disk: now, seen: see() });
      };
      look();
      await work();
      look();
      // What nobody waits for is written too.
      await new Promise((resolve) => setTimeout(resolve));
      look = () => {};
      return [...cuts.values()];
    },
  };
}

function digestOf({ values, files }: Disk): string {
  const hash = createHash("sha1").update(JSON.stringify(values));
  for (const [path, bytes] of files) hash.update(path).update(bytes);
  return hash.digest("hex");
}
