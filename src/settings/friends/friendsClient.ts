/*
 * Fetches the friends catalog from the content server, keeps a copy of it in storage and opens a
 * friend's link. Fetching, reading and saving run through the same parser, so a caller gets a
 * checked catalog, null or an error. The copy is stored with the source it came from and is used
 * only for that source.
 */
import { asFields, asServerAddress, type Fields } from "@/core/parse";
import { persistedApiSource, sameApiSource } from "@/core/requests/apiSource";
import { HttpRequestError } from "@/core/requests/httpRequestError";
import { requestJson } from "@/core/requests/requestJson";
import { CONTENT_API_BASE } from "@/core/settings";
import { createRecord } from "@/core/storage/record";
import { openOutside } from "@/settings/frame/openOutside";
import { type FriendLink, type FriendsCatalog, isFriendLink, parseFriendsCatalog } from "./friendsCatalog";

const REQUEST_LIMIT_MS = 15_000;

/** Null without a content server. */
export function getFriendsApiUrl(): string | null {
  return asServerAddress(CONTENT_API_BASE) && `${CONTENT_API_BASE}/friends`;
}

export async function fetchFriendsCatalog(apiUrl: string, signal: AbortSignal): Promise<FriendsCatalog> {
  const request = { cache: "no-store", headers: { Accept: "application/json" }, signal } as const;
  try {
    // The time in the address keeps every cache on the way from answering.
    const { payload } = await requestJson(`${apiUrl}?_request=${Date.now()}`, request, REQUEST_LIMIT_MS);
    return parseFriendsCatalog(payload);
  } catch (error) {
    // Only an HTTP refusal is reworded with its status; anything else, such as a catalog that does
    // not parse, is passed on as it came.
    const isRefusal = error instanceof HttpRequestError && error.kind === "http";
    throw isRefusal ? new Error(`Friends request failed: ${error.status}`) : error;
  }
}

const cache = createRecord<Fields>({
  key: "@vererazu/friends/catalog-v1",
  empty: () => ({}),
  parse: asFields,
});

/** Null for whatever cannot be used. */
export async function readFriendsCatalog(apiUrl: string): Promise<FriendsCatalog | null> {
  try {
    const { source, catalog } = await cache.read();
    // A copy that no longer meets the parser's rules throws here and ends as null.
    return sameApiSource(source, apiUrl) ? parseFriendsCatalog(catalog) : null;
  } catch {
    return null;
  }
}

export async function saveFriendsCatalog(apiUrl: string, catalog: FriendsCatalog): Promise<void> {
  // A switched-off catalog is saved with no friends and so replaces the list stored before it.
  await cache.write({ source: persistedApiSource(apiUrl), catalog: parseFriendsCatalog(catalog) });
}

export async function openFriendLink(link: FriendLink): Promise<void> {
  if (!isFriendLink(link)) throw new Error("Invalid social link");
  await openOutside(link.url);
}
