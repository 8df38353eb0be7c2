import type { AllowanceRefusal } from "@/companion/wallet/allowance";
import type { HttpFailureKind } from "@/core/requests/httpRequestError";

export interface WylaErrorDetails {
  /** 0 when no reply came. */
  status?: number;
  kind?: HttpFailureKind;
  retryAfterMs?: number | null;
  aiCode?: string;
  /** The points that the refused request would have taken. */
  needed?: number;
  refusal?: AllowanceRefusal;
}

/** The failure of every exchange with the companion's service. Its own codes pass unchanged. */
export class WylaError extends Error {
  override readonly name = "WylaError";

  constructor(
    readonly code: string,
    readonly retryable = false,
    readonly details: WylaErrorDetails = {},
  ) {
    super(code);
  }
}
