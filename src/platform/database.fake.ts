import SQLite from "better-sqlite3";
import { type Database, shareConnection, type SqlChange, type SqlParams } from "./sql";

/** Databases by name, so that opening one again finds its data, as after a restart. */
const files = new Map<string, SQLite.Database>();

export function resetDatabases(): void {
  resetDatabasesBut(null);
}

/** For a test that also has a store whose connection stays open for good. */
export function resetDatabasesBut(kept: string | null): void {
  for (const [name, file] of files) {
    if (name === kept) continue;
    file.close();
    files.delete(name);
  }
}

/** The real engine in memory; `path` puts it into a file. */
export async function openDatabase(name: string, path = ":memory:"): Promise<Database> {
  let file = files.get(name);
  if (!file) {
    file = new SQLite(path);
    files.set(name, file);
  }
  const database = file;
  const prepared = new Map<string, SQLite.Statement>();

  function prepare(sql: string): SQLite.Statement {
    let statement = prepared.get(sql);
    if (!statement) {
      statement = database.prepare(sql);
      prepared.set(sql, statement);
    }
    return statement;
  }

  function read(sql: string, params: SqlParams): unknown[] {
    const statement = prepare(sql);
    if (statement.reader) return statement.all(...params);
    statement.run(...params);
    return [];
  }

  return shareConnection({
    exec: async (sql) => void database.exec(sql),
    async run(sql, params = []) {
      const statement = prepare(sql);
      if (statement.reader) {
        statement.all(...params);
        return prepare(
          "SELECT changes() AS changes, last_insert_rowid() AS lastInsertRowId",
        ).get() as SqlChange;
      }
      const { changes, lastInsertRowid } = statement.run(...params);
      return { changes, lastInsertRowId: Number(lastInsertRowid) };
    },
    first: async <T>(sql: string, params: SqlParams = []) => (read(sql, params)[0] as T | undefined) ?? null,
    all: async <T>(sql: string, params: SqlParams = []) => read(sql, params) as T[],
    close: async () => prepared.clear(),
  });
}
