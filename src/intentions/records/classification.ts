import { clamp } from "@/core/clamp";
import { addDays, DAY_MS, startOfDay, toLocalDayKey } from "@/core/time/days";
import type { IntentionCategory } from "./categories";

export const CLASSIFICATION_RETRY_BASE_MS = 60_000;
export const CLASSIFICATION_RETRY_MAX_MS = 1_800_000;
export const ADAPTIVE_BACKFILL_RECENT_DAY_COUNT = 30;
export const ADAPTIVE_BACKFILL_MAX_DAY_COUNT = 90;
export const ADAPTIVE_BACKFILL_MIN_SESSION_COUNT = 20;
export const ADAPTIVE_BACKFILL_MAX_SESSION_COUNT = 60;

/** How much of the history is classified when cloud analysis is switched on. */
export type BackfillScope = "adaptive" | "all-history" | "new-only";

export interface IntentionBackfillProgress {
  completedCount: number;
  pendingCount: number;
  scope: string;
  totalCount: number;
}

/** The wait after a number of failed requests in a row. */
export function getClassificationRetryDelayMs(failureCount: number): number {
  const exponent = clamp(failureCount - 1, 0, 8);
  return Math.min(CLASSIFICATION_RETRY_MAX_MS, CLASSIFICATION_RETRY_BASE_MS * 2 ** exponent);
}

/** When to ask again after the daily limit: as the server says, else on the next local day. */
export function getQuotaRetryAt(now: number, retryAfterMs: number | null): number {
  return retryAfterMs !== null && Number.isFinite(retryAfterMs) && retryAfterMs > 0
    ? now + retryAfterMs
    : getNextLocalDayStart(now);
}

export function getNextLocalDayStart(time: number): number {
  return startOfDay(addDays(toLocalDayKey(time), 1));
}

export function parseClassificationNextAttemptAt(value: string | null | undefined): number {
  const time = Number(value ?? 0);
  return Number.isFinite(time) && time > 0 ? Math.floor(time) : 0;
}

/** Intentions with the same normalized text are the same intention. */
export function normalizeIntentionForClassification(text: string): string {
  return collapse(text).toLocaleLowerCase();
}

/** Changes when a category is added, removed or renamed, whatever their order. */
export function createClassificationTaxonomyKey(
  categories: readonly Pick<IntentionCategory, "id" | "name">[],
): string {
  const entries = categories.map(({ id, name }) => ({ id, name: collapse(name) }));
  return JSON.stringify(entries.sort((a, b) => a.id.localeCompare(b.id)));
}

export function getAdaptiveBackfillCutoffs(activationStartedAt: number): {
  extendedCutoff: number;
  recentCutoff: number;
} {
  return {
    extendedCutoff: activationStartedAt - ADAPTIVE_BACKFILL_MAX_DAY_COUNT * DAY_MS,
    recentCutoff: activationStartedAt - ADAPTIVE_BACKFILL_RECENT_DAY_COUNT * DAY_MS,
  };
}

function collapse(text: string): string {
  return text.normalize("NFKC").trim().replace(/\s+/g, " ");
}
