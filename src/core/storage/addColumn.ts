import type { SqlRunner } from "@/platform/sql";

/** Brings the table of an earlier version up to date; false when the column was there already. */
export async function addColumn(runner: SqlRunner, table: string, definition: string): Promise<boolean> {
  const name = definition.slice(0, definition.indexOf(" "));
  const columns = await runner.all<{ name: string }>(`PRAGMA table_info(${table})`);
  if (columns.some((column) => column.name === name)) return false;
  await runner.exec(`ALTER TABLE ${table} ADD COLUMN ${definition}`);
  return true;
}
