import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";

/** Cards that are due today, nothing left today, or a word. */
export type RowBadge = { kind: "count"; value: number } | { kind: "done" } | { kind: "word"; label: string };

/** What a screen reader says for a row: its texts, and its badge in words. */
export function spokenRow(texts: readonly (string | null | undefined)[], badge?: RowBadge | null): string {
  return [...texts, badge && badgeText(badge)].filter(Boolean).join(". ");
}

function badgeText(badge: RowBadge): string {
  if (badge.kind === "count") return cardSubjectsStrings.dueBadge(badge.value);
  return badge.kind === "done" ? cardSubjectsStrings.doneBadge : badge.label;
}
