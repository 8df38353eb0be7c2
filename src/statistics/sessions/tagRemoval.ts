import { appStrings } from "@/core/texts/appStrings";
import {
  DEFAULT_INTENTION_CATEGORIES,
  FREE_FOCUS_CATEGORY_ID,
  UNCLASSIFIED_CATEGORY_ID,
} from "@/intentions/records/categories";
import type { StatisticsSessionRow } from "@/intentions/records/statistics";

const { resetFreeFocusCategory, resetPathCategory } = appStrings.intentions.timeline;

/** The choice that takes a session's tag away; none where it has no tag. */
export function tagRemoval({ pathId, categoryId }: StatisticsSessionRow) {
  // Only focus on an intention has a path.
  const id = pathId ? UNCLASSIFIED_CATEGORY_ID : FREE_FOCUS_CATEGORY_ID;
  if (id === categoryId) return {};
  return {
    resetCategory: DEFAULT_INTENTION_CATEGORIES.find((category) => category.id === id),
    resetCategoryLabel: pathId ? resetPathCategory : resetFreeFocusCategory,
  };
}
