/*
 * Lets a destination pass only if the freshly loaded guided catalog has it; the others, such as a
 * link, pass without a request. The library and the meditations must also have their tab drawn
 * before the promise resolves.
 */
import type { Destination } from "@/campaigns/records/campaign";
import { findItem, isPublished } from "@/guided/catalog/guidedCatalog";
import type { CatalogView } from "@/guided/guidedViews";
import { waitForGuidedTab } from "./guidedTabs";

export type RefreshCatalog = CatalogView["refreshCatalog"];

/** Rejects when the destination is guided content that the server does not offer now. */
export async function checkDestination(
  { type, value }: Destination,
  refreshCatalog: RefreshCatalog,
): Promise<void> {
  if (type === "course") {
    const catalog = await refreshCatalog();
    // A collection without a single lesson counts as not offered, even when it is listed.
    const isOffered =
      isPublished(catalog, "lesson") &&
      catalog.collections.some(({ id }) => id === value) &&
      catalog.items.some(({ kind, collectionId }) => kind === "lesson" && collectionId === value);
    if (!isOffered) throw new Error("Course unavailable");
  } else if (type === "content") {
    const catalog = await refreshCatalog();
    const item = findItem(catalog, value);
    if (!item || !isPublished(catalog, item.kind)) throw new Error("Content unavailable");
  } else if (type === "screen" && (value === "library" || value === "meditations")) {
    const catalog = await refreshCatalog();
    const kind = value === "library" ? "lesson" : "meditation";
    if (!isPublished(catalog, kind) || !catalog.items.some((item) => item.kind === kind))
      throw new Error("Screen unavailable");
    // Comes after the refresh, since it is the refreshed catalog that can bring the tab; the wait
    // rejects after 3 seconds.
    await waitForGuidedTab(value);
  }
}
