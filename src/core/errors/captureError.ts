/** What is known of a handled failure. It leaves the device, so it holds no user data. */
export interface ErrorReportContext {
  /** A dotted name that begins with the area: "intentions.storage.initialize". */
  operation: string;
  /** Replaces the failure's own message. */
  safeMessage: string;
  diagnostics?: { phase: string; code: string };
}

/** Reports a failure that the user need not see. Never fails and never waits. */
export function captureError(_error: unknown, _context?: ErrorReportContext): void {}
