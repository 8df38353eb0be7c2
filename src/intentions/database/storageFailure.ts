import { DatabaseError } from "@/platform/sql";

/** The step of the store that was running when its storage failed. */
export type IntentionStorageStep =
  | "initialize"
  | "replay_sessions"
  | "remove_recovered_sessions"
  | "restore_continuation";

/** The innermost phase that each failure passed through; kept beside the error, which stays as it is. */
const failedPhases = new WeakMap<object, string>();

export async function withIntentionStoragePhase<T>(phase: string, step: () => Promise<T>): Promise<T> {
  try {
    return await step();
  } catch (error) {
    if (typeof error === "object" && error !== null && !failedPhases.has(error)) {
      failedPhases.set(error, phase);
    }
    throw error;
  }
}

/** For an error report; holds nothing that the user wrote. */
export function getIntentionStorageDiagnostics(
  error: unknown,
  step: IntentionStorageStep,
): { phase: string; code: string } {
  const phase = typeof error === "object" && error !== null ? failedPhases.get(error) : undefined;
  const code = (error as { code?: unknown } | null)?.code;
  return {
    phase: phase ? `${step}.${phase}` : step,
    code: typeof code === "string" ? code : "unknown",
  };
}

/** The native side of the connection is gone; only opening a new one helps. */
export function isBrokenIntentionDatabaseError(error: unknown): boolean {
  if (typeof error !== "object" || error === null) return false;
  const { code, message, cause } = error as { code?: unknown; message?: unknown; cause?: unknown };
  return (
    code === "ERR_ACCESS_CLOSED_RESOURCE" ||
    code === "ERR_USING_RELEASED_SHARED_OBJECT" ||
    isNativeNullPointerRejection(message) ||
    (typeof message === "string" &&
      /access to closed resource|shared object that was already released/i.test(message)) ||
    (cause !== error && isBrokenIntentionDatabaseError(cause))
  );
}

export function isNativeNullPointerRejection(message: unknown): boolean {
  return typeof message === "string" && /has been rejected[\s\S]*NullPointerException/i.test(message);
}

/** The record itself is at fault, not the database: writing it again would fail again. */
export function isRefusedRecordError(error: unknown): boolean {
  if (isBrokenIntentionDatabaseError(error)) return false;
  return !(error instanceof DatabaseError) || /constraint failed|datatype mismatch/i.test(error.message);
}
