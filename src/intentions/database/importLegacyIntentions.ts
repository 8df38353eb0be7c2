import { fallbackCategoryId } from "@/intentions/records/categories";
import type { Database } from "@/platform/sql";
import { insertMissingCalmActivities } from "./calmActivities";
import { insertCategory, listCategories } from "./categories";
import { loadIntentionsDatabase } from "./legacyIntentions";
import { type DoneMigrations, type MigrationFlag, writeMetadata } from "./metadata";
import { rebuildRollupsInTransaction } from "./rollups";
import { writeSessions } from "./sessionRows";

const IMPORTED_FLAG: MigrationFlag = "async-storage-v2-migrated";
const SLICE_SIZE = 250;

/**
 * Brings in what earlier versions kept in the key-value store, once. Slices that were written
 * before an interruption are written again over themselves; the old record is never deleted.
 */
export async function importLegacyIntentions(database: Database, done: DoneMigrations): Promise<void> {
  if (done.has(IMPORTED_FLAG)) return;
  const { calmActivities, categories, sessions } = await loadIntentionsDatabase();
  await database.transaction(async (runner) => {
    for (const category of categories) await insertCategory(runner, category);
  });
  // A category with the name of another one was not written.
  const known = new Set((await listCategories(database)).map(({ id }) => id));
  const placed = sessions.map((session) =>
    known.has(session.categoryId) ? session : { ...session, categoryId: fallbackCategoryId(session) },
  );
  for (let start = 0; start < placed.length; start += SLICE_SIZE) {
    await writeSessions(database, placed.slice(start, start + SLICE_SIZE));
  }
  await database.transaction(async (runner) => {
    await insertMissingCalmActivities(runner, calmActivities);
    await rebuildRollupsInTransaction(runner);
    await writeMetadata(runner, IMPORTED_FLAG, "1");
  });
}
