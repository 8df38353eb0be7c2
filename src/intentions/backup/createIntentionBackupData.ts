/*
 * Gathers what is finished in the database, together with the tags and the titles given later,
 * into one backup of version 6. It first counts the rows so that progress has a total, then reads
 * the tables side by side, the large ones in pages. The records are put in a fixed order, and the
 * result goes through the parser that a restore uses. If that refuses it, the caller gets an error
 * with the places instead of a backup.
 */
import { pause } from "@/core/async/pause";
import { UnreadableBackupError } from "@/core/storage/unreadableBackupError";
import { listCategories, listDeletedDefaultIds } from "@/intentions/database/categories";
import { mapIntentionPath, type PathRow } from "@/intentions/database/paths";
import { mapSession, type SessionRow } from "@/intentions/database/sessionRows";
import type {
  DefaultCategoryOverride,
  IntentionBackupData,
  IntentionBackupProgress,
} from "@/intentions/records/backup";
import {
  MANAGEABLE_DEFAULT_INTENTION_CATEGORIES,
  USER_CATEGORY_LIMIT,
} from "@/intentions/records/categories";
import type { CalmActivity } from "@/intentions/records/session";
import type { Database } from "@/platform/sql";
import { parseIntentionBackupData } from "./parseIntentionBackupData";
import { readSessionTitles } from "./sessionTitles";

/**
 * A page shorter than this ends the reading.
 */
const PAGE_SIZE = 1000;

/**
 * Keeps to what the parser accepts: a running session, or one with no time spent, would make it
 * refuse the whole backup.
 */
const FINISHED = "status != 'active' AND actual_duration_seconds > 0";
/**
 * Paths without a finished focus session stay out; the parser would drop them on the way back
 * anyway.
 */
const PATHS = `FROM intention_paths WHERE id IN
  (SELECT intention_path_id FROM sessions WHERE kind = 'focus' AND ${FINISHED})`;
/**
 * Each source has to end in a WHERE clause, because the page reader adds its own condition with
 * AND.
 */
const SESSIONS = `FROM sessions WHERE ${FINISHED}`;
const CALM_ACTIVITIES = "FROM calm_activities WHERE duration_seconds > 0";

/** Everything finished; rejects rather than answer data that could not be restored. */
export async function createIntentionBackupData(
  database: Database,
  onProgress?: (progress: IntentionBackupProgress) => void,
): Promise<IntentionBackupData> {
  // Counts with the same sources that are read below, so that the total matches the rows reported.
  const counts = await database.first<{ total: number }>(
    `SELECT (SELECT COUNT(*) ${PATHS}) + (SELECT COUNT(*) ${SESSIONS})
       + (SELECT COUNT(*) ${CALM_ACTIVITIES}) AS total`,
  );
  const progress = { completedRecords: 0, totalRecords: counts?.total ?? 0 };
  const advance = (count: number) => {
    progress.completedRecords += count;
    try {
      // Hands out a copy, since the object itself goes on changing.
      onProgress?.({ ...progress });
    } catch {
      // A view that cannot show the progress is no reason to lose the backup.
    }
  };
  advance(0);

  // The three paged reads share one counter, so their reports may come in any mixture while the
  // sum keeps rising.
  const [categories, deletedIds, paths, sessions, calmActivities, titles] = await Promise.all([
    listCategories(database),
    listDeletedDefaultIds(database),
    readBackupRowsInPages<PathRow>(database, PATHS, advance),
    readBackupRowsInPages<SessionRow>(database, SESSIONS, advance),
    readBackupRowsInPages<CalmActivityRow>(database, CALM_ACTIVITIES, advance),
    readSessionTitles(database),
  ]);
  const data: IntentionBackupData = {
    calmActivities: inOrder(calmActivities.map(mapCalmActivity), ({ completedAt }) => completedAt),
    // Older versions allowed more; the sessions of the others fall back to the built-in ones.
    categories: categories.filter(({ source }) => source === "manual").slice(0, USER_CATEGORY_LIMIT),
    defaultCategoryOverrides: MANAGEABLE_DEFAULT_INTENTION_CATEGORIES.map(
      (builtIn): DefaultCategoryOverride => {
        // A built-in tag without a row counts as deleted and is carried with its own name and
        // colour.
        const stored = categories.find(({ id }) => id === builtIn.id);
        return {
          categoryId: builtIn.id,
          color: stored?.color ?? builtIn.color,
          deleted: !stored || deletedIds.has(builtIn.id),
          name: stored?.name ?? builtIn.name,
        };
      },
    ),
    paths: inOrder(paths.map(mapIntentionPath), ({ createdAt }) => createdAt),
    sessions: inOrder(
      sessions.map((row) => ({ ...mapSession(row), localDay: row.local_day_key })),
      ({ startedAt }) => startedAt,
    ),
    ...(titles.length > 0 && { sessionTitles: titles }),
    version: 6,
  };
  const issues: string[] = [];
  // Just the verdict is used: the backup is the data as read, not the parser's mended copy.
  if (!parseIntentionBackupData(data, (issue) => issues.push(issue))) {
    throw new UnreadableBackupError(`Intention backup would be unreadable: ${issues.join(", ")}`, issues[0]!);
  }
  return data;
}

/**
 * Reads in pages and lets other work run between them. Pages follow the order in which rows were
 * first written: any other would sort the whole table for each page.
 */
async function readBackupRowsInPages<T>(
  database: Database,
  source: string,
  onPage: (rowCount: number) => void,
): Promise<T[]> {
  const rows: (T & { position: number })[] = [];
  for (;;) {
    // Goes on after the last rowid instead of using an offset. 2100 rows come as 1000, 1000 and
    // 100, and the short page ends the loop. With exactly 2000 a third, empty page is read, which
    // reports nothing.
    const page = await database.all<T & { position: number }>(
      `SELECT rowid AS position, * ${source} AND rowid > ? ORDER BY rowid LIMIT ${PAGE_SIZE}`,
      [rows.at(-1)?.position ?? 0],
    );
    rows.push(...page);
    if (page.length > 0) onPage(page.length);
    if (page.length < PAGE_SIZE) return rows;
    await pause();
  }
}

/** Oldest first, so that equal databases give equal backups. */
function inOrder<T extends { id: string }>(records: T[], timeOf: (record: T) => number): T[] {
  // Records of the same time are ordered by id; without that, their order would depend on how they
  // were written. The given array itself is sorted.
  return records.sort((a, b) => timeOf(a) - timeOf(b) || (a.id < b.id ? -1 : 1));
}

interface CalmActivityRow {
  id: string;
  completed_at: number;
  duration_seconds: number;
  kind: CalmActivity["kind"];
  title: string;
}

/**
 * Names the fields one by one, which leaves out the rowid that the page reader adds to each row.
 */
function mapCalmActivity(row: CalmActivityRow): CalmActivity {
  return {
    completedAt: row.completed_at,
    durationSeconds: row.duration_seconds,
    id: row.id,
    kind: row.kind,
    title: row.title,
  };
}
