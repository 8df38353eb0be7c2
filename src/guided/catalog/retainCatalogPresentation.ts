/*
 * Merges a fresh catalog into the one on screen. An entry stays only if both have it; order and
 * wording come from the screen, everything else from the server.
 */
import type { GuidedContentCatalog } from "./guidedCatalog";

/** A refresh that nobody asked for only takes away: nothing on screen is added, renamed or moved. */
export function retainCatalogPresentation(
  presented: GuidedContentCatalog,
  fresh: GuidedContentCatalog,
): GuidedContentCatalog {
  const freshItems = new Map(fresh.items.map((item) => [item.id, item]));
  const freshCollections = new Set(fresh.collections.map(({ id }) => id));
  // Hidden on either side means hidden, so a newly published surface waits as well.
  const surface = (name: "library" | "meditations") =>
    fresh.surfaces[name] === "hidden" ? "hidden" : presented.surfaces[name];
  return {
    ...fresh,
    surfaces: { library: surface("library"), meditations: surface("meditations") },
    collections: presented.collections.filter(({ id }) => freshCollections.has(id)),
    items: presented.items.flatMap(({ id, title, description, artworkUrl, sortOrder, collectionId }) => {
      const item = freshItems.get(id);
      // Revision, length and media addresses are the fresh ones, so playing and downloading use
      // what the server now offers under the old title.
      return item ? { ...item, title, description, artworkUrl, sortOrder, collectionId } : [];
    }),
  };
}
