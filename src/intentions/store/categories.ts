/*
 * Creates, renames, deletes and reads categories through the repository, and raises a revision
 * number in the store's state after a change that succeeded. Deleting also moves the running
 * session to its fallback category, because that session is held in memory apart from the stored
 * rows.
 */
import { randomId } from "@/core/hash";
import { fallbackCategoryId } from "@/intentions/records/categories";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import type { CategoryOperations } from "./intentions";
import type { StoreCore } from "./storeCore";

type CatalogOperations = Omit<CategoryOperations, "updateSessionCategory" | "updateIntentionPathCategory">;

export function createCatalogOperations(core: StoreCore): CatalogOperations {
  const { repository } = core;

  // Hands the result back untouched. The revision rises only when the status equals the expected
  // one: a rename that gives "updated" turns 4 into 5, any other status leaves 4.
  function announce<T extends { status: string }>(result: T, changed: T["status"]): T {
    if (result.status === changed) {
      core.patch({ categoryCatalogRevision: core.state.get().categoryCatalogRevision + 1 });
    }
    return result;
  }

  return {
    createCategory: async (name, color) =>
      announce(await repository.createStoredUserCategory(`category-${randomId()}`, name, color), "created"),
    renameCategory: async (id, name, color) =>
      announce(await repository.renameStoredCategory(id, name, color), "updated"),
    async deleteCategory(id) {
      const result = await repository.deleteStoredCategory(id);
      const active = core.activeSession.get();
      if (result.status === "deleted" && active?.categoryId === id) {
        // The running session was moved in the database and must not bring the category back.
        core.replaceActiveSession(withoutCategory(active));
      }
      // Comes after the session was replaced, so whoever reacts to the new revision finds the
      // session already moved.
      return announce(result, "deleted");
    },
    getCategoryPage: repository.listCategoryPage,
    getCategory: repository.getCategoryById,
  };
}

function withoutCategory(session: IntentionSessionRecord): IntentionSessionRecord {
  return {
    ...session,
    categoryId: fallbackCategoryId(session),
    classificationSource: "fallback",
    classificationTaxonomyKey: null,
    classificationUpdatedAt: Date.now(),
  };
}
