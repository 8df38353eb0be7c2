import { asFields, asString } from "@/core/parse";
import { clientIdentityHeaders } from "@/core/requests/apiSource";
import { HttpRequestError } from "@/core/requests/httpRequestError";
import { requestJson } from "@/core/requests/requestJson";
import { transferTime } from "@/core/requests/transferLimit";
import { accountOrigin } from "./accountOrigin";
import { type AccountSession, parseAccountSession } from "./accountRecords";
import { AccountServiceError } from "./accountServiceError";

const TIME_LIMIT_MS = 30_000;
const REPLY_LIMIT = 8_388_608;
const OWN_HEADERS = /^(?:content-type|authorization)$/i;

/** One request under "/api/account". Every failure is an `AccountServiceError`; nothing is retried. */
export async function accountRequest(
  path: string,
  token: string | null,
  method = "GET",
  body?: unknown,
  headers?: Record<string, string>,
): Promise<unknown> {
  const text = body === undefined ? undefined : JSON.stringify(body);
  return sendAccountRequest(path, token, { method, text, headers });
}

interface Request {
  method: string;
  /** The body, as JSON text. */
  text?: string;
  headers?: Record<string, string>;
  /** In characters. */
  replyLimit?: number;
  /** Of the reply, in bytes, where it may be large. */
  expectedSize?: number;
}

/** An `accountRequest` whose body or reply may be as large as a backup. */
export async function sendAccountRequest(
  path: string,
  token: string | null,
  { method, text, headers: extra = {}, replyLimit = REPLY_LIMIT, expectedSize = 0 }: Request,
): Promise<unknown> {
  const url = `${accountOrigin()}/api/account${path}`;
  const headers = {
    ...clientIdentityHeaders(),
    ...Object.fromEntries(Object.entries(extra).filter(([name]) => !OWN_HEADERS.test(name))),
    "Content-Type": "application/json",
    ...(token && { Authorization: `Bearer ${token}` }),
  };
  const timeLimit = TIME_LIMIT_MS + transferTime(expectedSize);
  try {
    return (await requestJson(url, { method, headers, body: text }, timeLimit, replyLimit)).payload;
  } catch (error) {
    if (!(error instanceof HttpRequestError)) throw new AccountServiceError("connection");
    throw new AccountServiceError(asString(asFields(error.payload)?.code) ?? error.kind, error.status);
  }
}

/** Fails with "invalid-response" for a reply that its parser has refused. */
export function requireReply<T>(parsed: T | null): T {
  if (parsed === null) throw new AccountServiceError("invalid-response");
  return parsed;
}

export function parseSession(reply: unknown): AccountSession {
  return requireReply(parseAccountSession(reply));
}
