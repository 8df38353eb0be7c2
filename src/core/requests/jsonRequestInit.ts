import { clientIdentityHeaders } from "./apiSource";

/** A request to the backend. A body of `undefined` is none; null is sent. */
export function jsonRequestInit(
  method: string,
  token: string | null,
  body?: unknown,
  headers: Record<string, string> = clientIdentityHeaders(),
): RequestInit {
  return {
    method,
    headers: {
      ...headers,
      "Content-Type": "application/json",
      ...(token !== null && { Authorization: `Bearer ${token}` }),
    },
    body: JSON.stringify(body),
  };
}
