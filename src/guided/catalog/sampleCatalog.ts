/*
 * Builds valid records with plain defaults, over which the caller's fields are laid last. Lessons
 * are made from meditations, and catalogOf puts the items into a published frame whose one
 * collection is the course those lessons name.
 */
import type { GuidedContentCatalog, GuidedContentItem, MediaType } from "./guidedCatalog";

// Records for the tests of this feature.

export function meditation(id: string, fields: Partial<GuidedContentItem> = {}): GuidedContentItem {
  return {
    id,
    kind: "meditation",
    title: `title of ${id}`,
    description: "",
    collectionId: null,
    durationSeconds: 600,
    revision: "r1",
    sortOrder: 0,
    artworkUrl: null,
    audioUrl: `https://media.test/${id}.mp3`,
    audioBytes: null,
    ...fields,
  };
}

/**
 * The audioUrl of the meditation stays for films and texts too, unless the caller overrides it. A
 * lesson among the fields replaces the built metadata as a whole.
 */
export function lesson(
  id: string,
  mediaType: MediaType,
  { unitId = null, ...fields }: Partial<GuidedContentItem> & { unitId?: string | null } = {},
): GuidedContentItem {
  const videoUrl = mediaType === "video" ? `https://media.test/${id}.mp4` : null;
  const metadata = { version: 1, mediaType, unitId, videoUrl, videoBytes: null } as const;
  return meditation(id, { kind: "lesson", collectionId: "course", lesson: metadata, ...fields });
}

/**
 * Items are taken as given, neither sorted nor checked. Overriding surfaces means giving both, as
 * the object is replaced, not merged.
 */
export function catalogOf(
  items: GuidedContentItem[],
  fields: Partial<GuidedContentCatalog> = {},
): GuidedContentCatalog {
  return {
    collections: [{ id: "course", title: "course", description: "", artworkUrl: null, sortOrder: 0 }],
    items,
    revision: "1",
    surfaces: { library: "published", meditations: "published" },
    ...fields,
  };
}

/** What passes for a recording. */
export const RECORDING = "ID3 and then the sound";
