import { asFields, parseJson } from "@/core/parse";
import { deleteSecret, readSecret, writeSecret } from "@/platform/secureStore";
import { accountOrigin } from "./accountOrigin";
import { isSessionToken } from "./accountRecords";

const SESSION_KEY = "account.session.v1";

/** The session's token. One that another server gave is never shown to this one. */
export async function readSession(): Promise<string | null> {
  const stored = asFields(parseJson((await readSecret(SESSION_KEY)) ?? ""));
  try {
    return isSessionToken(stored?.token) && stored.origin === accountOrigin() ? stored.token : null;
  } catch {
    return null;
  }
}

/** Null deletes the session. */
export async function saveSession(token: string | null): Promise<void> {
  if (token === null) await deleteSecret(SESSION_KEY);
  else await writeSecret(SESSION_KEY, JSON.stringify({ origin: accountOrigin(), token }));
}
