/*
 * Talks to the outside for the update store: it builds the address, fetches and parses the policy,
 * and opens the store listing. Failures are thrown to the caller and not handled here.
 */
import { asUrl, isServerUrl } from "@/core/parse";
import { clientIdentityHeaders } from "@/core/requests/apiSource";
import { requestJson } from "@/core/requests/requestJson";
import { CONTENT_API_BASE } from "@/core/settings";
import type { StorePlatform } from "@/platform/installedApp";
import { openOutside } from "@/settings/frame/openOutside";
import { type AppUpdate, parseAppUpdate } from "./appUpdatePolicy";
import { isAppStoreUrl } from "./isAppStoreUrl";

const REQUEST_LIMIT_MS = 12_000;

/** Null without a content server, or with an address that is none. */
export function appUpdateApiUrl(): string | null {
  const root = asUrl(CONTENT_API_BASE);
  // The path is added to the base as plain text, so a base ending in "?a=1" would swallow it into
  // the query.
  if (!isServerUrl(root) || root.username || root.password || root.search || root.hash) return null;
  return `${CONTENT_API_BASE}/app-updates`;
}

export async function fetchAppUpdate(
  url: string,
  platform: StorePlatform,
  signal: AbortSignal,
): Promise<AppUpdate | null> {
  const headers = { ...clientIdentityHeaders(), Accept: "application/json" };
  const { payload } = await requestJson(url, { headers, signal }, REQUEST_LIMIT_MS);
  return parseAppUpdate(payload, platform);
}

export async function openAppUpdateStore(storeUrl: string, platform: StorePlatform): Promise<void> {
  // Checked again right before opening, whatever was checked when the policy was parsed.
  if (!isAppStoreUrl(storeUrl, platform)) throw new Error("Invalid app store URL");
  await openOutside(storeUrl);
}
