/*
 * Opens the intentions database, creates its schema and runs the upgrade steps one after another
 * before anyone gets the connection. The flags of finished changes are read once, after the
 * schema, and handed to each step, so that a step can skip what was done at an earlier start. Each
 * stage runs under its own phase name, which tells where an opening failed.
 */
import { createHeadStart } from "@/core/async/headStart";
import { openUserDatabase } from "@/core/storage/userDatabase";
import type { Database } from "@/platform/sql";
import {
  insertDefaultCategories,
  migrateCategoryPalette,
  migrateDefaultCategoryTaxonomy,
  migrateIntentionTagLabels,
  migrateUnclassifiedCategory,
} from "./categoryTaxonomy";
import { importLegacyIntentions } from "./importLegacyIntentions";
import { type DoneMigrations, readDoneMigrations } from "./metadata";
import { createSchema } from "./schema";
import { withIntentionStoragePhase } from "./storageFailure";

type Step = (database: Database, done: DoneMigrations) => Promise<void>;

/** In this order: each step builds on what the one before it left. */
const OPENING_STEPS: readonly [phase: string, step: Step][] = [
  ["legacy_import", importLegacyIntentions],
  ["default_categories", insertDefaultCategories],
  ["category_taxonomy", migrateDefaultCategoryTaxonomy],
  ["tag_labels", migrateIntentionTagLabels],
  ["category_palette", migrateCategoryPalette],
  ["unclassified_category", migrateUnclassifiedCategory],
];

/** Opens the sessions database and brings it up to date; closes it again when a step fails. */
export async function openRepository(): Promise<Database> {
  const database = await withIntentionStoragePhase("open_database", () =>
    openUserDatabase("intentions-v1.db"),
  );
  try {
    const done = await withIntentionStoragePhase("schema", async () => {
      // The schema has to come first, because the flags are read from its metadata table.
      await createSchema(database);
      return readDoneMigrations(database);
    });
    for (const [phase, step] of OPENING_STEPS) {
      await withIntentionStoragePhase(phase, () => step(database, done));
    }
    return database;
  } catch (error) {
    // An error from closing is dropped, so that the caller gets the one that stopped the opening.
    await database.close().catch(() => undefined);
    throw error;
  }
}

export const intentionsDatabase = createHeadStart(openRepository);
