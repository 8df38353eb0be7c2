import type { Database, SqlRunner, SqlValue } from "@/platform/sql";

type Row = Record<string, SqlValue>;

interface SchemaEntry {
  type: string;
  name: string;
  sql: string;
}

const PAGE_ROWS = 256;
const ROWS_PER_INSERT = 50;

/** Copies a database whose file is damaged in places into an empty one. */
export async function copyReadableRows(damaged: Database, empty: Database): Promise<void> {
  const schema = await damaged
    .all<SchemaEntry>("SELECT type, name, sql FROM sqlite_master WHERE sql IS NOT NULL")
    .catch(() => []);
  const searches = schema.filter(({ sql }) => sql.startsWith("CREATE VIRTUAL"));
  // A search index keeps tables of its own, which it makes and fills itself.
  const tables = schema.filter(
    ({ type, name }) =>
      type === "table" &&
      !name.startsWith("sqlite_") &&
      !searches.some((search) => name.startsWith(search.name)),
  );
  const version = await damaged.first<{ user_version: number }>("PRAGMA user_version").catch(() => null);

  // What a lost row stood for may still be worth having.
  await empty.exec("PRAGMA foreign_keys = OFF");
  await empty.transaction(async (runner) => {
    for (const { name, sql } of tables) {
      await runner.exec(sql);
      await readRows(damaged, name, (rows) => insertRows(runner, name, rows));
    }
    for (const { name, sql } of searches) {
      await runner.exec(`${sql}; INSERT INTO ${name} (${name}) VALUES ('rebuild')`);
    }
    for (const { type, sql } of schema) if (type !== "table") await runner.exec(sql);
    if (version) await runner.exec(`PRAGMA user_version = ${version.user_version}`);
  });
}

/** From the beginning up to the damage, and then from the end back to it. */
async function readRows(damaged: Database, table: string, take: (rows: Row[]) => Promise<void>) {
  const keys = await keysOf(damaged, table);
  const selected = keys.map((key, index) => `${key} AS key${index}`);

  /** Answers whether it came to the end. */
  async function read(comparison: ">" | "<", order: string, takePage: (rows: Row[]) => unknown) {
    const sorted = keys.map((key) => `${key} ${order}`).join();
    let last: SqlValue[] | null = null;
    for (let size = PAGE_ROWS; size > 0;) {
      const where: string = last
        ? `WHERE (${keys.join()}) ${comparison} (${keys.map(() => "?").join()})`
        : "";
      const sql: string = `SELECT ${selected.join()}, * FROM ${table} ${where} ORDER BY ${sorted} LIMIT ${size}`;
      const rows: Row[] | null = await damaged.all<Row>(sql, last ?? []).catch(() => null);
      if (!rows) {
        // What lies just before the damage comes in smaller steps.
        size = size >> 1;
        continue;
      }
      if (rows.length === 0) return true;
      last = keys.map((_, index) => rows.at(-1)![`key${index}`]!);
      await takePage(rows.map((row) => omit(row, keys.length)));
    }
    return false;
  }

  if (await read(">", "ASC", take)) return;
  const fromEnd: Row[] = [];
  await read("<", "DESC", (rows) => void rows.forEach((row) => fromEnd.push(row)));
  await take(fromEnd.reverse());
}

function omit(row: Row, keys: number): Row {
  return Object.fromEntries(Object.entries(row).slice(keys));
}

/** The columns in whose order the file keeps the table, so that no index is needed. */
async function keysOf(damaged: Database, table: string): Promise<string[]> {
  const hasRowId = await damaged.first(`SELECT rowid FROM ${table} LIMIT 0`).then(
    () => true,
    (error: Error) => !/no such column/.test(error.message),
  );
  if (hasRowId) return ["rowid"];
  const keys = await damaged.all<{ name: string }>(
    "SELECT name FROM pragma_table_info(?) WHERE pk > 0 ORDER BY pk",
    [table],
  );
  return keys.map(({ name }) => name);
}

async function insertRows(runner: SqlRunner, table: string, rows: Row[]): Promise<void> {
  const columns = Object.keys(rows[0] ?? {});
  const marks = `(${columns.map(() => "?").join()})`;
  for (let start = 0; start < rows.length; start += ROWS_PER_INSERT) {
    const some = rows.slice(start, start + ROWS_PER_INSERT);
    await runner.run(
      `INSERT OR IGNORE INTO ${table} ("${columns.join('","')}") VALUES ${some.map(() => marks).join()}`,
      some.flatMap((row) => Object.values(row)),
    );
  }
}
