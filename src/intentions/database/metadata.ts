import type { SqlRunner } from "@/platform/sql";

/** Settings and once-only flags, kept beside the data they belong to. */
export async function readMetadata(runner: SqlRunner, key: string): Promise<string | null> {
  const row = await runner.first<{ value: string }>("SELECT value FROM metadata WHERE key = ?", [key]);
  return row?.value ?? null;
}

/** The flags of the once-only changes that this database has been through. */
export type DoneMigrations = ReadonlySet<string>;
export type MigrationFlag = `${string}-migrated`;

export async function readDoneMigrations(runner: SqlRunner): Promise<DoneMigrations> {
  const rows = await runner.all<{ key: string }>(
    "SELECT key FROM metadata WHERE key LIKE '%-migrated' AND value = '1'",
  );
  return new Set(rows.map(({ key }) => key));
}

export async function writeMetadata(runner: SqlRunner, key: string, value: string): Promise<void> {
  await runner.run("INSERT OR REPLACE INTO metadata (key, value) VALUES (?, ?)", [key, value]);
}

export async function deleteMetadata(runner: SqlRunner, key: string): Promise<void> {
  await runner.run("DELETE FROM metadata WHERE key = ?", [key]);
}
