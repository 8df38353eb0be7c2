import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import { IntentionAnalysisError } from "./classificationClient";
import type { StoreCore } from "./storeCore";

export type ClassificationState = ReturnType<typeof createClassificationState>;

/** Who may still give a session its category, and when the service may be asked again. */
export function createClassificationState(core: StoreCore) {
  /** By session, the run whose answer counts. */
  const requests = new Map<string, symbol>();
  /** The user is choosing or has chosen: automatic answers come too late. */
  const manualLocks = new Set<string>();

  return {
    requests,
    manualLocks,
    clientId: "",
    authToken: null as string | null,
    /** 0 when nothing has to be waited for. */
    nextAttemptAt: 0,
    /** In a row, without a word on when to try again. */
    failureCount: 0,

    isCurrent: (sessionId: string, run: symbol) =>
      requests.get(sessionId) === run && !manualLocks.has(sessionId),
    changeActive(sessionId: string, text: string, change: Partial<IntentionSessionRecord>) {
      const active = core.activeSession.get();
      if (active?.id === sessionId && active.originalText === text) {
        core.replaceActiveSession({ ...active, ...change });
      }
    },
  };
}

export const UNCLASSIFIED = {
  categoryId: UNCLASSIFIED_CATEGORY_ID,
  classificationSource: "none",
  classificationTaxonomyKey: null,
  classificationUpdatedAt: null,
} as const;

/** For developers; holds nothing that the user wrote. */
export function logClassification(event: string, details: Record<string, unknown>) {
  if (__DEV__) console.warn(`[intentions] Automatic classification ${event}`, details);
}

export function logClassificationFailure(stage: "request" | "queue", error: unknown) {
  logClassification("failed", {
    stage,
    code: error instanceof IntentionAnalysisError ? error.code : "unexpected",
    detail: error instanceof Error ? error.message : "Unknown error",
  });
}
