/*
 * Derives insights about focus from session records and from counts already gathered in a
 * snapshot. One path compares sessions with and without a written intention, grouped by planned
 * length, and yields at most one insight; its presence in the snapshot decides which key is
 * available, and the keys already seen are then taken out. Another finds the quarter of the day in
 * which most sessions began. The functions keep no state and leave their input unchanged; thin
 * evidence is answered with null, false or an empty list.
 */
import { toLocalDayKey } from "@/core/time/days";
import type { IntentionSessionRecord } from "@/intentions/records/session";

/**
 * The type guard accepts all of these, while getAvailableAchievementInsightKeys offers only
 * "intention-naming".
 */
const ACHIEVEMENT_INSIGHT_KEYS = [
  "intention-naming",
  "focus-period:night",
  "focus-period:morning",
  "focus-period:afternoon",
  "focus-period:evening",
] as const;
/** What an insight is remembered by once it has been seen. */
export type AchievementInsightKey = (typeof ACHIEVEMENT_INSIGHT_KEYS)[number];

/** Focus with and without a written intention, for sessions of one planned length. */
export interface IntentionNamingInsight {
  /**
   * Medians are taken over the actual durations, not the planned ones.
   */
  freeFocusMedianSeconds: number;
  freeFocusSessionCount: number;
  namedIntentionMedianSeconds: number;
  namedIntentionSessionCount: number;
  plannedDurationSeconds: number;
}

/** Six hours each, from midnight on. */
const FOCUS_PERIODS = ["night", "morning", "afternoon", "evening"] as const;
export type FocusPeriod = (typeof FOCUS_PERIODS)[number];

export interface StrongestFocusPeriod {
  period: FocusPeriod;
  sessionCount: number;
  percentage: number;
}

export interface AchievementSnapshot {
  calmSeconds: number;
  /** Completed rounds. */
  completedFocusSessionCount: number;
  finalizedTodayFocusSeconds: number;
  focusDayCount: number;
  /** 24 counts by the local hour of the start. */
  focusSessionCountsByHour: number[];
  intentionNamingInsight: IntentionNamingInsight | null;
  startedFocusSessionCount: number;
  todayFocusSeconds: number;
  totalFocusSeconds: number;
}

export const ACHIEVEMENT_UPDATE_MIN_SECONDS = 60;
/**
 * The three pattern minimums must hold together: 3 days, 6 started sessions and 90 minutes in
 * total.
 */
export const FOCUS_PATTERN_MIN_DAY_COUNT = 3;
export const FOCUS_PATTERN_MIN_SESSION_COUNT = 6;
export const FOCUS_PATTERN_MIN_TOTAL_SECONDS = 5400;
export const INTENTION_INSIGHT_MIN_SESSION_SECONDS = 60;
export const INTENTION_INSIGHT_MIN_SESSION_COUNT = 6;
export const INTENTION_INSIGHT_MIN_DAY_COUNT = 3;
/**
 * The larger of the two gains is required. Up to a free median of 1200 seconds the 180 seconds
 * decide, above it the 15 percent.
 */
export const INTENTION_INSIGHT_MIN_ABSOLUTE_GAIN_SECONDS = 180;
export const INTENTION_INSIGHT_MIN_RELATIVE_GAIN = 0.15;

/**
 * The cast only satisfies the parameter type of includes; at run time any value may be passed, and
 * one that is not a key gives false.
 */
export function isAchievementInsightKey(value: unknown): value is AchievementInsightKey {
  return ACHIEVEMENT_INSIGHT_KEYS.includes(value as AchievementInsightKey);
}

export function getAvailableAchievementInsightKeys(
  snapshot: Pick<AchievementSnapshot, "intentionNamingInsight">,
): AchievementInsightKey[] {
  return snapshot.intentionNamingInsight ? ["intention-naming"] : [];
}

export function getUnseenAchievementInsightKeys(
  available: readonly AchievementInsightKey[],
  seen: readonly AchievementInsightKey[],
): AchievementInsightKey[] {
  return available.filter((key) => !seen.includes(key));
}

export function hasMeaningfulSessionAchievementUpdate(
  session: Pick<IntentionSessionRecord, "actualDurationSeconds" | "kind" | "status">,
): boolean {
  // Focus counts from a minute on even if it was broken off; any other kind must also have been
  // completed.
  return (
    session.actualDurationSeconds >= ACHIEVEMENT_UPDATE_MIN_SECONDS &&
    (session.kind === "focus" || session.status === "completed")
  );
}

export function hasEnoughFocusPatternData(snapshot: AchievementSnapshot): boolean {
  return (
    snapshot.focusDayCount >= FOCUS_PATTERN_MIN_DAY_COUNT &&
    snapshot.startedFocusSessionCount >= FOCUS_PATTERN_MIN_SESSION_COUNT &&
    snapshot.totalFocusSeconds >= FOCUS_PATTERN_MIN_TOTAL_SECONDS
  );
}

/** The part of the day in which most sessions began; a tie names none. */
export function getStrongestFocusPeriod(countsByHour: readonly number[]): StrongestFocusPeriod | null {
  // Index 1 adds up hours 6 to 11, the morning. Negative counts are taken as 0, and hours missing
  // from a short array add nothing.
  const counts = FOCUS_PERIODS.map((_, index) =>
    countsByHour.slice(index * 6, index * 6 + 6).reduce((sum, count) => sum + Math.max(0, count), 0),
  );
  const sessionCount = Math.max(...counts);
  const strongest = counts.indexOf(sessionCount);
  // Four zeros are a tie too, so a day without sessions ends here and the division below never
  // meets a total of 0. Counts of 2, 6, 3 and 1 give the morning with 6 of 12, 50 percent.
  if (strongest !== counts.lastIndexOf(sessionCount)) return null;
  const total = counts.reduce((sum, count) => sum + count, 0);
  return {
    period: FOCUS_PERIODS[strongest]!,
    sessionCount,
    percentage: Math.round((sessionCount / total) * 100),
  };
}

export type InsightSession = Pick<
  IntentionSessionRecord,
  "actualDurationSeconds" | "kind" | "originalText" | "plannedDurationSeconds" | "startedAt" | "status"
>;

/** Whether focus lasts longer when an intention was written; null while too little speaks for it. */
export function getIntentionNamingInsight(
  sessions: readonly InsightSession[],
): IntentionNamingInsight | null {
  const groups = new Map<number, { free: InsightSession[]; named: InsightSession[] }>();
  for (const session of sessions) {
    if (
      session.kind !== "focus" ||
      session.status === "active" ||
      session.actualDurationSeconds < INTENTION_INSIGHT_MIN_SESSION_SECONDS ||
      session.plannedDurationSeconds <= 0
    ) {
      continue;
    }
    // Rounded to be a common key: 1499.8 and 1500.2 seconds both belong to the group of 1500.
    const planned = Math.round(session.plannedDurationSeconds);
    const group = groups.get(planned) ?? { free: [], named: [] };
    groups.set(planned, group);
    // An intention of blanks alone counts as none.
    (session.originalText.trim() ? group.named : group.free).push(session);
  }

  const candidates = [...groups].flatMap(([planned, { free, named }]) => {
    // Each side needs enough sessions by itself; many named ones cannot make up for few free ones.
    // This also keeps empty lists away from medianDuration.
    if (!hasEnoughSessions(free) || !hasEnoughSessions(named)) return [];
    const insight: IntentionNamingInsight = {
      freeFocusMedianSeconds: medianDuration(free),
      freeFocusSessionCount: free.length,
      namedIntentionMedianSeconds: medianDuration(named),
      namedIntentionSessionCount: named.length,
      plannedDurationSeconds: planned,
    };
    const gain = insight.namedIntentionMedianSeconds - insight.freeFocusMedianSeconds;
    // With a free median of 1500 seconds, 15 percent is 225, so the named median must reach 1725.
    // With 1000 it would be 150, and the minimum of 180 applies.
    const needed = Math.max(
      INTENTION_INSIGHT_MIN_ABSOLUTE_GAIN_SECONDS,
      Math.round(insight.freeFocusMedianSeconds * INTENTION_INSIGHT_MIN_RELATIVE_GAIN),
    );
    // Evidence is the smaller side: 12 free and 7 named sessions count as 7.
    return gain >= needed ? [{ insight, gain, evidence: Math.min(free.length, named.length) }] : [];
  });
  // The best supported planned length comes first, then the greater gain, then the shorter length.
  // Planned lengths are unique here, so the order of the records cannot change the winner.
  candidates.sort(
    (a, b) =>
      b.evidence - a.evidence ||
      b.gain - a.gain ||
      a.insight.plannedDurationSeconds - b.insight.plannedDurationSeconds,
  );
  return candidates[0]?.insight ?? null;
}

function hasEnoughSessions(sessions: readonly InsightSession[]): boolean {
  // Distinct local days are counted, so six sessions in one afternoon are not enough.
  const days = new Set(sessions.map((session) => toLocalDayKey(session.startedAt)));
  return (
    sessions.length >= INTENTION_INSIGHT_MIN_SESSION_COUNT && days.size >= INTENTION_INSIGHT_MIN_DAY_COUNT
  );
}

/**
 * Needs at least one session. Sorting works on the new array from map, so the caller's order
 * stays. For 600, 900, 1000 and 1300 the middle is 2, and the mean of 900 and 1000 gives 950.
 */
function medianDuration(sessions: readonly InsightSession[]): number {
  const durations = sessions.map((session) => session.actualDurationSeconds).sort((a, b) => a - b);
  const middle = durations.length >> 1;
  return durations.length % 2 === 1
    ? durations[middle]!
    : Math.round((durations[middle - 1]! + durations[middle]!) / 2);
}
