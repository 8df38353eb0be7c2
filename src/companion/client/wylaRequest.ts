/*
 * Sends requests to the companion's service and turns their outcome into fields or a `WylaError`.
 * `wylaRequest` checks the wallet where needed, and `send` adds address and headers; a failed
 * exchange goes through `toWylaError`, which asks `failureCode` for the code and `refusalDetails`
 * for the extras. The streaming client makes its own fetch but shares `wylaUrl` and
 * `refusalDetails`.
 */
import { allowanceRefusal } from "@/companion/wallet/allowance";
import { asFields, asInteger, asString, type Fields } from "@/core/parse";
import { backendBase } from "@/core/requests/backendBase";
import { HttpRequestError } from "@/core/requests/httpRequestError";
import { jsonRequestInit } from "@/core/requests/jsonRequestInit";
import { requestJson } from "@/core/requests/requestJson";
import { walletAccessAllowed } from "./storedIdentity";
import { WylaError, type WylaErrorDetails } from "./wylaError";
import { wylaHeaders } from "./wylaHeaders";

type Method = "GET" | "POST" | "DELETE";

const TIME_LIMIT_MS = 30_000;

/** Fails with a `WylaError`; it never retries. What may cost something leaves only with the right wallet's token. */
export async function wylaRequest(
  path: string,
  token: string | null,
  method: Method = "GET",
  body?: unknown,
  timeoutMs = TIME_LIMIT_MS,
): Promise<Fields> {
  // A POST without a token asks for a new identity and has nothing to compare. Reading stays open
  // to other tokens, as `recoverIdentity` looks up a wallet before its token is stored.
  if (method === "POST" && token !== null && !(await walletAccessAllowed(token))) {
    throw new WylaError("identity");
  }
  return send(path, token, method, body, timeoutMs);
}

/** Sent while the guest's wallet is no longer the one in use, and so without that check. */
export function mergeGuestWallet(guestToken: string, targetToken: string): Promise<Fields> {
  return send("/wallet/merge", guestToken, "POST", { target: targetToken }, TIME_LIMIT_MS);
}

export function wylaUrl(path: string): string {
  const base = backendBase();
  if (!base) throw new WylaError("unavailable");
  return `${base}/api/smart-wyla${path}`;
}

async function send(path: string, token: string | null, method: Method, body: unknown, timeoutMs: number) {
  // Outside the `try`, or its "unavailable" would be swallowed there and come out as "connection".
  const url = wylaUrl(path);
  try {
    const { payload } = await requestJson(
      url,
      jsonRequestInit(method, token, body, wylaHeaders()),
      timeoutMs,
    );
    // A payload that is no object gives empty fields; a null one falls through to the "connection"
    // error below, as does any error that is no `HttpRequestError`.
    if (payload !== null) return asFields(payload) ?? {};
  } catch (error) {
    if (error instanceof HttpRequestError) throw toWylaError(error);
  }
  throw new WylaError("connection", true);
}

function toWylaError(error: HttpRequestError): WylaError {
  const { status, kind, retryAfterMs, payload } = error;
  const needed = asInteger(asFields(payload)?.needed, 1, 1_000_000);
  const retryable = [0, 408, 429].includes(status) || status >= 500;
  const details = { status, kind, retryAfterMs, ...refusalDetails(payload), ...(needed && { needed }) };
  return new WylaError(failureCode(error), retryable, details);
}

/**
 * The order decides: 426 wins over the body's code, and that code over the names given here.
 * Without a code, 408 gives "timeout" and 503 "unavailable".
 */
function failureCode({ status, kind, payload }: HttpRequestError): string {
  if (status === 426) return "update";
  const code = asString(asFields(payload)?.code);
  if (code !== null) return code;
  if (kind === "network") return "connection";
  return kind === "timeout" || status === 408 ? "timeout" : "unavailable";
}

/**
 * Leaves out a key that has no usable value, so that spreading the result adds no undefined
 * fields.
 */
export function refusalDetails(body: unknown): Pick<WylaErrorDetails, "aiCode" | "refusal"> {
  const aiCode = asString(asFields(body)?.aiCode) ?? "";
  const refusal = allowanceRefusal(body);
  return {
    ...(/^[a-z_]{1,32}$/.test(aiCode) && { aiCode }),
    ...(Object.keys(refusal).length > 0 && { refusal }),
  };
}
