/*
 * Computes the figures, session pages and exports of the statistics from stored sessions, and
 * blends in the session that is running. The queries leave active rows out; the caller's live
 * record is turned into a row of the same shape and added afterwards, so it must pass the same
 * filters and sort order as the stored ones. Days come from the day key stored with a session,
 * while hours are worked out from its start on the app's clock. The journey days are the exception
 * and are read from the daily rollups.
 */
import { addDays, startOfDay, toLocalDayKey } from "@/core/time/days";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import type {
  StatisticsCategory,
  StatisticsCursor,
  StatisticsDay,
  StatisticsJourneyDay,
  StatisticsSessionPage,
  StatisticsSessionRow,
  StatisticsSnapshot,
} from "@/intentions/records/statistics";
import {
  matchesStatisticsFilter,
  resolveStatisticsRange,
  statisticsComparisonRanges,
  type StatisticsComparisonRange,
  type StatisticsFilter,
  type StatisticsPeriod,
  type StatisticsRange,
} from "@/intentions/records/statisticsPeriod";
import type { Database, SqlValue } from "@/platform/sql";
import { getCategoryById } from "./categories";
import { readMetadata } from "./metadata";
import { SESSION_TITLE_KEY_PREFIX } from "./sessions";

const PAGE_SIZE = 50;
const EXPORT_LIMIT = 25_000;
/** For a running session whose category is gone. */
const UNKNOWN_CATEGORY_COLOR = "#4E8066";

/**
 * Refers to the table by the alias `s`, which a query that uses this condition has to declare.
 */
const FINISHED_FOCUS = "s.kind = 'focus' AND s.status != 'active' AND s.actual_duration_seconds > 0";

/**
 * Finished focus of a range of days. The stored day decides; the start time only narrows the
 * search to what an index finds, two days wider, because the zone may have changed since.
 */
const IN_RANGE = `${FINISHED_FOCUS} AND s.local_day_key BETWEEN ? AND ? AND s.started_at BETWEEN ? AND ?`;

/**
 * Gives the four values of `IN_RANGE` in the order of its placeholders. For 10 May alone the
 * starts run from midnight on the 8th to midnight on the 13th. A page's cursor can lower the upper
 * bound; without one, infinity leaves it as it is.
 */
function rangeParams({ from, to }: StatisticsRange, latestStart = Infinity): SqlValue[] {
  return [from, to, startOfDay(addDays(from, -2)), Math.min(latestStart, startOfDay(addDays(to, 3)))];
}

/** The figures of a period, the running focus session included as if it had just ended. */
export async function readStatisticsSnapshot(
  database: Database,
  period: StatisticsPeriod,
  activeSession: IntentionSessionRecord | null,
  weekStartDay: number,
  now = Date.now(),
): Promise<StatisticsSnapshot> {
  // Read before the range is settled, because with the preset "all" a running session may be the
  // earliest data there is.
  const active = await activeStatisticsSession(database, activeSession);
  const firstDataDay = period.preset === "all" ? await readFirstDataDay(database, active) : null;
  const range = resolveStatisticsRange(period, now, firstDataDay, weekStartDay);
  // Null for a period that has nothing to compare with; the two totals are then skipped and the
  // comparison stays null.
  const windows = statisticsComparisonRanges(period, range, now);

  // Summed by day and category first and joined with the names afterwards, so the names are looked
  // up once per group rather than per session.
  const [groups, hours, calmSeconds, current, previous] = await Promise.all([
    database.all<DayCategoryRow>(
      `SELECT day, g.id, c.name, c.color, seconds, rounds, sessions FROM (
         SELECT s.local_day_key AS day, s.category_id AS id, SUM(s.actual_duration_seconds) AS seconds,
           SUM(s.completed_focus_round_count) AS rounds, COUNT(*) AS sessions
         FROM sessions s WHERE ${IN_RANGE} GROUP BY s.local_day_key, s.category_id) g
       JOIN categories c ON c.id = g.id ORDER BY day, g.id`,
      rangeParams(range),
    ),
    countSessionsByHour(database, range, active),
    readCalmSeconds(database, range),
    windows && rangeTotal(database, windows.current),
    windows && rangeTotal(database, windows.previous),
  ]);

  if (active && matchesStatisticsFilter(active, range, {})) {
    // Added to its own day and category if that pair exists: 300 stored seconds of "reading" and
    // 400 running ones become 700.
    const group = groups.find((entry) => entry.day === active.day && entry.id === active.categoryId);
    if (group) {
      group.seconds += active.seconds;
      group.rounds += active.rounds;
      group.sessions += 1;
    } else {
      const { day, seconds, rounds, categoryId: id, categoryName: name, color } = active;
      groups.push({ day, id, name, color, seconds, rounds, sessions: 1 });
      // Restores the order of the query, by day and then by id, on which the order of the summed
      // days depends.
      groups.sort((a, b) => compareText(a.day, b.day) || compareText(a.id, b.id));
    }
  }

  // Follows the merge, so the totals by day and by category both contain the running session.
  const days = sumByDay(groups);
  // `rangeTotal` sees finished sessions alone, so the running one has to be added to each window
  // that it falls into.
  const activeSeconds = (window: StatisticsComparisonRange) =>
    active && matchesComparisonWindow(active, window) ? active.seconds : 0;
  return {
    range,
    days,
    categories: sumByCategory(groups),
    dayCategories: groups.map(({ day, id, name, color, seconds }) => ({ day, id, name, color, seconds })),
    hours,
    seconds: sum(days, (day) => day.seconds),
    rounds: sum(days, (day) => day.rounds),
    sessions: sum(days, (day) => day.sessions),
    calmSeconds,
    comparison: windows && {
      current: (current ?? 0) + activeSeconds(windows.current),
      previous: (previous ?? 0) + activeSeconds(windows.previous),
      currentRange: windows.current,
      previousRange: windows.previous,
    },
  };
}

interface DayCategoryRow extends StatisticsCategory {
  day: string;
  rounds: number;
  sessions: number;
}

function sumByDay(groups: readonly DayCategoryRow[]): StatisticsDay[] {
  // A map keeps the order of insertion, so the days come out as the groups are sorted. A day
  // without focus gets no entry.
  const days = new Map<string, StatisticsDay>();
  for (const { day, seconds, rounds, sessions } of groups) {
    const total = days.get(day) ?? { day, seconds: 0, rounds: 0, sessions: 0 };
    total.seconds += seconds;
    total.rounds += rounds;
    total.sessions += sessions;
    days.set(day, total);
  }
  return [...days.values()];
}

function sumByCategory(groups: readonly DayCategoryRow[]): StatisticsCategory[] {
  const categories = new Map<string, StatisticsCategory>();
  for (const { id, name, color, seconds } of groups) {
    const total = categories.get(id) ?? { id, name, color, seconds: 0 };
    total.seconds += seconds;
    categories.set(id, total);
  }
  // Most focus first; equal times are ordered by name.
  return [...categories.values()].sort((a, b) => b.seconds - a.seconds || a.name.localeCompare(b.name));
}

/** The app's own clock tells the hour: the database needs eight times as long for it. */
async function countSessionsByHour(
  database: Database,
  range: StatisticsRange,
  active: StatisticsSessionRow | null,
): Promise<StatisticsSnapshot["hours"]> {
  // The starts arrive as one JSON array in a single row, which for an empty range is an empty
  // array.
  const row = await database.first<{ starts: string }>(
    `SELECT json_group_array(s.started_at) AS starts FROM sessions s WHERE ${IN_RANGE}`,
    rangeParams(range),
  );
  const starts = JSON.parse(row?.starts ?? "[]") as number[];
  if (active && matchesStatisticsFilter(active, range, {})) starts.push(active.startedAt);
  // The index is the hour, from 0 to 23.
  const counts = Array.from({ length: 24 }, () => 0);
  for (const start of starts) counts[new Date(start).getHours()]! += 1;
  // Hours without a session are left out of the answer rather than listed with zero.
  return counts.flatMap((sessions, hour) => (sessions > 0 ? { hour, sessions } : []));
}

async function readFirstDataDay(
  database: Database,
  active: StatisticsSessionRow | null,
): Promise<string | null> {
  // Sessions of either kind count here, and rows with an empty day key are passed over. Calm
  // activities are dated from their completion time, given in milliseconds and divided to seconds
  // for SQLite.
  const row = await database.first<{ session: string | null; calm: string | null }>(
    `SELECT (SELECT MIN(local_day_key) FROM sessions
               WHERE actual_duration_seconds > 0 AND local_day_key != '') AS session,
       (SELECT date(MIN(completed_at) / 1000, 'unixepoch', 'localtime') FROM calm_activities
          WHERE duration_seconds > 0) AS calm`,
  );
  // Drops the sources without data. The keys begin with the year, so sorting them as text puts the
  // earliest day first.
  const days = [row?.session, row?.calm, active?.day].filter((day) => typeof day === "string");
  return days.sort()[0] ?? null;
}

async function readCalmSeconds(database: Database, { from, to }: StatisticsRange): Promise<number> {
  // Calm activities are selected by time, up to but not including the midnight after the last day;
  // meditations by their stored day, abandoned ones included.
  const row = await database.first<{ seconds: number }>(
    `SELECT (SELECT COALESCE(SUM(duration_seconds), 0) FROM calm_activities
               WHERE completed_at >= ? AND completed_at < ?)
          + (SELECT COALESCE(SUM(actual_duration_seconds), 0) FROM sessions
               WHERE kind = 'meditation' AND status != 'active' AND actual_duration_seconds > 0
                 AND local_day_key BETWEEN ? AND ?) AS seconds`,
    [startOfDay(from), startOfDay(addDays(to, 1)), from, to],
  );
  return row?.seconds ?? 0;
}

/** Focus in a window; a session that runs past its end counts up to there. */
async function rangeTotal(database: Database, window: StatisticsComparisonRange): Promise<number> {
  // Without a limit the largest safe integer stands in, so that the session's own duration is the
  // smaller value and counts in full.
  const through = window.through ?? Number.MAX_SAFE_INTEGER;
  // `MIN` with two arguments picks the smaller value per row. For a session of 3600 seconds begun
  // at 14:40 and a limit at 15:00 that is 1200. Later starts are excluded, so the difference
  // cannot turn negative, and an empty window sums to null, which becomes zero.
  const row = await database.first<{ seconds: number | null }>(
    `SELECT SUM(MIN(s.actual_duration_seconds, CAST((? - s.started_at) / 1000 AS INTEGER))) AS seconds
       FROM sessions s WHERE ${IN_RANGE} AND s.started_at <= ?`,
    [through, ...rangeParams(window), through],
  );
  return row?.seconds ?? 0;
}

function matchesComparisonWindow(row: StatisticsSessionRow, window: StatisticsComparisonRange): boolean {
  return (
    matchesStatisticsFilter(row, window, {}) && (window.through === null || row.startedAt <= window.through)
  );
}

type ActiveStatisticsSession = StatisticsSessionRow & { color: string };

async function activeStatisticsSession(
  database: Database,
  session: IntentionSessionRecord | null,
): Promise<ActiveStatisticsSession | null> {
  // Also covers a missing session. A running one without seconds is left out just as finished ones
  // without focus are.
  if (session?.kind !== "focus" || session.actualDurationSeconds <= 0) return null;
  // The category may have been deleted while the session ran; the row then has an empty name and
  // the substitute color.
  const category = await getCategoryById(database, session.categoryId);
  return {
    id: session.id,
    startedAt: session.startedAt,
    day: toLocalDayKey(session.startedAt),
    seconds: session.actualDurationSeconds,
    rounds: session.completedFocusRoundCount,
    text: session.originalText,
    categoryId: session.categoryId,
    categoryName: category?.name ?? "",
    color: category?.color ?? UNKNOWN_CATEGORY_COLOR,
    status: session.status,
    pathId: session.intentionPathId,
  };
}

/** Fifty sessions, newest first; pages neither repeat nor skip a session. */
export async function readStatisticsSessionPage(
  database: Database,
  range: StatisticsRange,
  filter: StatisticsFilter,
  cursor: StatisticsCursor | null,
  activeSession: IntentionSessionRecord | null,
): Promise<StatisticsSessionPage> {
  // Placeholders are filled by position, so each condition has to be added together with its
  // values and in the same order.
  const conditions = [IN_RANGE];
  const params = rangeParams(range, cursor?.startedAt);
  if (filter.day) {
    conditions.push("s.local_day_key = ?");
    params.push(filter.day);
  }
  if (filter.categoryId) {
    conditions.push("s.category_id = ?");
    params.push(filter.categoryId);
  }
  // An empty list means no restriction. Passing the ids as one JSON value keeps a single
  // placeholder, however many there are.
  if (filter.categoryIds?.length) {
    conditions.push("s.category_id IN (SELECT value FROM json_each(?))");
    params.push(JSON.stringify(filter.categoryIds));
  }
  if (cursor) {
    // Compares start and id as a pair: of sessions with the same start just those with a smaller
    // id follow. Comparing the start alone would lose or repeat them at the page break.
    conditions.push("(s.started_at, s.id) < (?, ?)");
    params.push(cursor.startedAt, cursor.id);
  }
  // Asks for one row more than a page holds, which tells whether another page follows. The text of
  // the session itself goes before a title given afterwards.
  const rows = await database.all<StatisticsSessionRow>(
    `SELECT s.id, s.started_at AS startedAt, s.local_day_key AS day, s.actual_duration_seconds AS seconds,
       s.completed_focus_round_count AS rounds,
       CASE WHEN TRIM(s.original_text) != '' THEN s.original_text ELSE COALESCE(m.value, '') END AS text,
       s.category_id AS categoryId, c.name AS categoryName, s.status, s.intention_path_id AS pathId
     FROM sessions s JOIN categories c ON c.id = s.category_id
     LEFT JOIN metadata m ON m.key = '${SESSION_TITLE_KEY_PREFIX}' || s.id
     WHERE ${conditions.join(" AND ")} ORDER BY s.started_at DESC, s.id DESC LIMIT ${PAGE_SIZE + 1}`,
    params,
  );
  const active = await activeStatisticsSession(database, activeSession);
  // Shown when it comes after the cursor. On a later page the comparison keeps it out if it was on
  // an earlier one.
  if (
    active &&
    matchesStatisticsFilter(active, range, filter) &&
    (!cursor || newestFirst(cursor, active) < 0)
  ) {
    const { color: _, ...row } = active;
    // In its last break a cycle may have got its title already.
    const title = row.text.trim() ? null : await readMetadata(database, SESSION_TITLE_KEY_PREFIX + row.id);
    rows.push({ ...row, text: title ?? row.text });
    // The running session can push a stored one, or itself, past the end of the page. The cursor
    // names the last row that is shown, so the next page picks up what was cut off.
    rows.sort(newestFirst);
  }
  const sessions = rows.slice(0, PAGE_SIZE);
  const last = sessions.at(-1);
  return {
    sessions,
    cursor: rows.length > PAGE_SIZE && last ? { startedAt: last.startedAt, id: last.id } : null,
  };
}

export async function readStatisticsExport(
  database: Database,
  range: StatisticsRange,
  filter: StatisticsFilter,
  activeSession: IntentionSessionRecord | null,
): Promise<StatisticsSessionRow[]> {
  // Walks through the pages with the same filter and running session until no cursor comes back.
  // Exactly 25,000 sessions still pass; beyond that it throws instead of giving a shortened
  // export.
  const sessions: StatisticsSessionRow[] = [];
  let cursor: StatisticsCursor | null = null;
  do {
    const page: StatisticsSessionPage = await readStatisticsSessionPage(
      database,
      range,
      filter,
      cursor,
      activeSession,
    );
    sessions.push(...page.sessions);
    if (sessions.length > EXPORT_LIMIT) throw new Error("Statistics export is too large");
    cursor = page.cursor;
  } while (cursor);
  return sessions;
}

export async function readStatisticsJourneyDays(
  database: Database,
  activeSession: IntentionSessionRecord | null,
): Promise<StatisticsJourneyDay[]> {
  const days = await database.all<StatisticsJourneyDay>(
    `SELECT day_key AS day, focus_seconds AS seconds, completed_focus_sessions AS rounds
       FROM daily_rollups WHERE focus_seconds > 0 ORDER BY day_key`,
  );
  // Appended as a separate entry, even if its day is already in the list, so a reader of the
  // result has to add up equal days. It comes last whatever its day is.
  if (activeSession?.kind === "focus" && activeSession.actualDurationSeconds > 0) {
    days.push({
      day: toLocalDayKey(activeSession.startedAt),
      seconds: activeSession.actualDurationSeconds,
      rounds: Math.max(0, activeSession.completedFocusRoundCount),
    });
  }
  return days;
}

function newestFirst(a: StatisticsCursor, b: StatisticsCursor): number {
  // Negative when `a` belongs before `b`. The id decides between equal starts, in descending order
  // like the query's, which the cursor relies on.
  return b.startedAt - a.startedAt || compareText(b.id, a.id);
}

function compareText(a: string, b: string): number {
  // A plain comparison, not a locale's: with other rules for letters the running session could be
  // placed differently from the order in the database.
  return a < b ? -1 : a > b ? 1 : 0;
}

function sum<T>(items: readonly T[], value: (item: T) => number): number {
  return items.reduce((total, item) => total + value(item), 0);
}
