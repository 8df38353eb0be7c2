/*
 * Backs the app's async database calls with real SQLite files in a temporary folder.
 * openDatabaseAsync opens its connection through connect, which also records it, so that one call
 * can close them all and erase the files. The folder is made on the first connection and forgotten
 * on erasing, after which the next connection starts from nothing.
 */
import SQLite from "better-sqlite3";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

let folder: string | null = null;
const connections = new Set<SQLite.Database>();

/** A connection of its own to the app's file of that name, also for a test that looks into it. */
export function connect(name: string): SQLite.Database {
  folder ??= mkdtempSync(join(tmpdir(), "ostrel-phone-"));
  // With no timeout, a locked database fails at once instead of waiting.
  const connection = new SQLite(join(folder, name), { timeout: 0 });
  // As the phone's build of SQLite begins.
  connection.pragma("foreign_keys = OFF");
  connections.add(connection);
  return connection;
}

export function closeConnections(): void {
  for (const connection of connections) connection.close();
  connections.clear();
}

export function eraseDatabases(): void {
  closeConnections();
  if (folder) rmSync(folder, { recursive: true });
  folder = null;
}

export const sqlite = {
  async openDatabaseAsync(name: string) {
    const connection = connect(name);
    function read(sql: string, params: unknown[] = []): object[] {
      const statement = connection.prepare<unknown[], object>(sql);
      // better-sqlite3 cannot bind booleans or undefined, so [true, undefined] becomes [1, null].
      const values = params.map((value) => (typeof value === "boolean" ? Number(value) : (value ?? null)));
      if (statement.reader) return statement.all(values).map((row) => ({ ...row }));
      statement.run(values);
      return [];
    }
    return {
      execAsync: async (sql: string) => void connection.exec(sql),
      async runAsync(sql: string, params?: unknown[]) {
        read(sql, params);
        // Both functions report on this connection's latest write, so nothing may be awaited
        // between the two reads.
        return read("SELECT changes() AS changes, last_insert_rowid() AS lastInsertRowId")[0];
      },
      getFirstAsync: async (sql: string, params?: unknown[]) => read(sql, params)[0] ?? null,
      getAllAsync: async (sql: string, params?: unknown[]) => read(sql, params),
      closeAsync: async () => void connection.close(),
    };
  },
};
