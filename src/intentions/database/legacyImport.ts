import type { Database } from "@/platform/sql";
import { insertMissingCalmActivities } from "./calmActivities";
import { insertCategory } from "./categories";
import { loadIntentionsDatabase } from "./legacyIntentions";
import { readMetadata, writeMetadata } from "./metadata";
import { rebuildRollupsInTransaction } from "./rollups";
import { writeSessions } from "./sessionRows";

const IMPORTED_FLAG = "async-storage-v2-migrated";
const SLICE_SIZE = 250;

/**
 * Brings in what earlier versions kept in the key-value store, once. Slices that were written
 * before an interruption are written again over themselves; the old record is never deleted.
 */
export async function importLegacyIntentions(database: Database): Promise<void> {
  if ((await readMetadata(database, IMPORTED_FLAG)) === "1") return;
  const { calmActivities, categories, sessions } = await loadIntentionsDatabase();
  await database.transaction(async (runner) => {
    for (const category of categories) await insertCategory(runner, category);
  });
  for (let start = 0; start < sessions.length; start += SLICE_SIZE) {
    await writeSessions(database, sessions.slice(start, start + SLICE_SIZE));
  }
  await database.transaction(async (runner) => {
    await insertMissingCalmActivities(runner, calmActivities);
    await rebuildRollupsInTransaction(runner);
    await writeMetadata(runner, IMPORTED_FLAG, "1");
  });
}
