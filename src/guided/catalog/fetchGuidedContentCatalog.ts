/*
 * Asks the content server for the catalog and passes its JSON through the parser, so callers get a
 * checked catalog or a rejection. A missing base address, an error status and a malformed answer
 * all reject.
 */
import { fetchWithin } from "@/core/requests/transferLimit";
import { CONTENT_API_BASE } from "@/core/settings";
import type { GuidedContentCatalog } from "./guidedCatalog";
import { parseGuidedContentCatalog } from "./parseGuidedContentCatalog";

export const GUIDED_REQUEST_TIMEOUT_MS = 15_000;

export async function fetchGuidedContentCatalog(): Promise<GuidedContentCatalog> {
  if (!CONTENT_API_BASE) throw new Error("Guided content request failed: no server");
  // The time makes each address differ, so a cache on the way cannot answer with an older catalog.
  const address = `${CONTENT_API_BASE}/catalog?_request=${Date.now()}&schema=2&availability=1`;
  const init: RequestInit = { headers: { Accept: "application/json" }, cache: "no-store" };
  return fetchWithin(GUIDED_REQUEST_TIMEOUT_MS, address, init, async (response) => {
    if (!response.ok) throw new Error(`Guided content request failed: ${response.status}`);
    return parseGuidedContentCatalog(await response.json());
  });
}
