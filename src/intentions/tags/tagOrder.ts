import type { IntentionCategory, IntentionCategoryUsage } from "@/intentions/records/categories";

/** A tag as it is listed; the usage is known where it was asked for. */
export type IntentionTag = IntentionCategory & { usage?: IntentionCategoryUsage | null };

export const COLLAPSED_TAG_COUNT = 5;

const BUILT_IN_ORDER = [
  "work",
  "learning-and-study",
  "reading",
  "creative-work",
  "personal-and-home",
  "health-and-fitness",
  "worship-and-remembrance",
];

/** What the user used last comes first, then what they made last. */
export function sortIntentionTags<Tag extends IntentionTag>(tags: readonly Tag[]): Tag[] {
  return [...tags].sort(
    (a, b) =>
      lastUsed(b) - lastUsed(a) ||
      b.createdAt - a.createdAt ||
      builtInRank(a) - builtInRank(b) ||
      a.name.localeCompare(b.name, "ar") ||
      a.id.localeCompare(b.id),
  );
}

/** A few tags until the list is opened; the chosen one is always among them. */
export function getVisibleIntentionTags<Tag extends IntentionTag>(
  tags: readonly Tag[],
  selectedId: string | null,
  isExpanded: boolean,
): readonly Tag[] {
  if (isExpanded || tags.length <= COLLAPSED_TAG_COUNT) return tags;
  const first = tags.slice(0, COLLAPSED_TAG_COUNT);
  const hidden = tags.slice(COLLAPSED_TAG_COUNT).find(({ id }) => id === selectedId);
  return hidden ? [...first.slice(0, -1), hidden] : first;
}

function lastUsed({ usage }: IntentionTag): number {
  return usage?.lastUsedAt ?? 0;
}

function builtInRank({ id }: IntentionTag): number {
  const index = BUILT_IN_ORDER.indexOf(id);
  return index === -1 ? BUILT_IN_ORDER.length : index;
}
