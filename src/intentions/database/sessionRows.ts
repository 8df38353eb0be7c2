/*
 * Converts sessions between the app's records and the table's rows, and writes them in bulk. On
 * the way in, toSessionRow applies the limits and derives the day and the normalized text; the
 * values are then laid out in the order of COLUMNS and passed as one JSON text that the SQL takes
 * apart by position. On the way out, mapSession only renames fields and changes nothing else but
 * the flag.
 */
import { cutText } from "@/core/texts/cutText";
import { daysBetween, isLocalDayKey, toLocalDayKey } from "@/core/time/days";
import { normalizeIntentionForClassification } from "@/intentions/records/classification";
import {
  INTENTION_TEXT_MAX_LENGTH,
  TAXONOMY_KEY_MAX_LENGTH,
  wholeSeconds,
} from "@/intentions/records/limits";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import type { SqlRunner, SqlValue } from "@/platform/sql";

export interface SessionRow {
  id: string;
  intention_path_id: string | null;
  actual_duration_seconds: number;
  analysis_status: IntentionSessionRecord["analysisStatus"];
  category_id: string;
  classification_source: IntentionSessionRecord["classificationSource"];
  classification_taxonomy_key: string | null;
  classification_updated_at: number | null;
  completed_focus_round_count: number;
  completed_focus_seconds: number;
  current_focus_round_seconds: number;
  focus_round_progress_offset_seconds: number;
  ended_at: number | null;
  /**
   * SQLite has no boolean type: 1 stands for true, 0 for false.
   */
  has_skipped_focus_round: number;
  kind: IntentionSessionRecord["kind"];
  /**
   * Derived by dayOf when the row is written; the rebuild of the daily totals groups by it.
   */
  local_day_key: string;
  normalized_original_text: string;
  original_text: string;
  planned_duration_seconds: number;
  started_at: number;
  status: IntentionSessionRecord["status"];
}

/**
 * The day key and the normalized text are not handed back; toSessionRow derives them again at the
 * next write.
 */
export function mapSession(row: SessionRow): IntentionSessionRecord {
  return {
    actualDurationSeconds: row.actual_duration_seconds,
    analysisStatus: row.analysis_status,
    categoryId: row.category_id,
    classificationSource: row.classification_source,
    classificationTaxonomyKey: row.classification_taxonomy_key,
    classificationUpdatedAt: row.classification_updated_at,
    completedFocusRoundCount: row.completed_focus_round_count,
    completedFocusSeconds: row.completed_focus_seconds,
    currentFocusRoundSeconds: row.current_focus_round_seconds,
    focusRoundProgressOffsetSeconds: row.focus_round_progress_offset_seconds,
    endedAt: row.ended_at,
    hasSkippedFocusRound: row.has_skipped_focus_round === 1,
    id: row.id,
    intentionPathId: row.intention_path_id,
    kind: row.kind,
    originalText: row.original_text,
    plannedDurationSeconds: row.planned_duration_seconds,
    startedAt: row.started_at,
    status: row.status,
  };
}

/** No zones lie further apart, and nothing looks for a session further from its start. */
const MOST_DAYS_APART = 2;

/**
 * Prefers the day that the record brings along over the one this device works out from the start
 * time. A valid key two days away is kept; one three days away, or an invalid one, gives way to
 * the day here.
 */
function dayOf({ startedAt, localDay }: IntentionSessionRecord): string {
  const dayHere = toLocalDayKey(startedAt);
  const isNear = isLocalDayKey(localDay) && Math.abs(daysBetween(dayHere, localDay)) <= MOST_DAYS_APART;
  return isNear ? localDay : dayHere;
}

/** The stored form, within the limits that backups have. */
export function toSessionRow(record: IntentionSessionRecord): SessionRow {
  // Cut first, so that the path decision, the normalized form and the stored text all rest on the
  // same characters.
  const text = cutText(record.originalText, INTENTION_TEXT_MAX_LENGTH);
  const taxonomyKey = record.classificationTaxonomyKey;
  // A calm session or a blank text loses its path id, which also keeps the insert trigger from
  // creating a path with a blank title. A taxonomy key that is too long becomes null instead of
  // being cut, since a shortened key would be a different key.
  return {
    id: record.id,
    intention_path_id: record.kind === "focus" && text.trim() ? record.intentionPathId : null,
    actual_duration_seconds: wholeSeconds(record.actualDurationSeconds),
    analysis_status: record.analysisStatus,
    category_id: record.categoryId,
    classification_source: record.classificationSource,
    classification_taxonomy_key:
      taxonomyKey !== null && taxonomyKey.length <= TAXONOMY_KEY_MAX_LENGTH ? taxonomyKey : null,
    classification_updated_at: record.classificationUpdatedAt,
    completed_focus_round_count: wholeSeconds(record.completedFocusRoundCount),
    completed_focus_seconds: wholeSeconds(record.completedFocusSeconds),
    current_focus_round_seconds: wholeSeconds(record.currentFocusRoundSeconds),
    focus_round_progress_offset_seconds: wholeSeconds(record.focusRoundProgressOffsetSeconds),
    ended_at: record.endedAt,
    has_skipped_focus_round: record.hasSkippedFocusRound ? 1 : 0,
    kind: record.kind,
    local_day_key: dayOf(record),
    normalized_original_text: normalizeIntentionForClassification(text),
    original_text: text,
    planned_duration_seconds: wholeSeconds(record.plannedDurationSeconds),
    started_at: record.startedAt,
    status: record.status,
  };
}

/**
 * The position here is the position in the JSON array, for the SQL and for toJsonRows alike. "id"
 * must stay first, because UPSERT leaves it out with slice(1). The type refuses unknown names but
 * does not notice a missing one, which would then not be written.
 */
const COLUMNS: readonly (keyof SessionRow)[] = [
  "id",
  "intention_path_id",
  "actual_duration_seconds",
  "analysis_status",
  "category_id",
  "classification_source",
  "classification_taxonomy_key",
  "classification_updated_at",
  "completed_focus_round_count",
  "completed_focus_seconds",
  "current_focus_round_seconds",
  "focus_round_progress_offset_seconds",
  "ended_at",
  "has_skipped_focus_round",
  "kind",
  "local_day_key",
  "normalized_original_text",
  "original_text",
  "planned_duration_seconds",
  "started_at",
  "status",
];

/**
 * json_each gives one row per session, and `value ->> 0` takes its first entry, so any number of
 * sessions needs one bound parameter. WHERE true is required: without it SQLite would read the ON
 * of the appended ON CONFLICT as a join condition.
 */
const INSERT = `
  INSERT INTO sessions (${COLUMNS.join(", ")})
  SELECT ${COLUMNS.map((_, index) => `value ->> ${index}`).join(", ")} FROM json_each(?) WHERE true`;

// Never REPLACE: it deletes the row first, and overwrites the path that the insert trigger ensures.
const UPSERT = `${INSERT}
  ON CONFLICT(id) DO UPDATE SET ${COLUMNS.slice(1)
    .map((column) => `${column} = excluded.${column}`)
    .join(", ")}`;

/**
 * Passes over a known id only. Another broken constraint, such as an unknown category, still fails
 * the whole statement.
 */
const INSERT_MISSING = `${INSERT} ON CONFLICT(id) DO NOTHING`;

/** Writes whole sessions in one statement, over their earlier copies. */
export async function writeSessions(
  runner: SqlRunner,
  records: readonly IntentionSessionRecord[],
): Promise<void> {
  // One refused row undoes the whole batch. An empty list becomes "[]", which yields no rows and
  // writes nothing.
  await runner.run(UPSERT, [toJsonRows(records)]);
}

/** Leaves stored sessions as they are; answers how many were new. */
export async function insertMissingSessions(
  runner: SqlRunner,
  records: readonly IntentionSessionRecord[],
): Promise<number> {
  // Skipped rows do not count as changes: five records of which two are stored give 3.
  return (await runner.run(INSERT_MISSING, [toJsonRows(records)])).changes;
}

function toJsonRows(records: readonly IntentionSessionRecord[]): string {
  return JSON.stringify(
    records.map((record): SqlValue[] => {
      const row = toSessionRow(record);
      // Picked by COLUMNS and not by the row's own key order, which the SQL knows nothing about.
      return COLUMNS.map((column) => row[column]);
    }),
  );
}
