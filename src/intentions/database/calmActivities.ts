/*
 * Stores finished calm activities. A single one also adds its seconds to the rollups of its day,
 * while the bulk insert leaves the rollups to its caller.
 */
import { appStrings } from "@/core/texts/appStrings";
import { cutText } from "@/core/texts/cutText";
import { toLocalDayKey } from "@/core/time/days";
import { TITLE_MAX_LENGTH, wholeSeconds } from "@/intentions/records/limits";
import type { CalmActivity } from "@/intentions/records/session";
import type { Database, SqlRunner } from "@/platform/sql";
import { addCalmSeconds } from "./rollups";

export async function insertCalmActivity(database: Database, activity: CalmActivity): Promise<void> {
  await database.transaction(async (runner) => {
    // An id stored before gives 0, and its seconds must not be added to the day twice.
    if ((await insertMissingCalmActivities(runner, [activity])) === 0) return;
    await addCalmSeconds(runner, toLocalDayKey(activity.completedAt), wholeSeconds(activity.durationSeconds));
  });
}

/** Leaves stored activities as they are; answers how many were new. */
export async function insertMissingCalmActivities(
  runner: SqlRunner,
  activities: readonly CalmActivity[],
): Promise<number> {
  // The list travels as one JSON parameter. SQLite needs `WHERE true` here, or it would read ON
  // CONFLICT as the ON of a join.
  const { changes } = await runner.run(
    `INSERT INTO calm_activities (id, completed_at, duration_seconds, kind, title)
       SELECT value ->> 'id', value ->> 'completedAt', value ->> 'durationSeconds', value ->> 'kind',
         value ->> 'title'
       FROM json_each(?) WHERE true ON CONFLICT(id) DO NOTHING`,
    [JSON.stringify(activities.map(withinLimits))],
  );
  return changes;
}

/**
 * A title that is empty after the cut takes the name of the meditation category.
 */
function withinLimits(activity: CalmActivity): CalmActivity {
  return {
    ...activity,
    durationSeconds: wholeSeconds(activity.durationSeconds),
    title: cutText(activity.title, TITLE_MAX_LENGTH) || appStrings.intentions.categories.meditation,
  };
}
