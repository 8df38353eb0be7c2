export type MediaType = "audio" | "video" | "text";
export type Surface = "published" | "hidden";

export interface CourseMetadata {
  version: 1;
  topic: string;
  level: string;
  instructor: string;
  outcomes: string;
  prerequisites: string;
  units: { id: string; title: string }[];
}

export interface LessonMetadata {
  version: 1;
  mediaType: MediaType;
  unitId: string | null;
  videoUrl: string | null;
  videoBytes: number | null;
}

/** A course. */
export interface GuidedContentCollection {
  id: string;
  title: string;
  description: string;
  artworkUrl: string | null;
  sortOrder: number;
  course?: CourseMetadata;
}

export interface GuidedContentItem {
  id: string;
  kind: "lesson" | "meditation";
  title: string;
  description: string;
  collectionId: string | null;
  durationSeconds: number;
  /** Another revision means other media and another text. */
  revision: string;
  sortOrder: number;
  artworkUrl: string | null;
  audioUrl: string | null;
  audioBytes: number | null;
  lesson?: LessonMetadata;
  /** The catalog has no address for its media: the server is asked each time. */
  regionRestricted?: true;
  /** Withdrawn from the user's region, and here only because it is on the device. */
  offlineOnly?: boolean;
}

export interface GuidedContentCatalog {
  unavailableRegionIds?: string[];
  collections: GuidedContentCollection[];
  items: GuidedContentItem[];
  revision: string;
  surfaces: { library: Surface; meditations: Surface };
}

export const MAX_GUIDED_CONTENT_COLLECTIONS = 100;
export const MAX_GUIDED_CONTENT_ITEMS = 500;
export const MAX_GUIDED_CONTENT_AUDIO_BYTES = 256 * 1024 * 1024;
export const MAX_GUIDED_CONTENT_VIDEO_BYTES = 1024 * 1024 * 1024;

export const EMPTY_GUIDED_CONTENT_CATALOG: GuidedContentCatalog = {
  collections: [],
  items: [],
  revision: "empty",
  surfaces: { library: "hidden", meditations: "hidden" },
};

export function mediaTypeOf(item: GuidedContentItem): MediaType {
  return item.lesson?.mediaType ?? "audio";
}

/** The size of the item's file, where the server tells it. */
export function contentMediaBytes(item: GuidedContentItem): number | null {
  return item.lesson?.mediaType === "video" ? item.lesson.videoBytes : item.audioBytes;
}

export function isPublished({ surfaces }: GuidedContentCatalog, kind: GuidedContentItem["kind"]): boolean {
  return surfaces[kind === "lesson" ? "library" : "meditations"] === "published";
}

export function findItem(catalog: GuidedContentCatalog, id: unknown): GuidedContentItem | undefined {
  return catalog.items.find((item) => item.id === id);
}

/** Whether the catalog still offers the item just as the app holds it. */
export function isContentAvailable(catalog: GuidedContentCatalog, item: GuidedContentItem | undefined) {
  if (!item || !isPublished(catalog, item.kind)) return false;
  const twin = findItem(catalog, item.id);
  return (
    twin?.revision === item.revision &&
    twin.kind === item.kind &&
    twin.lesson?.mediaType === item.lesson?.mediaType
  );
}
