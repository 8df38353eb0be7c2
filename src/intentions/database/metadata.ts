import type { SqlRunner } from "@/platform/sql";

/** Settings and once-only flags, kept beside the data they belong to. */
export async function readMetadata(runner: SqlRunner, key: string): Promise<string | null> {
  const row = await runner.first<{ value: string }>("SELECT value FROM metadata WHERE key = ?", [key]);
  return row?.value ?? null;
}

export async function writeMetadata(runner: SqlRunner, key: string, value: string): Promise<void> {
  await runner.run("INSERT OR REPLACE INTO metadata (key, value) VALUES (?, ?)", [key, value]);
}

export async function deleteMetadata(runner: SqlRunner, key: string): Promise<void> {
  await runner.run("DELETE FROM metadata WHERE key = ?", [key]);
}
