import {
  APP_VERSION,
  BACKEND_ORIGIN,
  CONTENT_API_BASE,
  LEGACY_BACKEND_ORIGIN,
  LEGACY_CONTENT_API_BASE,
} from "@/core/settings";

/** The form of a server's address inside stored keys and cached records: it outlives a move of the server. */
export function persistedApiSource(url: string): string {
  if (url === BACKEND_ORIGIN) return LEGACY_BACKEND_ORIGIN;
  if (url === CONTENT_API_BASE || url.startsWith(`${CONTENT_API_BASE}/`)) {
    return LEGACY_CONTENT_API_BASE + url.slice(CONTENT_API_BASE.length);
  }
  return url;
}

/** Whether a cached record belongs to the server now in use. */
export function sameApiSource(stored: unknown, current: string): boolean {
  return typeof stored === "string" && persistedApiSource(stored) === persistedApiSource(current);
}

export const CLIENT_VERSION_HEADER = "x-vererazu-version";

/** Names the app and its version to the maker's own servers. */
export function clientIdentityHeaders(): Record<string, string> {
  return { "x-vererazu-client": "app", [CLIENT_VERSION_HEADER]: APP_VERSION };
}
