/*
 * Manages the tags that sessions and paths point to. What the user changes is checked and written
 * in one transaction, and a refusal is answered with a status. A deletion first moves the sessions
 * and paths to other tags and rebuilds the rollups, then removes the row. Deleted built-in tags
 * are remembered in a table of their own, which the classifier's list reads to leave them out.
 * Pages come from SQL, but the words of a search are matched in memory and handed over as ids.
 */
import { foldText, foldTexts } from "@/core/texts/foldText";
import {
  CLASSIFIER_INTENTION_CATEGORIES,
  categoryNameKey,
  type CreateCategoryResult,
  type DeleteCategoryResult,
  FREE_FOCUS_CATEGORY_ID,
  getNextUserCategoryColor,
  type IntentionCategory,
  type IntentionCategoryCursor,
  type IntentionCategoryPage,
  type IntentionCategoryUsage,
  isDefaultIntentionCategoryId,
  isProtectedIntentionCategoryId,
  isValidCategoryName,
  MEDITATION_CATEGORY_ID,
  normalizeCategoryName,
  type RenameCategoryResult,
  RETIRED_DEFAULT_INTENTION_CATEGORIES,
  UNCLASSIFIED_CATEGORY_ID,
  USER_CATEGORY_COLOR_PALETTE,
  USER_CATEGORY_LIMIT,
} from "@/intentions/records/categories";
import type { Database, SqlRunner, SqlValue } from "@/platform/sql";
import { rebuildRollupsInTransaction } from "./rollups";

export interface CategoryRow {
  id: string;
  name: string;
  color: string;
  source: IntentionCategory["source"];
  created_at: number;
}

export function mapCategory(row: CategoryRow): IntentionCategory {
  return { color: row.color, createdAt: row.created_at, id: row.id, name: row.name, source: row.source };
}

/** False when a category with that id or name exists. */
export async function insertCategory(runner: SqlRunner, category: IntentionCategory): Promise<boolean> {
  const { changes } = await runner.run(
    "INSERT OR IGNORE INTO categories (id, name, color, source, created_at) VALUES (?, ?, ?, ?, ?)",
    [category.id, category.name, category.color, category.source, category.createdAt],
  );
  return changes > 0;
}

export async function listCategories(runner: SqlRunner): Promise<IntentionCategory[]> {
  // Oldest first, with the id for equal times; the classifier's list is cut at its limit in this
  // order.
  return (await runner.all<CategoryRow>("SELECT * FROM categories ORDER BY created_at, id")).map(mapCategory);
}

export async function getCategoryById(runner: SqlRunner, id: string): Promise<IntentionCategory | null> {
  const row = await runner.first<CategoryRow>("SELECT * FROM categories WHERE id = ?", [id]);
  return row && mapCategory(row);
}

/**
 * Whether another category bears the name. The database itself ignores letter case for A to Z
 * only; here, as in backups, it is ignored in every script.
 */
export function isCategoryNameTaken(
  categories: readonly IntentionCategory[],
  name: string,
  ownId: string | null = null,
): boolean {
  const key = categoryNameKey(name);
  // `ownId` lets a rename keep its own name or change only its letter case.
  return categories.some((category) => category.id !== ownId && categoryNameKey(category.name) === key);
}

export async function createStoredUserCategory(
  database: Database,
  id: string,
  typedName: string,
  requestedColor: string,
): Promise<CreateCategoryResult> {
  if (!isValidCategoryName(typedName)) return { status: "invalid" };
  const name = normalizeCategoryName(typedName);
  return database.transaction(async (runner): Promise<CreateCategoryResult> => {
    // Read inside the transaction, so that no other tag can come between the checks and the
    // insert.
    const categories = await listCategories(runner);
    if (isCategoryNameTaken(categories, name)) return { status: "duplicate" };
    // Only the user's own tags count towards the limit.
    const own = categories.filter((category) => category.source === "manual");
    if (own.length >= USER_CATEGORY_LIMIT) return { status: "limit-reached" };
    // A colour from outside the palette is not refused; another is picked in view of those the
    // user's tags already have.
    const color = USER_CATEGORY_COLOR_PALETTE.includes(requestedColor)
      ? requestedColor
      : getNextUserCategoryColor(own.map((category) => category.color));
    const category: IntentionCategory = { color, createdAt: Date.now(), id, name, source: "manual" };
    // The name was free, yet the id may exist already; the insert then changes nothing, and this
    // too is answered as a duplicate.
    return (await insertCategory(runner, category))
      ? { status: "created", category }
      : { status: "duplicate" };
  });
}

export async function renameStoredCategory(
  database: Database,
  id: string,
  typedName: string,
  requestedColor: string,
): Promise<RenameCategoryResult> {
  if (!isValidCategoryName(typedName)) return { status: "invalid" };
  const name = normalizeCategoryName(typedName);
  return database.transaction(async (runner): Promise<RenameCategoryResult> => {
    const categories = await listCategories(runner);
    const stored = categories.find((category) => category.id === id);
    if (!stored) return { status: "not-found" };
    if (isProtectedIntentionCategoryId(id)) return { status: "protected" };
    if (isCategoryNameTaken(categories, name, id)) return { status: "duplicate" };
    // Unlike on creation, a colour outside the palette leaves the stored one.
    const color = USER_CATEGORY_COLOR_PALETTE.includes(requestedColor) ? requestedColor : stored.color;
    // An unchanged tag is not written, but still answered as updated.
    if (name !== stored.name || color !== stored.color) {
      await runner.run("UPDATE categories SET name = ?, color = ? WHERE id = ?", [name, color, id]);
    }
    return { status: "updated", category: { ...stored, name, color } };
  });
}

export async function deleteStoredCategory(database: Database, id: string): Promise<DeleteCategoryResult> {
  return database.transaction(async (runner): Promise<DeleteCategoryResult> => {
    if (!(await getCategoryById(runner, id))) return { status: "not-found" };
    if (isProtectedIntentionCategoryId(id)) return { status: "protected" };
    // Must come before the DELETE, or sessions and paths would be left with a tag that is gone.
    // Null means that a fallback tag is missing, and nothing has been changed by then.
    const replacements = await reassignCategoryReferencesInTransaction(runner, id);
    if (!replacements) return { status: "not-found" };
    await runner.run("DELETE FROM categories WHERE id = ?", [id]);
    if (isDefaultIntentionCategoryId(id)) await rememberDeletedDefault(runner, id);
    return {
      status: "deleted",
      categoryId: id,
      freeFocusReplacementCategory: replacements.freeFocus,
      namedReplacementCategory: replacements.named,
    };
  });
}

/** Keeps a built-in category from coming back when the database opens again. */
export async function rememberDeletedDefault(runner: SqlRunner, id: string): Promise<void> {
  await runner.run(
    "INSERT OR REPLACE INTO deleted_default_categories (category_id, deleted_at) VALUES (?, ?)",
    [id, Date.now()],
  );
}

/** Moves everything that a category holds to the built-in ones, so that it can be deleted. */
export async function reassignCategoryReferencesInTransaction(
  runner: SqlRunner,
  id: string,
): Promise<{ freeFocus: IntentionCategory; named: IntentionCategory } | null> {
  const freeFocus = await getCategoryById(runner, FREE_FOCUS_CATEGORY_ID);
  const named = await getCategoryById(runner, UNCLASSIFIED_CATEGORY_ID);
  if (!freeFocus || !named) return null;
  await moveCategoryReferences(runner, id, null);
  // Follows the move, so that it sees the sessions under their new tags.
  await rebuildRollupsInTransaction(runner);
  return { freeFocus, named };
}

/** To the replacement or, without one, by kind of session. The rollups are the caller's to rebuild. */
export async function moveCategoryReferences(
  runner: SqlRunner,
  id: string,
  replacementId: string | null,
): Promise<void> {
  const now = Date.now();
  // COALESCE takes the replacement if there is one. Otherwise meditation goes to its own tag,
  // focus with a text to unclassified, and the rest to free focus; a text of spaces counts as
  // none, because it is trimmed. The parameters follow the order of the question marks, with the
  // old id last.
  await runner.run(
    `UPDATE sessions SET classification_source = 'fallback', classification_taxonomy_key = NULL,
       classification_updated_at = ?, category_id = COALESCE(?, CASE WHEN kind = 'meditation' THEN ?
         WHEN kind = 'focus' AND TRIM(original_text) != '' THEN ? ELSE ? END)
     WHERE category_id = ?`,
    [now, replacementId, MEDITATION_CATEGORY_ID, UNCLASSIFIED_CATEGORY_ID, FREE_FOCUS_CATEGORY_ID, id],
  );
  await runner.run("UPDATE intention_paths SET category_id = ?, updated_at = ? WHERE category_id = ?", [
    replacementId ?? UNCLASSIFIED_CATEGORY_ID,
    now,
    id,
  ]);
}

/** The built-in categories that are not deleted, then the user's own. */
export async function getClassifierCategories(database: Database): Promise<IntentionCategory[]> {
  const [categories, deletedIds] = await Promise.all([
    listCategories(database),
    listDeletedDefaultIds(database),
  ]);
  // The id is tried first, so a renamed built-in tag appears under its stored name. Failing that,
  // a stored tag with another id but the same name takes its place; with neither, the built-in tag
  // is left out.
  const builtIn = CLASSIFIER_INTENTION_CATEGORIES.filter(({ id }) => !deletedIds.has(id)).flatMap(
    (category) =>
      categories.find(({ id }) => id === category.id) ??
      categories.find(({ name }) => categoryNameKey(name) === categoryNameKey(category.name)) ??
      [],
  );
  // A user's tag that already stands in for a built-in one must not appear twice.
  const own = categories.filter(
    (category) => category.source === "manual" && !builtIn.some(({ id }) => id === category.id),
  );
  // A retired built-in tag stays only if its stored name differs from the original. It is passed
  // on as manual in this answer, while the stored row keeps its source.
  const keptRetired = RETIRED_DEFAULT_INTENTION_CATEGORIES.flatMap((retired) =>
    categories
      .filter(({ id, name, source }) => id === retired.id && source === "default" && name !== retired.name)
      .map((category): IntentionCategory => ({ ...category, source: "manual" })),
  );
  // The limit covers own and retired tags together. The retired come last, so they are the first
  // to fall away; the built-in ones are not cut.
  return [...builtIn, ...[...own, ...keptRetired].slice(0, USER_CATEGORY_LIMIT)];
}

export async function listDeletedDefaultIds(runner: SqlRunner): Promise<Set<string>> {
  const rows = await runner.all<{ category_id: string }>(
    "SELECT category_id FROM deleted_default_categories",
  );
  return new Set(rows.map((row) => row.category_id));
}

/**
 * 0 for the user's tags and 1 for the rest. The cursor of listCategoryPage works out the same rank
 * in code, so the two must stay alike.
 */
const SOURCE_RANK = "(c.source != 'manual')";
const LISTED = `c.id NOT IN ('${FREE_FOCUS_CATEGORY_ID}', '${UNCLASSIFIED_CATEGORY_ID}', '${MEDITATION_CATEGORY_ID}')`;

export async function listCategoryPage(
  database: Database,
  query: string,
  cursor: IntentionCategoryCursor | null,
  includeUsage = false,
  pageSize = 40,
): Promise<IntentionCategoryPage> {
  const conditions = [LISTED];
  const params: SqlValue[] = [];
  // A blank query lists everything, while one of signs alone gives an empty list of ids and thus
  // no rows.
  if (query.trim()) {
    conditions.push("c.id IN (SELECT value FROM json_each(?))");
    params.push(JSON.stringify(findByName(await listCategories(database), query)));
  }
  if (cursor) {
    // Goes on after the last row seen by comparing rank, name and id as one value, in the order of
    // the ORDER BY. After (0, "zebra", "z") come any later tags of the user, then rank 1. No
    // offset is counted, so a tag added or deleted on an earlier page shifts nothing.
    conditions.push(`(${SOURCE_RANK}, c.name, c.id) > (?, ?, ?)`);
    params.push(cursor.sourceRank, cursor.name, cursor.id);
  }
  // Asks for one row more than a page: a 41st row for a page of 40 shows that another page
  // follows. That row is not returned; the cursor stands on the last returned one, so the next
  // page opens with it.
  const rows = await database.all<CategoryRow>(
    `SELECT c.* FROM categories c WHERE ${conditions.join(" AND ")}
       ORDER BY ${SOURCE_RANK}, c.name, c.id LIMIT ?`,
    [...params, pageSize + 1],
  );
  const page = rows.slice(0, pageSize).map(mapCategory);
  const last = page.at(-1);
  // Null here means that usage was not asked for or the page is empty; an unused tag gets zeros
  // instead.
  const usage = includeUsage && last ? await readUsage(database, page) : null;
  return {
    categories: page.map((category) => ({ ...category, usage: usage?.get(category.id) ?? null })),
    cursor:
      rows.length > pageSize && last
        ? { id: last.id, name: last.name, sourceRank: last.source === "manual" ? 0 : 1 }
        : null,
  };
}

/** Every word must begin a word of the name. The database's own index knows nothing of letters that are written alike. */
function findByName(categories: readonly IntentionCategory[], query: string): string[] {
  const wanted = wordsOf(foldText(query));
  // `every` on an empty list would be true and match all tags.
  if (wanted.length === 0) return [];
  // Kept in the order of `categories`, so the index joins a tag to its words. Two wanted words may
  // match the same one: "a ap" finds "apple".
  const names = foldTexts(categories.map(({ name }) => name)).map(wordsOf);
  return categories.flatMap(({ id }, index) =>
    wanted.every((word) => names[index]!.some((own) => own.startsWith(word))) ? [id] : [],
  );
}

/**
 * Combining marks belong to the word, so an accent written as its own character does not split it.
 */
const wordsOf = (text: string): string[] => text.match(/[\p{L}\p{M}\p{N}]+/gu) ?? [];

async function readUsage(
  database: Database,
  categories: readonly IntentionCategory[],
): Promise<Map<string, IntentionCategoryUsage>> {
  const ids = [JSON.stringify(categories.map((category) => category.id))];
  // Two queries instead of one join, which would repeat each session for every path of the tag and
  // inflate the sums.
  const [sessions, paths] = await Promise.all([
    database.all<{ id: string; count: number; seconds: number; latest: number }>(
      `SELECT category_id AS id, COUNT(*) AS count, SUM(actual_duration_seconds) AS seconds,
         MAX(started_at) AS latest
         FROM sessions WHERE category_id IN (SELECT value FROM json_each(?)) GROUP BY category_id`,
      ids,
    ),
    database.all<{ id: string; count: number }>(
      `SELECT category_id AS id, COUNT(*) AS count FROM intention_paths
         WHERE category_id IN (SELECT value FROM json_each(?)) GROUP BY category_id`,
      ids,
    ),
  ]);
  const sessionsById = new Map(sessions.map((row) => [row.id, row]));
  const pathsById = new Map(paths.map((row) => [row.id, row.count]));
  return new Map(
    categories.map(({ id }) => {
      // GROUP BY gives no row for a tag without sessions, so its figures are filled in here.
      const used = sessionsById.get(id);
      return [
        id,
        {
          lastUsedAt: used?.latest ?? null,
          pathCount: pathsById.get(id) ?? 0,
          sessionCount: used?.count ?? 0,
          totalSeconds: used?.seconds ?? 0,
        },
      ];
    }),
  );
}
