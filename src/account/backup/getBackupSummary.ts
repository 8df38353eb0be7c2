/*
 * Reduces a parsed backup to its counts, its time and its missing parts, reading the payload
 * without changing it. A backup without cards or garden counts 0 for them.
 */
import type { PortableSnapshot } from "./backupFormat";

export type BackupSummary = ReturnType<typeof getBackupSummary>;

/** What an import shows before it starts. */
export function getBackupSummary(payload: PortableSnapshot) {
  const { createdAt, intentions, planning, habits, learning, cards, garden, missing = [] } = payload;
  // A built-in category counts only when it has an override that is not deleted: 4 own categories
  // and 3 overrides, one deleted, make 6.
  const builtIn = intentions.defaultCategoryOverrides.filter(({ deleted }) => !deleted);
  return {
    createdAt,
    missing,
    sessionCount: intentions.sessions.length,
    calmActivityCount: intentions.calmActivities.length,
    categoryCount: intentions.categories.length + builtIn.length,
    plannedIntentionCount: planning.intentions.filter(({ archivedAt }) => archivedAt === null).length,
    habitCount: habits.habits.filter(({ deletedAt }) => deletedAt === null).length,
    completedLessonCount: Object.values(learning.lessons).filter(({ completed }) => completed).length,
    cardCount: cards?.cards.length ?? 0,
    flowerCount: garden?.plants.length ?? 0,
  };
}
