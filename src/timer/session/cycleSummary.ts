/*
 * Keeps a single cycle summary as JSON under one storage key. Saving stamps the current version;
 * loading runs the text through the parser, which refuses the whole summary when a required field
 * or its age is wrong but merely drops or repairs optional fields. A refused text is removed in
 * the background. Saves, clears and that removal all go through `writeJointly`, and the removal
 * relies on this when it compares before it deletes.
 */
import { clamp } from "@/core/clamp";
import { asArray, asFields, asFinite, asInteger, asOneOf, asString, parseJson } from "@/core/parse";
import { VERERAZU_LIMITS } from "@/core/preferences/timerSettings";
import { hasShape, isFilledString, passes } from "@/core/shape";
import { writeJointly } from "@/core/storage/jointWrite";
import { cutText } from "@/core/texts/cutText";
import { DAY_MS } from "@/core/time/days";
import type { PendingIntentionReview } from "@/intentions/records/pendingReview";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";
import { GROWTH_OUTCOMES, type GrowthOutcome } from "./growthOutcome";

/** The end of a cycle, kept until the user has answered and closed it. */
export interface CycleCompletionSummary {
  /**
   * Callers may leave it out, since saving sets it.
   */
  version?: number;
  completedAt: number;
  focusSeconds: number;
  intention: string;
  rounds: number;
  cycleSeed?: number;
  sessionId?: string;
  review?: PendingIntentionReview;
  outcome?: GrowthOutcome;
  /** Chosen, but not yet saved everywhere. */
  pendingOutcome?: GrowthOutcome;
  title?: string;
  continuationSaved?: true;
  suggestedThoughtKeys?: readonly string[];
  /** Its last round ran to the end. */
  isFull?: true;
}

/**
 * The suffix of the key is separate from `VERSION`, which is stored inside the JSON. With another
 * key, summaries already stored would no longer be found.
 */
export const CYCLE_SUMMARY_KEY = "@vererazu/pending-cycle-completion-v1";
const VERSION = 3;
const MAX_TITLE_LENGTH = 240;
const MAX_AHEAD_MS = 60_000;
export const MAX_FOCUS_ENDING_AGE_MS = DAY_MS;

/** After a day the moment has passed. */
export function isFocusEndingFresh(completedAt: number, now = Date.now()): boolean {
  // Negative when the end lies in the future, as after the clock was set back. Up to 60,000 ms
  // ahead is accepted, 120,000 is not; an age of exactly one day still counts as fresh.
  const age = now - completedAt;
  return age >= -MAX_AHEAD_MS && age <= MAX_FOCUS_ENDING_AGE_MS;
}

/** Optional fields may be undefined here, but the compiler asks for each of them. */
type EveryField<T> = { [Name in keyof Required<T>]: T[Name] };

export function parseCycleCompletionSummary(
  text: string | null,
  now = Date.now(),
): CycleCompletionSummary | null {
  const stored = asFields(parseJson(text ?? ""));
  // A text without a version is read like one of version 2; any other number than 2 or 3 is
  // refused.
  if (!stored || ![undefined, 2, VERSION].includes(stored.version as number | undefined)) return null;
  const completedAt = asFinite(stored.completedAt);
  const focusSeconds = asFinite(stored.focusSeconds);
  const rounds = asFinite(stored.rounds);
  const intention = asString(stored.intention);
  // These four have no fallback: if one is missing or of the wrong type, there is no summary at
  // all. The age is checked next, on the raw time, before any rounding.
  if (completedAt === null || focusSeconds === null || rounds === null || intention === null) return null;
  if (!isFocusEndingFresh(completedAt, now)) return null;

  // The keys are taken as a whole or not at all: one entry that is not a string drops the list.
  // What replaces it depends on the version: undefined for the current one, an empty list for an
  // older one, so callers can tell the two apart.
  const thoughts = asArray(stored.suggestedThoughtKeys);
  const title = asString(stored.title);
  // From here on nothing is refused. The flags use `=== true || undefined` because their type
  // allows true or nothing, not false, and an empty session id becomes undefined too.
  const summary: EveryField<CycleCompletionSummary> = {
    version: VERSION,
    completedAt: Math.max(0, Math.floor(completedAt)),
    focusSeconds: Math.max(0, Math.round(focusSeconds)),
    intention: intention.trim(),
    rounds: clamp(Math.round(rounds), 0, VERERAZU_LIMITS.roundsBeforeLongBreak.max),
    cycleSeed: asInteger(stored.cycleSeed, 1) ?? undefined,
    sessionId: asString(stored.sessionId) || undefined,
    review: isReview(stored.review) ? stored.review : undefined,
    outcome: asOneOf(stored.outcome, GROWTH_OUTCOMES) ?? undefined,
    pendingOutcome: asOneOf(stored.pendingOutcome, GROWTH_OUTCOMES) ?? undefined,
    title: title === null ? undefined : cutText(title.trim(), MAX_TITLE_LENGTH),
    continuationSaved: stored.continuationSaved === true || undefined,
    isFull: stored.isFull === true || undefined,
    suggestedThoughtKeys: thoughts?.every((key) => typeof key === "string")
      ? thoughts
      : stored.version === VERSION
        ? undefined
        : [],
  };
  return summary;
}

/**
 * Path and session must be filled, while the intention need only be a string. A review that fails
 * is left out and the summary survives. The constant stands below the parser that uses it, so
 * parsing must not run before this module has finished loading.
 */
const isReview = hasShape<PendingIntentionReview>({
  intention: passes(asString),
  pathId: isFilledString,
  sessionId: isFilledString,
  closedAt: passes(asFinite),
});

export async function loadCycleCompletionSummary(
  storage: KeyValueStore = keyValueStore,
): Promise<CycleCompletionSummary | null> {
  // The text itself is kept, not just the parsed result, because the removal needs it for its
  // comparison. If a save replaces A with B in the meantime, the draft holds B, which differs from
  // A, and B stays. The caller does not wait for this removal, and its failure is swallowed: the
  // answer is null either way, and a later load can try again.
  const text = await storage.getItem(CYCLE_SUMMARY_KEY);
  const summary = parseCycleCompletionSummary(text);
  if (text !== null && !summary) {
    writeJointly(
      async (draft) => {
        // A newer summary may have been saved since.
        if ((await draft.multiGet([CYCLE_SUMMARY_KEY])).get(CYCLE_SUMMARY_KEY) === text)
          await draft.removeItem(CYCLE_SUMMARY_KEY);
      },
      { storage },
    ).catch(() => undefined);
  }
  return summary;
}

export function saveCycleCompletionSummary(
  summary: CycleCompletionSummary,
  storage: KeyValueStore = keyValueStore,
): Promise<void> {
  // The version comes after the spread, so an old number in the summary cannot survive. The text
  // is made before the write begins; changes to the object after the call do not reach the
  // storage.
  const text = JSON.stringify({ ...summary, version: VERSION });
  return writeJointly((draft) => draft.setItem(CYCLE_SUMMARY_KEY, text), { storage });
}

/**
 * Removes whatever is stored without comparing, unlike the cleanup in the load. A save called
 * after it still stands, and a failure reaches the caller.
 */
export function clearCycleCompletionSummary(storage: KeyValueStore = keyValueStore): Promise<void> {
  return writeJointly((draft) => draft.removeItem(CYCLE_SUMMARY_KEY), { storage });
}
