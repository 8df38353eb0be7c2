import type { Database, SqlRunner, SqlValue } from "@/platform/sql";

type Row = Record<string, SqlValue>;

interface SchemaEntry {
  type: string;
  name: string;
  sql: string;
}

const PAGE_ROWS = 256;
const ROWS_PER_INSERT = 50;
const LONGEST_STEP = 2 ** 20;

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
    // Without its tables, the app must take it for a new one.
    if (version && tables.length > 0) await runner.exec(`PRAGMA user_version = ${version.user_version}`);
  });
}

/** Up to each damage, from behind it back to it, and on from there. */
async function readRows(damaged: Database, table: string, take: (rows: Row[]) => Promise<void>) {
  const keys = await keysOf(damaged, table);
  const selected = keys.map((key, index) => `${key} AS key${index}`);
  const hasRowId = keys.join() === "rowid";

  /** What damage left may lead back to where the reading came from; a wrong number within a group does no harm. */
  function leadsOn(rows: Row[], comparison: ">" | "<", last: SqlValue[] | null): boolean {
    if (!hasRowId || !last || rows.length === 0) return true;
    const [from, to] = [Number(last[0]), Number(rows.at(-1)!.key0)];
    return comparison === ">" ? to > from : to < from;
  }

  /** Goes on behind a row, and answers the last one before the damage, or that it came to the end. */
  async function read(comparison: ">" | "<", from: SqlValue[] | null, takePage: (rows: Row[]) => unknown) {
    const sorted = keys.map((key) => `${key} ${comparison === ">" ? "ASC" : "DESC"}`).join();
    let last = from;
    for (let size = PAGE_ROWS; size > 0;) {
      const where: string = last
        ? `WHERE (${keys.join()}) ${comparison} (${keys.map(() => "?").join()})`
        : "";
      const sql: string = `SELECT ${selected.join()}, * FROM ${table} ${where} ORDER BY ${sorted} LIMIT ${size}`;
      const rows: Row[] | null = await damaged.all<Row>(sql, last ?? []).catch(() => null);
      if (!rows || !leadsOn(rows, comparison, last)) {
        // What lies just before the damage comes in smaller steps.
        size = size >> 1;
        continue;
      }
      if (rows.length === 0) return "end";
      last = keys.map((_, index) => rows.at(-1)![`key${index}`]!);
      await takePage(rows.map((row) => omit(row, keys.length)));
    }
    return last;
  }

  /** The first row behind the damage that can be found, in ever longer steps. */
  async function findBehind(last: number): Promise<number | null> {
    const sql = `SELECT rowid AS found FROM ${table} WHERE rowid > ? ORDER BY rowid LIMIT 1`;
    for (let step = 1; hasRowId && step <= LONGEST_STEP; step *= 2) {
      const row = await damaged.first<{ found: number }>(sql, [last + step]).catch(() => undefined);
      if (row === null) return null;
      if (row && row.found > last + step) return row.found;
    }
    return null;
  }

  for (let from: SqlValue[] | null = null; ;) {
    const last = await read(">", from, take);
    if (last === "end") return;
    const behind = await findBehind(Number(last?.[0] ?? 0));
    const backwards: Row[] = [];
    await read(
      "<",
      behind === null ? null : [behind],
      (rows) => void rows.forEach((row) => backwards.push(row)),
    );
    await take(backwards.reverse());
    if (behind === null) return;
    from = [behind - 1];
  }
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
