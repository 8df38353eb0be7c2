import { asFields, asString } from "@/core/parse";
import { createSignal } from "@/core/state/signal";
import { openDatabase } from "@/platform/database";
import { type Database, DatabaseError } from "@/platform/sql";
import { createRecord } from "./record";

/** A repair opens them all. */
export const USER_DATABASES = ["intentions-v1.db", "ostrel-planning.db", "ostrel-cards-v1.db"] as const;

/** The file that took the place of a damaged one, by the database's name. */
export const databaseFiles = createRecord<Record<string, string>>({
  key: "@ostrel/database-files/v1",
  empty: () => ({}),
  parse: (stored) => {
    const entries = Object.entries(asFields(stored) ?? {});
    return Object.fromEntries(
      entries.flatMap(([name, file]) => (asString(file) ? [[name, String(file)]] : [])),
    );
  },
});

/** The databases that turned out to be damaged since the start: no retry will help them. */
export const damagedDatabases = createSignal<readonly string[]>([]);

/** Opens a database of the user's data, which `repairDatabases` can help. */
export async function openUserDatabase(name: (typeof USER_DATABASES)[number]): Promise<Database> {
  async function noting<T>(work: Promise<T>): Promise<T> {
    try {
      return await work;
    } catch (error) {
      const isNew =
        error instanceof DatabaseError && error.code === "damaged" && !damagedDatabases.get().includes(name);
      if (isNew) damagedDatabases.update((names) => [...names, name]);
      throw error;
    }
  }
  // Nearly always it is the first file, so it does not wait for the record.
  const first = openDatabase(name);
  const moved = databaseFiles.read().then((known) => known[name]);
  await Promise.allSettled([first, moved]);
  const file = await moved;
  if (file) void first.then((damaged) => damaged.close()).catch(() => undefined);
  const database = await noting(file ? openDatabase(file) : first);
  return {
    exec: (sql) => noting(database.exec(sql)),
    run: (sql, params) => noting(database.run(sql, params)),
    first: (sql, params) => noting(database.first(sql, params)),
    all: (sql, params) => noting(database.all(sql, params)),
    transaction: (work) => noting(database.transaction(work)),
    close: database.close,
  };
}
