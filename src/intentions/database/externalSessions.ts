/*
 * Stores a focus session that arrives as a finished receipt, once for each session id, and gives
 * back the id of the path it belongs to, or null. The look-up, the joining of a path and the write
 * share one transaction, so the path cannot change between them.
 */
import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import { createExternalFocusSession } from "@/intentions/records/externalSession";
import type { ExternalFocusReceipt, IntentionSessionRecord } from "@/intentions/records/session";
import type { Database, SqlRunner } from "@/platform/sql";
import { writeFinishedSession } from "./sessions";

export async function importFinalizedExternalFocusSession(
  database: Database,
  receipt: ExternalFocusReceipt,
): Promise<string | null> {
  const session = createExternalFocusSession(receipt);
  return database.transaction(async (runner) => {
    const stored = await runner.first<{ intention_path_id: string | null }>(
      "SELECT intention_path_id FROM sessions WHERE id = ?",
      [session.id],
    );
    // A session id that is already stored is left untouched, so a repeated receipt neither doubles
    // the session nor undoes later changes to it.
    if (stored) return stored.intention_path_id;
    const record = await joinPhonePath(runner, session, receipt.pathId);
    await writeFinishedSession(runner, record);
    return record.intentionPathId;
  });
}

/** The session continues the path that the receipt names, while the phone still has it. */
async function joinPhonePath(
  runner: SqlRunner,
  session: IntentionSessionRecord,
  pathId: string | null | undefined,
): Promise<IntentionSessionRecord> {
  // Only sessions with an intention belong to a path.
  if (!pathId || !session.originalText) return session;
  const path = await runner.first<{ category_id: string }>(
    "SELECT category_id FROM intention_paths WHERE id = ?",
    [pathId],
  );
  if (!path) return session;
  const joined = { ...session, intentionPathId: pathId, categoryId: path.category_id };
  // A tagged path hands its category on and leaves nothing to classify. With an untagged path, the
  // session keeps its own source and status.
  return path.category_id === UNCLASSIFIED_CATEGORY_ID
    ? joined
    : { ...joined, classificationSource: "reused", analysisStatus: "complete" };
}
