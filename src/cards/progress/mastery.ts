/*
 * Sorts cards by their schedule into new, learning and mastered, counts them, and tells when a
 * change of schedule crosses into mastered.
 */
import type { Card, CardSchedule } from "@/cards/content/types";

/**
 * Inclusive: 21 is mastered, 20.9 is not.
 */
export const MASTERED_STABILITY_DAYS = 21;

export type Mastery = "new" | "learning" | "mastered";

/**
 * A missing last review decides first, whatever the stability. After that, a card in "relearning"
 * with stability 40 is still "learning".
 */
export function masteryOf(schedule: CardSchedule | null | undefined): Mastery {
  if (!schedule || schedule.state === "new" || schedule.lastReview === null) return "new";
  return schedule.state === "review" && schedule.stability >= MASTERED_STABILITY_DAYS
    ? "mastered"
    : "learning";
}

export function masteryCounts(
  cards: readonly Pick<Card, "id">[],
  schedules: ReadonlyMap<string, CardSchedule>,
): Record<Mastery, number> {
  const counts = { new: 0, learning: 0, mastered: 0 };
  // A card without a schedule counts as new.
  for (const { id } of cards) counts[masteryOf(schedules.get(id))] += 1;
  return counts;
}

/**
 * False for a card that was mastered already.
 */
export function becameMastered(previous: CardSchedule | null, next: CardSchedule | null): boolean {
  return masteryOf(previous) !== "mastered" && masteryOf(next) === "mastered";
}
