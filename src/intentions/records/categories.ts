import { appStrings } from "@/core/texts/appStrings";
import type { IntentionSessionRecord } from "./session";

export interface IntentionCategory {
  color: string;
  /** 0 for the built-in ones. */
  createdAt: number;
  id: string;
  name: string;
  /** "ai" occurs only in records of the earliest versions. */
  source: "default" | "manual" | "ai";
}

/** Focus without an intention. */
export const FREE_FOCUS_CATEGORY_ID = "focus-free";
/** Intentions that have no category yet. */
export const UNCLASSIFIED_CATEGORY_ID = "unclassified";
export const MEDITATION_CATEGORY_ID = "meditation";
export const WORK_CATEGORY_ID = "work";
export const CREATIVE_WORK_CATEGORY_ID = "creative-work";
export const OPEN_SPACE_CATEGORY_ID = "open-space";

export const INTENTION_COLOR_PALETTE = [
  "#376D63",
  "#C38A2E",
  "#70529D",
  "#3573A8",
  "#B84E5F",
  "#188F9F",
  "#8A5A3B",
  "#748D32",
  "#B64B98",
  "#D2672D",
  "#3A9258",
  "#4E596D",
  "#8E476F",
] as const;

export const USER_CATEGORY_COLOR_PALETTE: readonly string[] = [
  "#E79AA5",
  "#EDB477",
  "#D1C56A",
  "#A7CA70",
  "#78C491",
  "#6AC3B7",
  "#78B5D7",
  "#9298D5",
  "#C58FC8",
  "#9FA8AA",
];

export const CATEGORY_NAME_MAX_LENGTH = 36;
export const USER_CATEGORY_LIMIT = 10;

const names = appStrings.intentions.categories;

function builtIn(id: string, name: string, color: string): IntentionCategory {
  return { color, createdAt: 0, id, name, source: "default" };
}

/** The built-in categories that an intention can be classified into. */
export const CLASSIFIER_INTENTION_CATEGORIES: readonly IntentionCategory[] = [
  builtIn("learning-and-study", names.learningAndStudy, INTENTION_COLOR_PALETTE[3]),
  builtIn(WORK_CATEGORY_ID, names.work, INTENTION_COLOR_PALETTE[4]),
  builtIn("reading", names.reading, INTENTION_COLOR_PALETTE[7]),
  builtIn(CREATIVE_WORK_CATEGORY_ID, names.creativeWork, INTENTION_COLOR_PALETTE[8]),
  builtIn("personal-and-home", names.personalAndHome, INTENTION_COLOR_PALETTE[9]),
  builtIn("health-and-fitness", names.healthAndFitness, INTENTION_COLOR_PALETTE[10]),
  builtIn("worship-and-remembrance", names.worshipAndRemembrance, INTENTION_COLOR_PALETTE[12]),
];

export const UNCLASSIFIED_CATEGORY = builtIn(UNCLASSIFIED_CATEGORY_ID, names.unclassified, "#71807B");

/** Present in every database unless the user deleted them. */
export const DEFAULT_INTENTION_CATEGORIES: readonly IntentionCategory[] = [
  builtIn(FREE_FOCUS_CATEGORY_ID, names.freeFocus, INTENTION_COLOR_PALETTE[0]),
  UNCLASSIFIED_CATEGORY,
  builtIn(MEDITATION_CATEGORY_ID, names.meditation, INTENTION_COLOR_PALETTE[2]),
  ...CLASSIFIER_INTENTION_CATEGORIES,
];

/** Built-in once; kept only where the user gave them a name of their own. */
export const RETIRED_DEFAULT_INTENTION_CATEGORIES: readonly IntentionCategory[] = [
  builtIn(OPEN_SPACE_CATEGORY_ID, names.openSpace, INTENTION_COLOR_PALETTE[1]),
  builtIn("programming", names.programming, INTENTION_COLOR_PALETTE[5]),
  builtIn("writing", names.writing, INTENTION_COLOR_PALETTE[6]),
  builtIn("planning-and-review", names.planningAndReview, INTENTION_COLOR_PALETTE[11]),
];

export const RENAMED_DEFAULT_INTENTION_CATEGORIES: readonly { id: string; previousName: string }[] = [
  { id: WORK_CATEGORY_ID, previousName: names.legacyWork },
  { id: CREATIVE_WORK_CATEGORY_ID, previousName: names.legacyCreativeWork },
];

/** The built-in categories that the user may rename, recolour or delete. */
export const MANAGEABLE_DEFAULT_INTENTION_CATEGORIES: readonly IntentionCategory[] = [
  ...CLASSIFIER_INTENTION_CATEGORIES,
  ...RETIRED_DEFAULT_INTENTION_CATEGORIES,
];

export function isProtectedIntentionCategoryId(id: string): boolean {
  return id === FREE_FOCUS_CATEGORY_ID || id === UNCLASSIFIED_CATEGORY_ID || id === MEDITATION_CATEGORY_ID;
}

export function isDefaultIntentionCategoryId(id: string): boolean {
  return (
    isProtectedIntentionCategoryId(id) ||
    MANAGEABLE_DEFAULT_INTENTION_CATEGORIES.some((category) => category.id === id)
  );
}

export function getRetiredDefaultCategoryReplacementId(id: string): string | null {
  if (id === "programming") return WORK_CATEGORY_ID;
  if (id === "writing") return CREATIVE_WORK_CATEGORY_ID;
  return null;
}

/** Where a session belongs that has no category of its own. */
export function fallbackCategoryId(session: Pick<IntentionSessionRecord, "kind" | "originalText">): string {
  if (session.kind === "meditation") return MEDITATION_CATEGORY_ID;
  return session.originalText.trim() ? UNCLASSIFIED_CATEGORY_ID : FREE_FOCUS_CATEGORY_ID;
}

/** The palette colour used least; the earlier one on a tie. */
export function getNextUserCategoryColor(colors: readonly string[]): string {
  const uses = (color: string) => colors.filter((used) => used === color).length;
  return USER_CATEGORY_COLOR_PALETTE.reduce((least, color) => (uses(color) < uses(least) ? color : least));
}

export function normalizeCategoryName(name: string): string {
  return name.trim().replace(/\s+/g, " ");
}

export function isValidCategoryName(name: string): boolean {
  const { length } = normalizeCategoryName(name);
  return length >= 1 && length <= CATEGORY_NAME_MAX_LENGTH;
}

/** Two names with the same key are the same to the user. */
export function categoryNameKey(name: string): string {
  return normalizeCategoryName(name).toLocaleLowerCase();
}

export interface IntentionCategoryUsage {
  lastUsedAt: number | null;
  pathCount: number;
  sessionCount: number;
  totalSeconds: number;
}

export interface IntentionCategoryCursor {
  id: string;
  name: string;
  /** 0 for the user's own categories, 1 for all others. */
  sourceRank: 0 | 1;
}

export interface IntentionCategoryPage {
  categories: (IntentionCategory & { usage: IntentionCategoryUsage | null })[];
  cursor: IntentionCategoryCursor | null;
}

export type CreateCategoryResult =
  | { status: "created"; category: IntentionCategory }
  | { status: "duplicate" | "limit-reached" | "invalid" };

export type RenameCategoryResult =
  | { status: "updated"; category: IntentionCategory }
  | { status: "duplicate" | "protected" | "not-found" | "invalid" };

export type DeleteCategoryResult =
  | {
      status: "deleted";
      categoryId: string;
      /** Where its focus sessions without an intention went. */
      freeFocusReplacementCategory: IntentionCategory;
      /** Where its sessions with an intention went. */
      namedReplacementCategory: IntentionCategory;
    }
  | { status: "protected" | "not-found" };
