/*
 * Decides how far a session is on the way to having its category searched for. A named focus
 * session starts held back, as "waiting" or "deferred", and becomes "pending" once it has 60
 * seconds of focus, either while it runs or when it ends. Everything else settles as "complete"
 * with the fallback category. The functions store nothing: they return a changed copy, or the same
 * record when nothing changes.
 */
import { fallbackCategoryId } from "@/intentions/records/categories";
import type { IntentionSessionRecord } from "@/intentions/records/session";

/** Shorter focus is not worth a search for its category. */
export const INTENTION_ANALYSIS_MIN_SECONDS = 60;

/**
 * These fields are replaced together, so that a session given a new text keeps nothing from the
 * classification of the old one.
 */
type Classification = Pick<
  IntentionSessionRecord,
  | "analysisStatus"
  | "categoryId"
  | "classificationSource"
  | "classificationTaxonomyKey"
  | "classificationUpdatedAt"
>;

/**
 * The text is compared as it is: one of blanks alone counts as a name here.
 */
export function isNamedFocus(session: Pick<IntentionSessionRecord, "kind" | "originalText">): boolean {
  return session.kind === "focus" && session.originalText !== "";
}

/** Only an intention has a category to be found. */
export function freshClassification(
  session: Pick<IntentionSessionRecord, "kind" | "originalText">,
  isCloudAnalysisOn: boolean,
  now: number,
): Classification {
  const categoryId = fallbackCategoryId(session);
  // There is nothing to search for, so the fallback is final and gets its time now. In the other
  // case the time stays null until a category is settled.
  if (!isNamedFocus(session)) return { ...SETTLED, categoryId, classificationUpdatedAt: now };
  return {
    analysisStatus: waitingStatus(isCloudAnalysisOn),
    categoryId,
    classificationSource: "none",
    classificationTaxonomyKey: null,
    classificationUpdatedAt: null,
  };
}

export function waitingStatus(isCloudAnalysisOn: boolean): "waiting" | "deferred" {
  return isCloudAnalysisOn ? "waiting" : "deferred";
}

/** The search begins as soon as the session is long enough, also while it runs. */
export function promoteWhenLongEnough(
  before: IntentionSessionRecord,
  session: IntentionSessionRecord,
): IntentionSessionRecord {
  // True only for the change that crosses the limit: from 59 to 60 seconds, or from 0 to 1500, but
  // not from 60 to 61. A later update therefore does not start the search again.
  const reachesMinimum =
    before.actualDurationSeconds < INTENTION_ANALYSIS_MIN_SECONDS &&
    session.actualDurationSeconds >= INTENTION_ANALYSIS_MIN_SECONDS;
  return reachesMinimum && isNamedFocus(session) && isHeldBack(session)
    ? { ...session, analysisStatus: "pending" }
    : session;
}

/** A session that ends is searched for now, or never. */
export function decideAnalysis(session: IntentionSessionRecord, now: number): IntentionSessionRecord {
  // A session that is already "pending" or "complete" has had its decision and passes through
  // unchanged.
  if (!isHeldBack(session)) return session;
  // The limit itself is enough: 60 seconds are searched for, 59 are settled below.
  if (isNamedFocus(session) && session.actualDurationSeconds >= INTENTION_ANALYSIS_MIN_SECONDS) {
    return { ...session, analysisStatus: "pending" };
  }
  // `categoryId` is not touched, so the session keeps the category it already carries.
  return { ...session, ...SETTLED, classificationUpdatedAt: now };
}

/**
 * `as const` keeps the literal types, without which the spreads would not fit the unions of the
 * record.
 */
const SETTLED = {
  analysisStatus: "complete",
  classificationSource: "fallback",
  classificationTaxonomyKey: null,
} as const;

function isHeldBack({ analysisStatus }: IntentionSessionRecord): boolean {
  return analysisStatus === "waiting" || analysisStatus === "deferred";
}
