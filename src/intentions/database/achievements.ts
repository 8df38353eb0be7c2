/*
 * Gathers the figures behind the achievements and keeps which insights the user has seen. The
 * finished figures come from rollup tables, to which the snapshot adds a focus session that is
 * still running. The naming insight is worked out from recent session rows instead, for both the
 * snapshot and the unseen keys. Seen keys are one JSON list in the metadata, which grows by
 * merging.
 */
import { asArray, parseJson } from "@/core/parse";
import { addDays, startOfDay, toLocalDayKey } from "@/core/time/days";
import {
  type AchievementInsightKey,
  type AchievementSnapshot,
  getAvailableAchievementInsightKeys,
  getIntentionNamingInsight,
  getUnseenAchievementInsightKeys,
  type InsightSession,
  type IntentionNamingInsight,
  INTENTION_INSIGHT_MIN_SESSION_SECONDS,
  isAchievementInsightKey,
} from "@/intentions/records/achievementInsights";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import type { Database } from "@/platform/sql";
import { readMetadata, writeMetadata } from "./metadata";
import { withIntentionStoragePhase } from "./storageFailure";

const SEEN_KEY = "achievement-insights-seen-v1";
const INSIGHT_DAY_COUNT = 90;
const INSIGHT_SESSION_LIMIT = 400;

interface LifetimeRow {
  total_focus_seconds: number;
  calm_seconds: number;
  completed_focus_sessions: number;
  started_focus_sessions: number;
}

/** The lifetime and daily figures; a running focus session counts as far as it has come. */
export async function getStoredAchievementSnapshot(
  database: Database,
  activeSession: IntentionSessionRecord | null,
): Promise<AchievementSnapshot> {
  const today = toLocalDayKey(Date.now());
  // A running session of another kind leaves the figures as stored.
  const running = activeSession?.kind === "focus" ? activeSession : null;
  const runningSeconds = Math.max(0, running?.actualDurationSeconds ?? 0);
  // A session belongs to the day it started on. One begun at 23:50 and still running after
  // midnight adds to the totals but not to today's seconds.
  const runningDay = running ? toLocalDayKey(running.startedAt) : today;

  // None of these reads needs another's result, so they run together. MAX over the comparison is 1
  // when the running session's day already has focus seconds; with no such days at all it is NULL,
  // which COALESCE turns into 0.
  const [lifetime, daily, hours, days, intentionNamingInsight] = await Promise.all([
    withIntentionStoragePhase("read_insight_totals", () =>
      database.first<LifetimeRow>("SELECT * FROM lifetime_rollups WHERE id = 1"),
    ),
    withIntentionStoragePhase("read_insight_today", () =>
      database.first<{ focus_seconds: number }>("SELECT focus_seconds FROM daily_rollups WHERE day_key = ?", [
        today,
      ]),
    ),
    withIntentionStoragePhase("read_insight_hours", () =>
      database.all<{ hour: number; session_count: number }>("SELECT * FROM hourly_focus_rollups"),
    ),
    withIntentionStoragePhase("read_insight_days", () =>
      database.first<{ count: number; holds_running_day: number }>(
        `SELECT COUNT(*) AS count, COALESCE(MAX(day_key = ?), 0) AS holds_running_day
           FROM daily_rollups WHERE focus_seconds > 0`,
        [runningDay],
      ),
    ),
    readIntentionNamingInsight(database),
  ]);

  // An hour without a row stays at 0.
  const focusSessionCountsByHour = Array.from({ length: 24 }, () => 0);
  for (const { hour, session_count } of hours) focusSessionCountsByHour[hour] = session_count;
  if (running && runningSeconds > 0) focusSessionCountsByHour[new Date(running.startedAt).getHours()]! += 1;
  // The running session counts as one started session, and as one more focus day unless its day is
  // already counted: 4 stored days stay 4 if its day is among them and become 5 if not. At zero
  // seconds it adds neither.
  const started = runningSeconds > 0 ? 1 : 0;
  const finalizedTodayFocusSeconds = daily?.focus_seconds ?? 0;

  return {
    calmSeconds: lifetime?.calm_seconds ?? 0,
    completedFocusSessionCount:
      (lifetime?.completed_focus_sessions ?? 0) + Math.max(0, running?.completedFocusRoundCount ?? 0),
    finalizedTodayFocusSeconds,
    focusDayCount: (days?.count ?? 0) + (days?.holds_running_day ? 0 : started),
    focusSessionCountsByHour,
    intentionNamingInsight,
    startedFocusSessionCount: (lifetime?.started_focus_sessions ?? 0) + started,
    todayFocusSeconds: finalizedTodayFocusSeconds + (runningDay === today ? runningSeconds : 0),
    totalFocusSeconds: (lifetime?.total_focus_seconds ?? 0) + runningSeconds,
  };
}

async function readIntentionNamingInsight(database: Database): Promise<IntentionNamingInsight | null> {
  const today = toLocalDayKey(Date.now());
  // Covers 90 local days with today as the last: from the start of the day 89 days ago up to the
  // start of tomorrow, which is left out. The newest 400 are kept, and the id settles equal start
  // times, so the cut falls the same way each time.
  const sessions = await withIntentionStoragePhase("read_insight_sessions", () =>
    // The start waits for these hundreds of rows, so they bring only what counts.
    database.all<InsightSession>(
      `SELECT kind, status, original_text AS originalText, started_at AS startedAt,
         actual_duration_seconds AS actualDurationSeconds, planned_duration_seconds AS plannedDurationSeconds
         FROM sessions WHERE kind = 'focus' AND status != 'active'
         AND actual_duration_seconds > 0 AND actual_duration_seconds >= ?
         AND started_at >= ? AND started_at < ?
         ORDER BY started_at DESC, id DESC LIMIT ${INSIGHT_SESSION_LIMIT}`,
      [
        INTENTION_INSIGHT_MIN_SESSION_SECONDS,
        startOfDay(addDays(today, 1 - INSIGHT_DAY_COUNT)),
        startOfDay(addDays(today, 1)),
      ],
    ),
  );
  return getIntentionNamingInsight(sessions);
}

/** The start waits for it, so it reads only the figures that make an insight available. */
export async function getStoredUnseenAchievementInsightKeys(
  database: Database,
): Promise<AchievementInsightKey[]> {
  const [intentionNamingInsight, seen] = await Promise.all([
    readIntentionNamingInsight(database),
    withIntentionStoragePhase("read_insight_seen", () => readMetadata(database, SEEN_KEY)),
  ]);
  return getUnseenAchievementInsightKeys(
    getAvailableAchievementInsightKeys({ intentionNamingInsight }),
    parseStoredAchievementInsightKeys(seen),
  );
}

export async function markStoredAchievementInsightsSeen(
  database: Database,
  keys: readonly string[],
): Promise<void> {
  const added = keys.filter(isAchievementInsightKey);
  // With no known key to add, no transaction is opened.
  if (added.length === 0) return;
  await database.transaction(async (runner) => {
    // Read inside the transaction, so that keys marked in the meantime are not overwritten from an
    // older list. Stored [A] and added [A, B] become [A, B].
    const seen = parseStoredAchievementInsightKeys(await readMetadata(runner, SEEN_KEY));
    await writeMetadata(runner, SEEN_KEY, JSON.stringify([...new Set([...seen, ...added])]));
  });
}

/**
 * Where asArray finds no list the answer is empty, which counts as nothing seen. Unknown keys and
 * repeats drop out here, and so they are gone from the stored list after the next marking.
 */
export function parseStoredAchievementInsightKeys(text: string | null): AchievementInsightKey[] {
  return [...new Set((asArray(parseJson(text ?? "")) ?? []).filter(isAchievementInsightKey))];
}
