/*
 * Finds the lessons that the device itself can serve, either to list their ids or to carry them
 * into a fresh catalog that withholds them in this region. Both uses read the playback records and
 * the stored texts once and then check the lessons side by side.
 */
import {
  type GuidedContentCatalog,
  type GuidedContentItem,
  isPublished,
  mediaTypeOf,
} from "@/guided/catalog/guidedCatalog";
import { restrictToRegion } from "@/guided/catalog/parseGuidedContentCatalog";
import { listStoredLessonDetails } from "@/guided/lesson/storedLessonDetails";
import { playbackRecords } from "@/guided/playback/playbackRecords";
import { findDownload } from "./guidedFiles";

/** Those lessons that can be used without a server: a text lesson by its text, another by its file. */
async function findHeldLessons(items: readonly GuidedContentItem[]): Promise<GuidedContentItem[]> {
  const lessons = items.filter((item) => item.kind === "lesson");
  const [records, hasText] = await Promise.all([playbackRecords.read(), listStoredLessonDetails()]);
  const held = await Promise.all(
    lessons.map((item) =>
      mediaTypeOf(item) === "text" ? hasText(item) : findDownload(item, records.get(item.id)),
    ),
  );
  // `Promise.all` keeps the order, so `held[index]` belongs to the lesson at the same index.
  return lessons.filter((_lesson, index) => held[index]);
}

export async function loadDownloadedLessonIds(catalog: GuidedContentCatalog): Promise<string[]> {
  return (await findHeldLessons(catalog.items)).map(({ id }) => id);
}

/** Who has downloaded a lesson keeps it, with its course, when it leaves their region. */
export async function retainRegionalDownloads(
  fresh: GuidedContentCatalog,
  stored: GuidedContentCatalog | null,
): Promise<GuidedContentCatalog> {
  const withheld = new Set(fresh.unavailableRegionIds);
  // An id that is both withheld and listed counts as offered; otherwise the lesson would be added
  // a second time below.
  for (const { id } of fresh.items) withheld.delete(id);
  if (!stored || !isPublished(fresh, "lesson") || withheld.size === 0) return fresh;

  const lessons = await findHeldLessons(stored.items.filter(({ id }) => withheld.has(id)));
  const missingCourses = new Set(lessons.map(({ collectionId }) => collectionId));
  // A course that the fresh catalog has is taken from there; the stored one fills in just for
  // those it lacks.
  for (const { id } of fresh.collections) missingCourses.delete(id);
  return {
    ...fresh,
    items: [...fresh.items, ...lessons.map((lesson) => restrictToRegion(lesson, true))],
    collections: [...fresh.collections, ...stored.collections.filter(({ id }) => missingCourses.has(id))],
  };
}
