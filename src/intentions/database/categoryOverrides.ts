/*
 * Brings the built-in tags to the state that a backup describes, one override after another. Each
 * one either removes its tag, with sessions and paths moved away first, or restores it with the
 * name and colour given. The stored tags are read anew for every name, so two overrides that want
 * a free name "X" get "X" and "X 2".
 */
import { cutText } from "@/core/texts/cutText";
import type { DefaultCategoryOverride } from "@/intentions/records/backup";
import {
  CATEGORY_NAME_MAX_LENGTH,
  MANAGEABLE_DEFAULT_INTENTION_CATEGORIES,
  normalizeCategoryName,
  RETIRED_DEFAULT_INTENTION_CATEGORIES,
} from "@/intentions/records/categories";
import type { SqlRunner } from "@/platform/sql";
import {
  getCategoryById,
  insertCategory,
  isCategoryNameTaken,
  listCategories,
  reassignCategoryReferencesInTransaction,
  rememberDeletedDefault,
} from "./categories";

/** Gives the built-in categories the names, colours and deletions of a backup. */
export async function applyDefaultCategoryOverridesInTransaction(
  runner: SqlRunner,
  overrides: readonly DefaultCategoryOverride[],
  onApplied?: () => void,
): Promise<void> {
  for (const override of overrides) {
    const id = override.categoryId;
    const builtIn = MANAGEABLE_DEFAULT_INTENTION_CATEGORIES.find((category) => category.id === id);
    // Ids that are not manageable built-in tags are skipped and not reported through `onApplied`.
    if (!builtIn) continue;
    // A retired tag that still has its old name is treated as deleted.
    if (override.deleted || isRetiredUnchanged(override)) {
      if (await getCategoryById(runner, id)) {
        await reassignCategoryReferencesInTransaction(runner, id);
        await runner.run("DELETE FROM categories WHERE id = ?", [id]);
      }
      await rememberDeletedDefault(runner, id);
    } else {
      const { color } = override;
      const name = await getAvailableCategoryNameInTransaction(runner, override.name, id);
      await runner.run("DELETE FROM deleted_default_categories WHERE category_id = ?", [id]);
      // The update reaches a tag that is there; the insert, which ignores conflicts, adds one that
      // was deleted. Either alone would miss one case.
      await runner.run("UPDATE categories SET name = ?, color = ? WHERE id = ?", [name, color, id]);
      await insertCategory(runner, { ...builtIn, name, color });
    }
    onApplied?.();
  }
}

function isRetiredUnchanged(override: DefaultCategoryOverride): boolean {
  return RETIRED_DEFAULT_INTENTION_CATEGORIES.some(
    ({ id, name }) => id === override.categoryId && name === override.name,
  );
}

/** The wanted name or, while others bear it, the name with a number. */
export async function getAvailableCategoryNameInTransaction(
  runner: SqlRunner,
  wantedName: string,
  ownId: string,
): Promise<string> {
  const categories = await listCategories(runner);
  const wanted = normalizeCategoryName(wantedName);
  let name = wanted;
  for (let number = 2; isCategoryNameTaken(categories, name, ownId); number += 1) {
    // The number goes on the wanted name, not on the last try, and the cut makes room for it: with
    // 36 letters allowed, 34 stay before " 2" and 33 before " 10".
    const suffix = ` ${number}`;
    name = cutText(wanted, CATEGORY_NAME_MAX_LENGTH - suffix.length) + suffix;
  }
  return name;
}
