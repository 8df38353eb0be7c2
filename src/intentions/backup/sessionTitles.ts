import { asArray, asFields, asString } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import { SESSION_TITLE_KEY_PREFIX } from "@/intentions/database/sessions";
import type { SessionTitle } from "@/intentions/records/backup";
import { TITLE_MAX_LENGTH } from "@/intentions/records/limits";
import type { SqlRunner } from "@/platform/sql";

/** In a fixed order, so that equal databases give equal backups. */
export function readSessionTitles(runner: SqlRunner): Promise<SessionTitle[]> {
  return runner.all<SessionTitle>(
    `SELECT substr(key, ${SESSION_TITLE_KEY_PREFIX.length + 1}) AS id, value AS title
       FROM metadata WHERE key GLOB '${SESSION_TITLE_KEY_PREFIX}*' ORDER BY key`,
  );
}

/** Those of the backup's own sessions. A faulty one is no reason to refuse a backup. */
export function parseSessionTitles(value: unknown, sessions: readonly { id: string }[]): SessionTitle[] {
  const ids = new Set(sessions.map(({ id }) => id));
  return (asArray(value) ?? []).flatMap((entry) => {
    const { id, title } = asFields(entry) ?? {};
    const text = cutText(asString(title)?.trim() ?? "", TITLE_MAX_LENGTH);
    return typeof id === "string" && ids.has(id) && text ? { id, title: text } : [];
  });
}

/** A title that the device has stays. */
export async function restoreSessionTitles(
  runner: SqlRunner,
  titles: readonly SessionTitle[],
): Promise<void> {
  await runner.run(
    `INSERT OR IGNORE INTO metadata (key, value)
       SELECT ? || s.id, entry.value ->> 'title' FROM json_each(?) entry
       JOIN sessions s ON s.id = entry.value ->> 'id' WHERE TRIM(s.original_text) = ''`,
    [SESSION_TITLE_KEY_PREFIX, JSON.stringify(titles)],
  );
}
