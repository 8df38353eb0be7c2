import { openDatabaseAsync } from "expo-sqlite";
import { type Database, shareConnection, toDatabaseError } from "./sql";

/** Opens or creates the named database; rejects with a `DatabaseError`. */
export async function openDatabase(name: string): Promise<Database> {
  try {
    // A connection from the library's cache may be one that the system has already released.
    const database = await openDatabaseAsync(name, { useNewConnection: true });
    return shareConnection({
      exec: (sql) => database.execAsync(sql),
      async run(sql, params = []) {
        const { changes, lastInsertRowId } = await database.runAsync(sql, [...params]);
        return { changes, lastInsertRowId };
      },
      first: (sql, params = []) => database.getFirstAsync(sql, [...params]),
      all: (sql, params = []) => database.getAllAsync(sql, [...params]),
      close: () => database.closeAsync(),
    });
  } catch (error) {
    throw toDatabaseError(error);
  }
}
