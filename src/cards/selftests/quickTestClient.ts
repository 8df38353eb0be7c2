/*
 * Requests a quick test from the companion's service and turns each failure into a
 * `QuickTestError` with an issue the hub has words for. `requestQuickTest` checks the address, the
 * identity and the wallet access in that order before anything is posted. It then calls `send`
 * until the reply is something other than "in-progress". `send` leaves the choice of issue for an
 * HTTP refusal to `quickTestIssue`, and `reusesRequestId` tells from the issue whether the same id
 * may be used again.
 */
import { ownEntry } from "@/cards/content/ownEntry";
import { asArray, asFields, asServerAddress, asString, type Fields } from "@/core/parse";
import { HttpRequestError } from "@/core/requests/httpRequestError";
import { requestJson } from "@/core/requests/requestJson";
import type { selfTestStrings } from "@/core/texts/selfTestStrings";
import { parseQuickTestResponse, type QuickTestRequest } from "./quickTestRequest";
import type { ById, QuickTestQuestion } from "./selfTestsRecord";

const TIME_LIMIT_MS = 90_000;
/**
 * Eight waits of four seconds allow up to nine posts, with 32 seconds of pauses between them.
 */
const IN_PROGRESS_WAITS = 8;
const IN_PROGRESS_WAIT_MS = 4000;

export type QuickTestIssue = keyof typeof selfTestStrings.hub.issues;

export class QuickTestError extends Error {
  override name = "QuickTestError";
  constructor(
    readonly issue: QuickTestIssue,
    /** The server's own words, which tell what the wallet could still pay. */
    readonly refusal: Fields = {},
  ) {
    super(`Quick test: ${issue}`);
  }
}

/** What the companion gives a request that is sent in his name. */
export interface QuickTestService {
  origin: string;
  ensureIdentity(): Promise<string>;
  walletAccessAllowed(token: string): Promise<boolean>;
  wylaHeaders(): Record<string, string>;
}

const ISSUES: ById<QuickTestIssue> = {
  daily_limit: "dailyCap",
  balance: "usageOut",
  busy: "busy",
  quiz_in_progress: "busy",
  request_failed: "failed",
  request_expired: "expired",
  invalid: "failed",
  update: "update",
  unavailable: "unavailable",
  identity: "unavailable",
  cancelled: "cancelled",
  connection: "connection",
  timeout: "connection",
};

/**
 * The order matters: status 426 wins over whatever code came with it, and "rate" is split by its
 * limit before the table is consulted. A code the table lacks is judged by status, so `http_503`
 * becomes "connection" and `http_404` becomes "unavailable".
 */
export function quickTestIssue(code: string | null, status: number | null, limit?: unknown): QuickTestIssue {
  if (status === 426) return "update";
  if (code === null) return "connection";
  if (code === "rate") return limit === "day" ? "dailyCap" : "busy";
  const isPassing = status !== null && (status === 0 || status >= 500);
  return ownEntry(ISSUES, code) ?? (isPassing ? "connection" : "unavailable");
}

/** The service may have written the test all the same: asked again by its id, it is not counted twice. */
export function reusesRequestId(issue: QuickTestIssue): boolean {
  return issue === "connection" || issue === "busy";
}

/** Fails with a `QuickTestError`. The reply holds the wallet's usage. */
export async function requestQuickTest(
  request: QuickTestRequest,
  service: QuickTestService,
  wait = () => new Promise<void>((resolve) => setTimeout(resolve, IN_PROGRESS_WAIT_MS)),
): Promise<{ questions: QuickTestQuestion[]; reply: Fields }> {
  if (!asServerAddress(service.origin)) throw new QuickTestError("unavailable");
  const token = await service.ensureIdentity().catch(() => null);
  if (token === null) throw new QuickTestError("connection");
  // A check that fails counts as a refusal, so nothing is posted unless access was confirmed.
  if (!(await service.walletAccessAllowed(token).catch(() => false))) throw new QuickTestError("unavailable");

  for (let waits = 0; ; waits += 1) {
    const reply = await send(request, service, token);
    if (reply !== "in-progress") {
      // What holds no list is no answer: it may be paid for, and is asked for again.
      if (!asArray(reply.q)) throw new QuickTestError("connection", { code: "no_result" });
      const questions = parseQuickTestResponse(reply, request);
      // Here a list did arrive but does not fit the request. "failed" is not among the issues that
      // reuse the request id, unlike "connection" above.
      if (!questions) throw new QuickTestError("failed");
      return { questions, reply };
    }
    // Tested after the post and before the pause, so the last wait is still followed by one more
    // try.
    if (waits === IN_PROGRESS_WAITS) throw new QuickTestError("busy");
    await wait();
  }
}

/**
 * Returns the reply's fields, or "in-progress" while the service is still at work; every other
 * outcome throws.
 */
async function send(request: QuickTestRequest, service: QuickTestService, token: string) {
  const headers = {
    ...service.wylaHeaders(),
    "Content-Type": "application/json",
    Authorization: `Bearer ${token}`,
  };
  try {
    const init = { method: "POST", headers, body: JSON.stringify(request) };
    const { payload } = await requestJson(`${service.origin}/api/smart-wyla/quiz`, init, TIME_LIMIT_MS);
    if (payload !== null) return asFields(payload) ?? {};
  } catch (error) {
    if (error instanceof HttpRequestError && error.kind === "http") {
      const refusal = asFields(error.payload) ?? {};
      const { code, limit } = refusal;
      if (code === "quiz_in_progress" && error.status !== 426) return "in-progress";
      // A refusal without a code gets one made from its status, so `quickTestIssue` does not take
      // it for a lost connection.
      const issue = quickTestIssue(asString(code) ?? `http_${error.status}`, error.status, limit);
      throw new QuickTestError(issue, refusal);
    }
  }
  // Reached by an empty payload and by errors that are no HTTP refusal, such as a request that got
  // no response.
  throw new QuickTestError("connection");
}
