import { createShared } from "@/core/async/shared";
import { openDatabase } from "@/platform/database";
import { DatabaseError } from "@/platform/sql";
import { copyReadableRows } from "./copyReadableRows";
import { finishRepair, keepCloudBackup } from "./finishRepair";
import { damagedDatabases, databaseFiles, openUserDatabase, USER_DATABASES } from "./userDatabase";

/**
 * Only when the user asks: moves what can still be read of the damaged databases into new files, and
 * starts the app again with those. The damaged files stay as they are.
 */
export const repairDatabases = createShared(async () => {
  await keepCloudBackup();
  await findDamage();
  for (const name of damagedDatabases.get()) {
    const current = (await databaseFiles.read())[name] ?? name;
    const damaged = await openDatabase(current).catch((error) => {
      // Sound rows behind a lock or a full storage must not give way to an empty file.
      if (error instanceof DatabaseError && error.code === "damaged") return null;
      throw error;
    });
    // A name of its own, since an earlier attempt may have been cut short.
    const file = `${name}.${Date.now()}`;
    if (damaged) await copyReadableRows(damaged, await openDatabase(file));
    await databaseFiles.update((known) => ({ ...known, [name]: file }));
  }
  await finishRepair();
});

/** What no page has needed yet would ask for a repair of its own, or stop the import of a backup. */
async function findDamage(): Promise<void> {
  const reads = USER_DATABASES.map(async (name) => {
    const database = await openUserDatabase(name);
    const check = await database.first<{ quick_check: string }>("PRAGMA quick_check(1)");
    if (check?.quick_check !== "ok") {
      damagedDatabases.update((names) => (names.includes(name) ? names : [...names, name]));
    }
  });
  await Promise.allSettled(reads);
}
