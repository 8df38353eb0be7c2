/*
 * Keeps the daily, category, hourly and lifetime totals, either by adding one finished record or
 * by recomputing them from the stored rows. A record is split by kind first: calm time goes to the
 * day and lifetime totals, focus time to all four. Both ways must apply the same filters, or a
 * rebuild would change the figures. Nothing here remembers what was already added, so the caller
 * must add a record once and supply a runner that is inside its transaction.
 */
import { toLocalDayKey } from "@/core/time/days";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import type { SqlRunner } from "@/platform/sql";

/**
 * Running totals by day, category and hour and for the whole time, so that nothing has to
 * sum the history. They hold finished sessions and calm activities, each counted once, in
 * the transaction that writes it.
 */
export async function addFinalizedSessionToRollups(
  runner: SqlRunner,
  record: IntentionSessionRecord,
): Promise<void> {
  const seconds = record.actualDurationSeconds;
  const day = toLocalDayKey(record.startedAt);
  // Calm time counts only when the session was completed. Focus time has no such test on its
  // status, so a focus session that was broken off still adds its seconds.
  if (record.kind !== "focus") {
    if (record.status === "completed" && seconds > 0) await addCalmSeconds(runner, day, seconds);
    return;
  }
  const rounds = Math.max(0, record.completedFocusRoundCount);
  // Runs even for zero seconds, so completed rounds are not lost and a day may get a row of zeros.
  // A session of 3000 seconds with two rounds adds 3000 and 2.
  await runner.run(
    `INSERT INTO daily_rollups (day_key, focus_seconds, completed_focus_sessions) VALUES (?, ?, ?)
     ON CONFLICT(day_key) DO UPDATE SET focus_seconds = focus_seconds + excluded.focus_seconds,
       completed_focus_sessions = completed_focus_sessions + excluded.completed_focus_sessions`,
    [day, seconds, rounds],
  );
  // A plain UPDATE: without the row with id 1 it would change nothing and report no error.
  await runner.run(
    `UPDATE lifetime_rollups SET total_focus_seconds = total_focus_seconds + ?,
       completed_focus_sessions = completed_focus_sessions + ?,
       started_focus_sessions = started_focus_sessions + ? WHERE id = 1`,
    [seconds, rounds, seconds > 0 ? 1 : 0],
  );
  // Sessions without time stay out of the category and hour totals, as they do in the rebuild.
  if (seconds <= 0) return;
  await addCategorySeconds(runner, record.categoryId, seconds);
  // Counts the session once, in the local hour of its start: one from 09:50 to 11:10 adds 1 to
  // hour 9 and nothing to 10 or 11.
  await runner.run(
    `INSERT INTO hourly_focus_rollups (hour, session_count) VALUES (?, 1)
     ON CONFLICT(hour) DO UPDATE SET session_count = session_count + 1`,
    [new Date(record.startedAt).getHours()],
  );
}

export async function addCalmSeconds(runner: SqlRunner, day: string, seconds: number): Promise<void> {
  await runner.run(
    `INSERT INTO daily_rollups (day_key, calm_seconds) VALUES (?, ?)
     ON CONFLICT(day_key) DO UPDATE SET calm_seconds = calm_seconds + excluded.calm_seconds`,
    [day, seconds],
  );
  await runner.run("UPDATE lifetime_rollups SET calm_seconds = calm_seconds + ? WHERE id = 1", [seconds]);
}

/** Follows a finished focus session that got another category. */
export async function moveCategorySeconds(
  runner: SqlRunner,
  from: string,
  to: string,
  seconds: number,
): Promise<void> {
  // Stops at zero: taking 500 from a total of 300 leaves 0, while the other category still gets
  // the full 500. Day and lifetime totals do not depend on the category and stay as they are.
  await runner.run(
    "UPDATE category_rollups SET focus_seconds = MAX(0, focus_seconds - ?) WHERE category_id = ?",
    [seconds, from],
  );
  await addCategorySeconds(runner, to, seconds);
}

/**
 * The row is made on first use. Its category must exist, since category_id is a foreign key.
 */
async function addCategorySeconds(runner: SqlRunner, categoryId: string, seconds: number): Promise<void> {
  await runner.run(
    `INSERT INTO category_rollups (category_id, focus_seconds) VALUES (?, ?)
     ON CONFLICT(category_id) DO UPDATE SET focus_seconds = focus_seconds + excluded.focus_seconds`,
    [categoryId, seconds],
  );
}

/** After bulk changes: the same totals as if everything stored had been added one by one. */
export async function rebuildRollupsInTransaction(runner: SqlRunner): Promise<void> {
  // The lifetime row comes last because it sums the daily and hourly tables filled just before.
  // UNION ALL keeps equal rows, so two sessions of 1500 seconds on one day give 3000. COALESCE is
  // needed because SUM over no rows is NULL, which the NOT NULL columns refuse.
  await runner.exec(`
    DELETE FROM daily_rollups;
    INSERT INTO daily_rollups (day_key, focus_seconds, calm_seconds, completed_focus_sessions)
      SELECT day_key, SUM(focus), SUM(calm), SUM(rounds) FROM (
        SELECT local_day_key AS day_key, actual_duration_seconds AS focus, 0 AS calm,
          completed_focus_round_count AS rounds
          FROM sessions WHERE kind = 'focus' AND status != 'active'
        UNION ALL
        SELECT local_day_key, 0, actual_duration_seconds, 0
          FROM sessions WHERE kind != 'focus' AND status = 'completed' AND actual_duration_seconds > 0
        UNION ALL
        SELECT date(completed_at / 1000, 'unixepoch', 'localtime'), 0, duration_seconds, 0
          FROM calm_activities
      ) GROUP BY day_key;

    DELETE FROM category_rollups;
    INSERT INTO category_rollups (category_id, focus_seconds)
      SELECT category_id, SUM(actual_duration_seconds) FROM sessions
        WHERE kind = 'focus' AND status != 'active' AND actual_duration_seconds > 0
        GROUP BY category_id;

    DELETE FROM hourly_focus_rollups;
    INSERT INTO hourly_focus_rollups (hour, session_count)
      SELECT CAST(strftime('%H', started_at / 1000, 'unixepoch', 'localtime') AS INTEGER) AS hour, COUNT(*)
        FROM sessions WHERE kind = 'focus' AND status != 'active' AND actual_duration_seconds > 0
        GROUP BY hour;

    INSERT OR REPLACE INTO lifetime_rollups
      (id, total_focus_seconds, calm_seconds, completed_focus_sessions, started_focus_sessions)
      SELECT 1, COALESCE(SUM(focus_seconds), 0), COALESCE(SUM(calm_seconds), 0),
        COALESCE(SUM(completed_focus_sessions), 0),
        (SELECT COALESCE(SUM(session_count), 0) FROM hourly_focus_rollups)
        FROM daily_rollups;
  `);
}
