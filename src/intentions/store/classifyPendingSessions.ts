/*
 * Gives pending sessions a category, or marks them for a later attempt. Each call claims its
 * sessions in state.requests under its own symbol, reuses categories known for the same text, and
 * asks the service once for each distinct text that remains. Results go to the repository first
 * and then to the running session. The claim is tested before and after each of these writes, so a
 * run that lost a session meanwhile no longer changes it in memory. The outcome also sets
 * nextAttemptAt, which the queue waits for.
 */
import { DAY_MS } from "@/core/time/days";
import { type IntentionCategory, UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import {
  createClassificationTaxonomyKey,
  getClassificationRetryDelayMs,
  getQuotaRetryAt,
  normalizeIntentionForClassification,
} from "@/intentions/records/classification";
import type { AnalysisStatus, IntentionSessionRecord } from "@/intentions/records/session";
import {
  type ClassificationAnswer,
  type ClassificationMode,
  classifyIntentions,
  IntentionAnalysisError,
} from "./classificationClient";
import {
  type ClassificationState,
  logClassification,
  logClassificationFailure,
  UNCLASSIFIED,
} from "./classificationState";
import { foundCategory } from "./foundCategory";
import { INTENTION_ANALYSIS_MIN_SECONDS, isNamedFocus } from "./sessionAnalysis";
import type { StoreCore } from "./storeCore";

const DEFERRAL_WAIT_MS = DAY_MS;

/**
 * Finds the category of pending sessions: one given earlier to the same text, else the service's.
 * Runs may overlap; each session belongs to one of them at a time.
 */
export async function classifyPendingSessions(
  core: StoreCore,
  state: ClassificationState,
  sessions: readonly IntentionSessionRecord[],
  mode: ClassificationMode,
): Promise<void> {
  // A symbol is equal only to itself, so claims of this run can't be mistaken for those of an
  // earlier run on the same session.
  const run = Symbol("classification");
  const taken = sessions.filter(
    (session) =>
      isClassifiable(session) && !state.manualLocks.has(session.id) && !state.requests.has(session.id),
  );
  if (taken.length === 0) return;
  // Nothing is awaited between the filter and this claim, so overlapping calls can't take the same
  // session.
  for (const { id } of taken) state.requests.set(id, run);
  try {
    await classifyTaken(core, state, run, taken, mode);
  } finally {
    // Removes only claims that this run still holds; after a release, another run may own the id
    // by now.
    for (const { id } of taken) if (state.requests.get(id) === run) state.requests.delete(id);
  }
}

/**
 * A session that already has a source, be it the service, reuse or the user, is not asked about
 * again. The minimum itself is enough time.
 */
function isClassifiable(session: IntentionSessionRecord): boolean {
  return (
    isNamedFocus(session) &&
    session.actualDurationSeconds >= INTENTION_ANALYSIS_MIN_SECONDS &&
    session.analysisStatus === "pending" &&
    session.classificationSource === "none"
  );
}

async function classifyTaken(
  core: StoreCore,
  state: ClassificationState,
  run: symbol,
  taken: readonly IntentionSessionRecord[],
  mode: ClassificationMode,
): Promise<void> {
  const { repository } = core;
  const isCurrent = ({ id }: IntentionSessionRecord) => state.isCurrent(id, run);

  async function applyCategory(
    session: IntentionSessionRecord,
    categoryId: string,
    source: "ai" | "reused",
    taxonomyKey: string,
  ) {
    if (!isCurrent(session)) return;
    const { id, originalText, intentionPathId: pathId } = session;
    const isStored = await repository.updateStoredSessionCategory(
      id,
      originalText,
      categoryId,
      source,
      taxonomyKey,
    );
    // The user may have chosen while the result was being stored; then the running session keeps
    // that choice. The same holds when nothing was stored.
    if (!isStored || !isCurrent(session)) return;
    state.requests.delete(id);
    state.changeActive(id, originalText, {
      analysisStatus: "complete",
      categoryId,
      classificationSource: source,
      classificationTaxonomyKey: taxonomyKey,
      classificationUpdatedAt: Date.now(),
    });
    // Only a real category is suggested for the path, and not when the user keeps the path
    // untagged.
    if (!pathId || categoryId === UNCLASSIFIED_CATEGORY_ID) return;
    if (!(await repository.isPathKeptUntagged(pathId))) foundCategory.set({ pathId, categoryId });
  }

  async function applyStatus(members: readonly IntentionSessionRecord[], analysisStatus: AnalysisStatus) {
    for (const session of members) {
      // Tested for each member, so one lost claim doesn't keep the others from their status.
      if (!isCurrent(session)) continue;
      const { id, originalText } = session;
      const isStored = await repository.updateStoredSessionAnalysisStatus(id, originalText, analysisStatus);
      if (!isStored || !isCurrent(session)) continue;
      state.requests.delete(id);
      state.changeActive(id, originalText, { ...UNCLASSIFIED, analysisStatus });
    }
  }

  // Memory serves the next drain, the database the next time the store is opened.
  async function waitUntil(time: number) {
    state.nextAttemptAt = time;
    await repository.storeClassificationNextAttemptAt(time);
  }

  async function keepToken(token: string) {
    // Called at a renewal and again with the finished answer; the comparison spares the second
    // write.
    if (token === state.authToken) return;
    state.authToken = token;
    await repository.storeClassificationAuthToken(token);
  }

  async function applyAnswer(answer: ClassificationAnswer, groups: Groups, taxonomyKey: string) {
    const { deferReason, deferredIntentionIds, retryAfterMs } = answer;
    if (deferredIntentionIds.length > 0) {
      const count = deferredIntentionIds.length;
      logClassification("deferred", { mode, reason: deferReason, count, retryAfterMs });
    }
    const isQuota = deferReason === "daily-limit" || deferReason === "bootstrap-limit";
    for (const members of groups) {
      // The first member's id stood for the whole group in the request, so its result counts for
      // all members.
      const result = answer.results.find(({ intentionId }) => intentionId === members[0]!.id);
      if (!result) {
        // No result means that the service deferred the intention, since the client refuses
        // answers with gaps.
        await applyStatus(members, isQuota ? "quota" : "failed");
        continue;
      }
      for (const session of members) {
        // A null category is applied as unclassified with the status "complete", unlike a
        // deferral, which leaves the session without a source.
        await applyCategory(session, result.categoryId ?? UNCLASSIFIED_CATEGORY_ID, "ai", taxonomyKey);
      }
    }
    const now = Date.now();
    // A single deferred intention is enough to make the queue wait, even if the others were
    // answered. Without a delay from the server the wait is one day, except for the daily limit,
    // whose time getQuotaRetryAt works out.
    if (deferredIntentionIds.length === 0) {
      state.failureCount = 0;
      await waitUntil(0);
    } else if (deferReason === "daily-limit") {
      await waitUntil(getQuotaRetryAt(now, retryAfterMs));
    } else {
      await waitUntil(now + (retryAfterMs ?? DEFERRAL_WAIT_MS));
    }
  }

  async function applyFailure(error: unknown, groups: Groups) {
    logClassificationFailure("request", error);
    const { code, retryAfterMs } =
      error instanceof IntentionAnalysisError ? error : { code: "unexpected", retryAfterMs: null };
    const isDailyLimit = code === "daily-limit";
    await applyStatus(groups.flat(), isDailyLimit ? "quota" : "failed");
    const now = Date.now();
    if (isDailyLimit) {
      await waitUntil(getQuotaRetryAt(now, retryAfterMs));
    } else if (retryAfterMs !== null) {
      await waitUntil(now + retryAfterMs);
    } else {
      // With no delay named, the wait depends on the number of such failures in a row. An answer
      // without deferrals sets the count back to 0.
      state.failureCount += 1;
      state.nextAttemptAt = now + getClassificationRetryDelayMs(state.failureCount);
    }
  }

  const categories = await repository.getClassifierCategories();
  const taxonomyKey = createClassificationTaxonomyKey(categories);
  const unknown: IntentionSessionRecord[] = [];
  for (const session of taken) {
    const { id, originalText } = session;
    // Looked up before the consent is tested, so a text with a known category gets it without a
    // request, even while cloud analysis is off.
    const known = await repository.getPreviouslyClassifiedCategoryId(originalText, id, taxonomyKey);
    if (known) await applyCategory(session, known, "reused", taxonomyKey);
    else if (isCurrent(session)) unknown.push(session);
  }
  if (unknown.length === 0) {
    state.failureCount = 0;
    state.nextAttemptAt = 0;
    return;
  }
  if (categories.length === 0) {
    logClassificationFailure("request", new Error("No classifier categories are available"));
  }
  // "deferred" leaves the sessions to the queue, which asks for them once cloud analysis is
  // allowed.
  if (categories.length === 0 || !core.preferences.cloudAnalysis) return applyStatus(unknown, "deferred");

  // From here on the stored rows replace the caller's copies and supply the texts that are sent.
  // Sessions that lost their claim during the lookups drop out.
  const stored = await repository.listPendingAnalysisSessions(unknown.map(({ id }) => id));
  const groups = groupByText(stored.filter(isCurrent));
  if (groups.length === 0) return;
  // The user may have withdrawn the consent while the storage was read.
  if (!core.preferences.cloudAnalysis) return applyStatus(groups.flat(), "deferred");
  try {
    // One entry for each group: three sessions with two distinct texts send two intentions.
    const answer = await classifyIntentions({
      intentions: groups.map(([first]) => ({ id: first!.id, text: first!.originalText })),
      categories: categories satisfies IntentionCategory[],
      installationId: state.clientId,
      authToken: state.authToken,
      mode,
      onAuthToken: keepToken,
    });
    await keepToken(answer.authToken);
    await applyAnswer(answer, groups, taxonomyKey);
  } catch (error) {
    // Errors while the answer is being applied land here too. Sessions already settled have given
    // up their claim, so applyStatus passes over them and their category stays.
    await applyFailure(error, groups);
  }
}

type Groups = IntentionSessionRecord[][];

/** Sessions with the same intention are asked about once. */
function groupByText(sessions: readonly IntentionSessionRecord[]): Groups {
  const groups = new Map<string, IntentionSessionRecord[]>();
  for (const session of sessions) {
    // The normalised text serves only as the key; the first member's own spelling is what gets
    // sent. A group is created with its first session and so is never empty, on which the reads of
    // the first member rely.
    const key = normalizeIntentionForClassification(session.originalText);
    const group = groups.get(key);
    if (group) group.push(session);
    else groups.set(key, [session]);
  }
  return [...groups.values()];
}
