/*
 * Sends intentions and the offered categories to the backend, and turns the reply into a checked
 * answer or an IntentionAnalysisError with a code and perhaps a wait. classify gets a token if
 * there is none, posts, and renews the token once after a 401. Refusals over HTTP travel as a
 * Reply with ok false, so that the 401 can be handled before refusal makes an error of it;
 * timeouts and lost connections throw at once. parseAnswer lets a body through only when no
 * intention is missing or doubled.
 */
import { asArray, asFields, asFinite, asOneOf, asServerAddress, asString } from "@/core/parse";
import { HttpRequestError } from "@/core/requests/httpRequestError";
import { jsonRequestInit } from "@/core/requests/jsonRequestInit";
import { registerInstallation } from "@/core/requests/registerInstallation";
import { requestJson } from "@/core/requests/requestJson";
import { BACKEND_ORIGIN } from "@/core/settings";
import { CLASSIFIER_INTENTION_CATEGORIES, type IntentionCategory } from "@/intentions/records/categories";

/** "realtime" for the sessions of these days, "bootstrap" for the history. */
export type ClassificationMode = "realtime" | "bootstrap";

type IntentionAnalysisErrorCode = "network" | "server" | "daily-limit" | "capacity-limit" | "rate-limit";

/**
 * The code tells callers how to mark the sessions and how long to wait; retryAfterMs is null when
 * no usable delay was named.
 */
export class IntentionAnalysisError extends Error {
  override readonly name = "IntentionAnalysisError";

  constructor(
    readonly code: IntentionAnalysisErrorCode,
    message: string,
    readonly retryAfterMs: number | null = null,
  ) {
    super(message);
  }
}

const DEFER_REASONS = ["bootstrap-limit", "capacity-limit", "daily-limit", "upstream"] as const;

export interface ClassificationAnswer {
  /** The token that was used, possibly a new one. */
  authToken: string;
  /**
   * A null category is an answer too: the service chose none of those offered.
   */
  results: { intentionId: string; categoryId: string | null }[];
  deferredIntentionIds: string[];
  deferReason: (typeof DEFER_REASONS)[number] | null;
  /**
   * A delay above zero and not a point in time; null when the reply names none.
   */
  retryAfterMs: number | null;
}

interface ClassificationRequest {
  intentions: readonly { id: string; text: string }[];
  /**
   * The answer may only use ids from this list; a result with another id is dropped.
   */
  categories: readonly Pick<IntentionCategory, "id" | "name" | "source">[];
  installationId: string;
  authToken: string | null;
  mode: ClassificationMode;
  /** Hears of every new token before it is used. */
  onAuthToken: (token: string) => void | Promise<void>;
}

const TIMEOUT_MS = 50_000;
const BOOTSTRAP_TIMEOUT_MS = 150_000;

/** Asks the backend for the category of each intention; fails only with an `IntentionAnalysisError`. */
export async function classifyIntentions(request: ClassificationRequest): Promise<ClassificationAnswer> {
  try {
    if (!BACKEND_ORIGIN) throw new IntentionAnalysisError("network", "EXPO_PUBLIC_BACKEND_ORIGIN is not set");
    if (!asServerAddress(BACKEND_ORIGIN))
      throw new IntentionAnalysisError("network", "Invalid backend address");
    return await classify(request);
  } catch (error) {
    // Passed on unchanged, so that code and delay survive. Other errors become "network" and keep
    // their message if they have one.
    if (error instanceof IntentionAnalysisError) throw error;
    const message = error instanceof Error && error.message;
    throw new IntentionAnalysisError("network", message || "Network request failed");
  }
}

async function classify(request: ClassificationRequest): Promise<ClassificationAnswer> {
  const { categories, intentions, installationId, mode, onAuthToken } = request;
  // The omitted ids are the built-in categories that are not offered as defaults. If "work" is the
  // only default on offer, every other built-in id is listed, even when a manual category uses the
  // same id.
  const body = {
    categories: categories.map(({ id, name, source }) => ({ id, name, source })),
    intentions,
    omittedDefaultCategoryIds: CLASSIFIER_INTENTION_CATEGORIES.filter(
      (builtIn) => !categories.some(({ id, source }) => id === builtIn.id && source === "default"),
    ).map(({ id }) => id),
    mode,
  };
  const timeoutMs = mode === "bootstrap" ? BOOTSTRAP_TIMEOUT_MS : TIMEOUT_MS;
  const send = (token: string) => post("/api/intentions/classify", body, token, timeoutMs);
  const renewToken = async () => {
    const token = await register(installationId);
    // Awaited before the token is used, so an error while keeping it stops the request.
    await onAuthToken(token);
    return token;
  };

  let authToken = request.authToken || (await renewToken());
  let reply = await send(authToken);
  // Renewed only once: a second 401 goes on to refusal and ends as an error instead of a loop.
  if (reply.status === 401) {
    authToken = await renewToken();
    reply = await send(authToken);
  }
  if (!reply.ok) throw refusal(reply);
  return { authToken, ...parseAnswer(reply.body, request) };
}

async function register(installationId: string): Promise<string> {
  // refusedReply throws again on timeouts and lost connections, so only refusals with an HTTP
  // status get the message below. With no code passed on, 429 gives "rate-limit" and other
  // statuses "server".
  const token = await registerInstallation(BACKEND_ORIGIN, installationId, TIMEOUT_MS).catch(
    (error: unknown) => {
      const { status } = refusedReply(error);
      throw new IntentionAnalysisError(
        refusalCode(status, null),
        `Installation registration failed with ${status}`,
      );
    },
  );
  if (!token) throw new IntentionAnalysisError("server", "Installation registration response is malformed");
  return token;
}

interface Reply {
  ok: boolean;
  status: number;
  body: unknown;
}

/**
 * Resolves for refusals as well: a 401 comes back as a value with ok false, which lets classify
 * look at the status. Other failures reject.
 */
function post(path: string, body: unknown, token: string, timeoutMs: number): Promise<Reply> {
  return requestJson(`${BACKEND_ORIGIN}${path}`, jsonRequestInit("POST", token, body), timeoutMs).then(
    ({ response, payload }) => ({ ok: true, status: response.status, body: payload }),
    refusedReply,
  );
}

/** Throws on every failure that is no answer of the server. */
function refusedReply(error: unknown): Reply {
  // Rethrown as it is; classifyIntentions gives it the code "network".
  if (!(error instanceof HttpRequestError)) throw error;
  if (error.kind === "timeout") {
    throw new IntentionAnalysisError("network", "Intention analysis request timed out");
  }
  if (error.kind !== "http") throw error;
  return { ok: false, status: error.status, body: error.payload };
}

function refusal({ status, body }: Reply): IntentionAnalysisError {
  const fields = asFields(body);
  const code = asString(fields?.code);
  // Only capitals, digits and underscores, at most 64 characters and starting with a letter, get
  // into the message, which is later logged. Other text from the server stays out.
  const named = code !== null && /^[A-Z][A-Z0-9_]{0,63}$/.test(code) ? ` (${code})` : "";
  return new IntentionAnalysisError(
    refusalCode(status, code),
    `Intention analysis failed with ${status}${named}`,
    parseRetryDelay(fields?.retryAfterSeconds),
  );
}

/**
 * The code in the body goes before the status: 403 with DAILY_CLASSIFICATION_LIMIT is
 * "daily-limit", while 429 without a code is "rate-limit" and 503 without one is "server".
 */
function refusalCode(status: number, code: string | null): IntentionAnalysisErrorCode {
  if (code === "DAILY_CLASSIFICATION_LIMIT") return "daily-limit";
  if (code === "CLASSIFICATION_CAPACITY_LIMIT") return "capacity-limit";
  return status === 429 || code === "RATE_LIMIT" ? "rate-limit" : "server";
}

/**
 * Turns 120 seconds into 120,000 ms. Zero, negative and unreadable values give null, so callers
 * fall back to their own waits.
 */
function parseRetryDelay(seconds: unknown): number | null {
  const delay = asFinite(seconds);
  return delay !== null && delay > 0 ? delay * 1000 : null;
}

/** Foreign entries are dropped; what remains must answer for every intention exactly once. */
function parseAnswer(
  body: unknown,
  { categories, intentions }: ClassificationRequest,
): Omit<ClassificationAnswer, "authToken"> {
  const fields = asFields(body);
  const resultEntries = asArray(fields?.results);
  const deferredEntries = asArray(fields?.deferredIntentionIds);
  if (!resultEntries || !deferredEntries) {
    throw new IntentionAnalysisError("server", "Intention analysis response is malformed");
  }
  const sentIds = intentions.map(({ id }) => id);
  const categoryIds = categories.map(({ id }) => id);
  const results = resultEntries.flatMap((entry) => {
    const result = asFields(entry);
    const intentionId = asOneOf(result?.intentionId, sentIds);
    const confidence = asFinite(result?.confidence);
    const categoryId = asOneOf(result?.categoryId, categoryIds);
    // asOneOf gives null for an unknown category as well as for a null one, so the raw value is
    // tested again: null passes, an unknown id drops the entry.
    const isValid =
      intentionId !== null &&
      confidence !== null &&
      confidence >= 0 &&
      confidence <= 1 &&
      (categoryId !== null || result?.categoryId === null);
    return isValid ? [{ intentionId, categoryId }] : [];
  });
  const deferredIntentionIds = deferredEntries.flatMap((id) => asOneOf(id, sentIds) ?? []);
  const deferReason = asOneOf(fields?.deferReason, DEFER_REASONS);

  const answered = [...results.map(({ intentionId }) => intentionId), ...deferredIntentionIds];
  // Equal length and as many distinct ids mean that each id occurs once. For "a" and "b", the list
  // a, b, a fails on its length and a, a on the set. The ids sent must differ among themselves, or
  // no answer passes.
  const isComplete = answered.length === sentIds.length && new Set(answered).size === sentIds.length;
  if (!isComplete || (deferredIntentionIds.length > 0 && !deferReason)) {
    throw new IntentionAnalysisError("server", "Intention analysis response is incomplete");
  }
  const retryAfterMs = parseRetryDelay(fields?.retryAfterSeconds);
  return { deferReason, deferredIntentionIds, results, retryAfterMs };
}
