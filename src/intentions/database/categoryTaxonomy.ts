/*
 * Keeps the stored categories in step with the ones built into the code. Missing built-ins are
 * filled in whenever insertDefaultCategories runs, while the migrations each change the database
 * once, guarded by a flag in the metadata that runOnce writes together with the change. The
 * migrations that rename share one rule, which leaves alone a name the user has altered. Where
 * sessions or paths change category, the time totals per category are rebuilt in the same
 * transaction.
 */
import { appStrings } from "@/core/texts/appStrings";
import {
  CLASSIFIER_INTENTION_CATEGORIES,
  DEFAULT_INTENTION_CATEGORIES,
  FREE_FOCUS_CATEGORY_ID,
  getRetiredDefaultCategoryReplacementId,
  RENAMED_DEFAULT_INTENTION_CATEGORIES,
  RETIRED_DEFAULT_INTENTION_CATEGORIES,
  UNCLASSIFIED_CATEGORY,
  UNCLASSIFIED_CATEGORY_ID,
  USER_CATEGORY_COLOR_PALETTE,
  USER_CATEGORY_LIMIT,
} from "@/intentions/records/categories";
import type { Database, SqlRunner } from "@/platform/sql";
import {
  getCategoryById,
  insertCategory,
  isCategoryNameTaken,
  listCategories,
  listDeletedDefaultIds,
  moveCategoryReferences,
  rememberDeletedDefault,
} from "./categories";
import { type DoneMigrations, type MigrationFlag, writeMetadata } from "./metadata";
import { rebuildRollupsInTransaction } from "./rollups";

/** The built-in categories that are missing and were not deleted; at every opening. */
export async function insertDefaultCategories(database: Database): Promise<void> {
  // A deleted built-in leaves no row, so it looks just like one that was never inserted. The
  // remembered ids tell the two apart; without them a deleted category would come back here.
  const [stored, deleted] = await Promise.all([listCategories(database), listDeletedDefaultIds(database)]);
  const missing = DEFAULT_INTENTION_CATEGORIES.filter(
    (category) => !deleted.has(category.id) && !stored.some(({ id }) => id === category.id),
  );
  // With nothing missing, no transaction is opened.
  if (missing.length === 0) return;
  await database.transaction(async (runner) => {
    for (const category of missing) await insertCategory(runner, category);
  });
}

/** A step that changes a database once; its flag is written with the change. */
async function runOnce(
  database: Database,
  done: DoneMigrations,
  flag: MigrationFlag,
  step: (runner: SqlRunner) => Promise<void>,
): Promise<void> {
  // The set is only read here and not extended, so it has to hold the flags that were stored
  // before the migrations began.
  if (done.has(flag)) return;
  // The flag goes through the same runner as the step. When the step throws, the flag is not
  // written, and the step is tried again next time.
  await database.transaction(async (runner) => {
    await step(runner);
    await writeMetadata(runner, flag, "1");
  });
}

/** Gives the built-in categories their present names and dissolves those that are built in no more. */
export async function migrateDefaultCategoryTaxonomy(
  database: Database,
  done: DoneMigrations,
): Promise<void> {
  await runOnce(database, done, "category-taxonomy-v3-migrated", async (runner) => {
    for (const { id, previousName } of RENAMED_DEFAULT_INTENTION_CATEGORIES) {
      // Each renamed id has to exist among the classifier categories. Otherwise the next line
      // throws and the whole migration fails.
      const current = CLASSIFIER_INTENTION_CATEGORIES.find((category) => category.id === id)!;
      await renameUnlessTaken(runner, id, previousName, current.name);
    }
    let retiredAny = false;
    for (const retired of RETIRED_DEFAULT_INTENTION_CATEGORIES) {
      // A name of the user's own makes it the user's category.
      if ((await getCategoryById(runner, retired.id))?.name !== retired.name) continue;
      const replacementId = getRetiredDefaultCategoryReplacementId(retired.id);
      const replacement = replacementId && (await getCategoryById(runner, replacementId));
      // The replacement counts only if it is still stored; if its row is gone, null is passed on
      // instead of an id without a category. The references move before the row is deleted.
      await moveCategoryReferences(runner, retired.id, replacement ? replacementId : null);
      await runner.run("DELETE FROM category_rollups WHERE category_id = ?", [retired.id]);
      await runner.run("DELETE FROM categories WHERE id = ?", [retired.id]);
      await rememberDeletedDefault(runner, retired.id);
      retiredAny = true;
    }
    // The loop drops the retired totals without adding them to the replacement, so they are
    // computed anew, once, after the last category.
    if (retiredAny) await rebuildRollupsInTransaction(runner);
  });
}

const legacyNames = appStrings.intentions.legacyTagNames;
/**
 * Keyed by category id. A built-in category without an entry had no longer name to replace, and
 * the label migration passes over it.
 */
const LEGACY_TAG_NAMES: Readonly<Record<string, string>> = {
  work: legacyNames.work,
  "focus-free": legacyNames.freeFocus,
  "learning-and-study": legacyNames.learningAndStudy,
  reading: legacyNames.reading,
  "creative-work": legacyNames.creativeWork,
  "personal-and-home": legacyNames.personalAndHome,
  "health-and-fitness": legacyNames.healthAndFitness,
  "worship-and-remembrance": legacyNames.worshipAndRemembrance,
};

/** Shortens the names that built-in categories had at first. */
export async function migrateIntentionTagLabels(database: Database, done: DoneMigrations): Promise<void> {
  await runOnce(database, done, "short-intention-tag-labels-v2-migrated", async (runner) => {
    for (const { id, name } of DEFAULT_INTENTION_CATEGORIES) {
      const legacyName = LEGACY_TAG_NAMES[id];
      if (legacyName) await renameUnlessTaken(runner, id, legacyName, name);
    }
  });
}

async function renameUnlessTaken(runner: SqlRunner, id: string, from: string, to: string): Promise<void> {
  // The list is read anew for each rename, because an earlier one in the same loop may have taken
  // or freed a name.
  const categories = await listCategories(runner);
  const stored = categories.find((category) => category.id === id);
  // A category is renamed only while it still has exactly the old name. One that the user renamed,
  // one that is not stored and one whose new name is in use stay as they are.
  if (stored?.name !== from || stored.source !== "default" || isCategoryNameTaken(categories, to, id)) return;
  await runner.run("UPDATE categories SET name = ? WHERE id = ?", [to, id]);
}

/** Moves all colours to the present palettes. */
export async function migrateCategoryPalette(database: Database, done: DoneMigrations): Promise<void> {
  await runOnce(database, done, "category-palette-v2-migrated", async (runner) => {
    // Colours follow the position in this list: the third category of the user's own gets palette
    // entry 2. Those beyond the limit keep their colour, and the palette needs at least as many
    // entries as the limit.
    const own = (await listCategories(runner)).filter((category) => category.source === "manual");
    const colors = [
      ...DEFAULT_INTENTION_CATEGORIES.map(({ id, color }) => ({ id, color })),
      ...own
        .slice(0, USER_CATEGORY_LIMIT)
        .map(({ id }, index) => ({ id, color: USER_CATEGORY_COLOR_PALETTE[index]! })),
    ];
    for (const { id, color } of colors) {
      await runner.run("UPDATE categories SET color = ? WHERE id = ?", [color, id]);
    }
  });
}

/** Intentions without a category once stood under free focus; they have a place of their own now. */
export async function migrateUnclassifiedCategory(database: Database, done: DoneMigrations): Promise<void> {
  await runOnce(database, done, "unclassified-category-v1-migrated", async (runner) => {
    const categories = await listCategories(runner);
    if (!categories.some(({ id }) => id === UNCLASSIFIED_CATEGORY_ID)) {
      const { name } = UNCLASSIFIED_CATEGORY;
      let number = 2;
      // Looks for a free name for a category that already uses the built-in one. If the name with
      // 2 is taken, 3 is tried, and so on.
      while (isCategoryNameTaken(categories, `${name} ${number}`)) number += 1;
      // Runs before the insert, so that the new category does not meet another with the same name.
      // If none has it, no row changes.
      await runner.run("UPDATE categories SET name = ? WHERE name = ?", [`${name} ${number}`, name]);
      await insertCategory(runner, UNCLASSIFIED_CATEGORY);
    }
    // Sessions without text and those tagged by hand remain under free focus.
    const sessions = await runner.run(
      `UPDATE sessions SET category_id = ? WHERE category_id = ? AND kind = 'focus'
         AND TRIM(original_text) != '' AND classification_source != 'manual'`,
      [UNCLASSIFIED_CATEGORY_ID, FREE_FOCUS_CATEGORY_ID],
    );
    // Has to follow the update of the sessions, since it picks paths by the sessions that now
    // stand under the new category. One session tagged by hand keeps its path in place. The NULL
    // check matters: a single NULL in a NOT IN list would keep every path from matching.
    const paths = await runner.run(
      `UPDATE intention_paths SET category_id = ? WHERE category_id = ?
         AND id IN (SELECT intention_path_id FROM sessions WHERE category_id = ?)
         AND id NOT IN (SELECT intention_path_id FROM sessions
           WHERE classification_source = 'manual' AND intention_path_id IS NOT NULL)`,
      [UNCLASSIFIED_CATEGORY_ID, FREE_FOCUS_CATEGORY_ID, UNCLASSIFIED_CATEGORY_ID],
    );
    if (sessions.changes + paths.changes > 0) await rebuildRollupsInTransaction(runner);
  });
}
