/*
 * Offers recently used intention texts again and remembers which of them the user dismissed. The
 * dismissals are one JSON list in the metadata, newest first, and both the reading and the writing
 * go through the same parser. Texts are matched by their trimmed, lower-case form, so the two
 * sides must keep using the same key function.
 */
import { clamp } from "@/core/clamp";
import { asArray, asFields, asFinite, asString, parseJson } from "@/core/parse";
import type { Database } from "@/platform/sql";
import { readMetadata, writeMetadata } from "./metadata";

const DISMISSALS_KEY = "dismissed-intention-suggestions-v1";
const HISTORY_LIMIT = 64;

export interface DismissedIntentionSuggestion {
  dismissedAt: number;
  key: string;
}

function suggestionKey(text: string): string {
  return text.trim().toLocaleLowerCase();
}

/**
 * Null gives an empty list, and an entry without a usable time or key is skipped rather than
 * failing the rest. Of two entries with the same key the first stays, which is the newer one as
 * the list is written. A time of 1700.9 becomes 1700.
 */
export function parseDismissedIntentionSuggestions(text: string | null): DismissedIntentionSuggestion[] {
  const dismissals = new Map<string, DismissedIntentionSuggestion>();
  for (const entry of asArray(parseJson(text ?? "")) ?? []) {
    const fields = asFields(entry);
    const dismissedAt = asFinite(fields?.dismissedAt);
    const key = suggestionKey(asString(fields?.key) ?? "");
    if (dismissedAt === null || dismissedAt < 0 || !key || dismissals.has(key)) continue;
    dismissals.set(key, { dismissedAt: Math.floor(dismissedAt), key });
    if (dismissals.size === HISTORY_LIMIT) break;
  }
  return [...dismissals.values()];
}

/** The latest intentions, each once; a dismissed one comes back when it is used again. */
export async function listRecentIntentionTexts(database: Database, count = 4): Promise<string[]> {
  const [stored, recent] = await Promise.all([
    readMetadata(database, DISMISSALS_KEY),
    // With MAX, the text comes from the row that has the latest start.
    database.all<{ text: string; latest: number }>(
      `SELECT original_text AS text, MAX(started_at) AS latest FROM (
         SELECT original_text, started_at FROM sessions
           WHERE kind = 'focus' AND actual_duration_seconds > 0 AND TRIM(original_text) != ''
           ORDER BY started_at DESC, id DESC LIMIT ${HISTORY_LIMIT})
       GROUP BY original_text COLLATE NOCASE ORDER BY latest DESC`,
    ),
  ]);
  const dismissedAt = new Map(
    parseDismissedIntentionSuggestions(stored).map((dismissal) => [dismissal.key, dismissal.dismissedAt]),
  );
  // A text dismissed at 500 stays hidden while its latest start is 500 or less and returns with a
  // start at 501. Without a dismissal, -1 lets it through. Filtering comes before the cut, so
  // hidden texts take no place among the 1 to 8 returned.
  return recent
    .filter(({ text, latest }) => (dismissedAt.get(suggestionKey(text)) ?? -1) < latest)
    .slice(0, clamp(Math.floor(count), 1, 8))
    .map(({ text }) => text);
}

export async function dismissRecentIntentionSuggestion(database: Database, text: string): Promise<void> {
  const key = suggestionKey(text);
  if (!key) return;
  // Reading and writing share a transaction, so a dismissal made in between is not lost. The new
  // entry goes first, its older twin is removed, and the cut at the limit drops the oldest.
  await database.transaction(async (runner) => {
    const earlier = parseDismissedIntentionSuggestions(await readMetadata(runner, DISMISSALS_KEY));
    const dismissals = [{ dismissedAt: Date.now(), key }, ...earlier.filter((entry) => entry.key !== key)];
    await writeMetadata(runner, DISMISSALS_KEY, JSON.stringify(dismissals.slice(0, HISTORY_LIMIT)));
  });
}
