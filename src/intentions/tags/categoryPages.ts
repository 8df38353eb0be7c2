import { createLatest } from "@/core/async/latest";
import { changeFields, createSignal } from "@/core/state/signal";
import type {
  IntentionCategory,
  IntentionCategoryCursor,
  IntentionCategoryPage,
} from "@/intentions/records/categories";
import type { CategoryOperations } from "@/intentions/store/intentions";

export type ListedCategory = IntentionCategoryPage["categories"][number];

interface CategoryPagesState {
  categories: readonly ListedCategory[];
  cursor: IntentionCategoryCursor | null;
  isLoading: boolean;
  /** Which page could not be read. */
  failed: "first" | "later" | null;
}

const MAX_LISTED = 200;
const NO_USAGE = { lastUsedAt: null, pathCount: 0, sessionCount: 0, totalSeconds: 0 };

export type CategoryPages = ReturnType<typeof createCategoryPages>;

/** A list of tags that is read page by page; the answer to an older question is dropped. */
export function createCategoryPages() {
  const state = createSignal<CategoryPagesState>({
    categories: [],
    cursor: null,
    // Nothing has been looked for yet, so nothing is missing.
    isLoading: true,
    failed: null,
  });
  const beginRequest = createLatest();
  const change = (next: Partial<CategoryPagesState>) => changeFields(state, next);
  const showCategories = (categories: readonly ListedCategory[]) => change({ categories });

  return {
    state,
    async load(
      getCategoryPage: CategoryOperations["getCategoryPage"],
      { query = "", cursor = null, includeUsage = false }: PageRequest,
    ): Promise<void> {
      const isLatest = beginRequest();
      change({ isLoading: true, failed: null });
      try {
        const page = await getCategoryPage(query, cursor, includeUsage);
        if (!isLatest()) return;
        const categories = [...(cursor ? state.get().categories : []), ...page.categories];
        const unique = [...new Map(categories.map((category) => [category.id, category])).values()];
        change({ categories: unique.slice(0, MAX_LISTED), cursor: page.cursor, isLoading: false });
      } catch {
        if (isLatest()) change({ failed: cursor ? "later" : "first", isLoading: false });
      }
    },
    /** Nothing that is still out arrives any more. */
    stop: () => void beginRequest(),
    /** A new tag comes first, a changed one stays in its place. */
    put(category: IntentionCategory) {
      const { categories } = state.get();
      const known = categories.find(({ id }) => id === category.id);
      const listed = { ...category, usage: known?.usage ?? NO_USAGE };
      // The failure would stand in the place of the list.
      if (state.get().failed === "first") change({ failed: "later" });
      showCategories(
        known ? categories.map((other) => (other === known ? listed : other)) : [listed, ...categories],
      );
    },
    remove(id: string) {
      showCategories(state.get().categories.filter((category) => category.id !== id));
    },
  };
}

interface PageRequest {
  query?: string;
  /** The page after it; the first one without. */
  cursor?: IntentionCategoryCursor | null;
  includeUsage?: boolean;
}
