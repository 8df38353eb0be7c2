export interface UsageApprovalRequest {
  /** The share of the budget, as the service has quoted it. */
  percent: number;
  ceilingMicros: number;
  extraAllowed: boolean;
  resolve(isApproved: boolean): void;
}

type Handler = (request: UsageApprovalRequest) => void;

let handler: Handler | null = null;

export function registerUsageApproval(next: Handler): () => void {
  handler = next;
  return () => void (handler === next && (handler = null));
}

/** For code outside any screen. False when there is nobody to ask. */
export function approveUsage(percent: number, ceilingMicros: number, extraAllowed = false): Promise<boolean> {
  return new Promise((resolve) => {
    if (handler && Number.isFinite(percent) && percent > 0)
      handler({ percent, ceilingMicros, extraAllowed, resolve });
    else resolve(false);
  });
}
