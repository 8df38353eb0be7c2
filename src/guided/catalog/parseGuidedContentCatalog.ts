/*
 * Turns untyped JSON into a catalog, copying known fields one by one so that nothing unexpected
 * gets through. The frame is checked first and throws; then each list is cut, parsed entry by
 * entry, freed of nulls and duplicates, and sorted. Text, numbers and addresses go through the
 * small helpers at the end, which correct or blank a value, and the entry parsers decide whether
 * an entry can do without it.
 */
import { clamp } from "@/core/clamp";
import { asArray, asFields, asFinite, asInteger, asOneOf, asServerAddress, type Fields } from "@/core/parse";
import { contentId, contentRevision, contentText, firstOfEachId } from "./contentValues";
import {
  type GuidedContentCatalog,
  type GuidedContentCollection,
  type GuidedContentItem,
  MAX_GUIDED_CONTENT_AUDIO_BYTES,
  MAX_GUIDED_CONTENT_COLLECTIONS,
  MAX_GUIDED_CONTENT_ITEMS,
  type Surface,
} from "./guidedCatalog";
import { parseCourseMetadata, parseLessonMetadata } from "./lessonMetadata";

const LAST_SORT_ORDER = 100_000;
/**
 * One day. Longer lengths are cut down to it, not refused.
 */
const LONGEST_SECONDS = 86_400;

/** For the server's answer and the stored copy alike. A bad course or item is left out; a bad frame throws. */
export function parseGuidedContentCatalog(value: unknown): GuidedContentCatalog {
  const sent = asFields(value);
  const surfaces = asFields(sent?.surfaces);
  if (!sent || !surfaces) throw new Error("Invalid guided content catalog");
  const unavailableRegionIds = parseRegionIds(sent);
  return {
    ...(unavailableRegionIds && { unavailableRegionIds }),
    collections: parseList(sent.collections, MAX_GUIDED_CONTENT_COLLECTIONS, parseCollection),
    items: parseList(sent.items, MAX_GUIDED_CONTENT_ITEMS, parseItem),
    revision: oneLine(sent.revision, 80) || "1",
    surfaces: { library: parseSurface(surfaces.library), meditations: parseSurface(surfaces.meditations) },
  };
}

function parseRegionIds({ schemaVersion, unavailableRegionIds }: Fields): string[] | undefined {
  // Without either field the catalog says nothing of regions, which differs from an empty list:
  // the property is then left out altogether.
  if (schemaVersion === undefined && unavailableRegionIds === undefined) return undefined;
  const ids = asArray(unavailableRegionIds);
  const isKnownSchema = schemaVersion === undefined || schemaVersion === 3;
  // One bad id refuses the whole answer, for skipping it would hide that a lesson was withdrawn.
  if (!isKnownSchema || !ids || ids.length > MAX_GUIDED_CONTENT_ITEMS || !ids.every(isRegionId))
    throw new Error("Invalid regional catalog");
  return [...new Set(ids)];
}

function isRegionId(value: unknown): value is string {
  return typeof value === "string" && /^p-[1-9][0-9]*$/.test(value);
}

function parseSurface(value: unknown): Surface {
  // Anything but the exact word hides the surface, including a missing value.
  return value === "published" ? value : "hidden";
}

function parseList<T extends { id: string; sortOrder: number }>(
  value: unknown,
  most: number,
  parse: (entry: unknown) => T | null,
): T[] {
  // Cut before parsing, so bad entries count towards the limit. A bad first twin becomes null and
  // leaves its id to the next one.
  const records = firstOfEachId((asArray(value) ?? []).slice(0, most).map(parse));
  // Equal orders keep the sequence in which they were sent, as sort is stable. It sorts the new
  // array, not the input.
  return records.sort((a, b) => a.sortOrder - b.sortOrder);
}

export function parseCollection(value: unknown): GuidedContentCollection | null {
  const sent = asFields(value);
  const id = contentId(oneLine(sent?.id, 80));
  const title = oneLine(sent?.title, 160);
  if (!sent || !id || !title) return null;
  // An unreadable course costs the collection only this field.
  const course = parseCourseMetadata(sent.course);
  return {
    id,
    title,
    description: oneLine(sent.description, 600),
    artworkUrl: safeUrl(sent.artworkUrl),
    sortOrder: wholeNumber(sent.sortOrder, LAST_SORT_ORDER),
    ...(course && { course }),
  };
}

export function parseItem(value: unknown): GuidedContentItem | null {
  const sent = asFields(value);
  const id = contentId(oneLine(sent?.id, 80));
  const title = oneLine(sent?.title, 160);
  const revision = contentRevision(oneLine(sent?.revision, 80));
  const kind = asOneOf(sent?.kind, ["lesson", "meditation"] as const);
  if (!sent || !id || !title || !revision || !kind) return null;

  // A lesson without the block is plain audio. One whose block is there but unreadable, null
  // included, is refused, since its kind of media is unknown.
  const hasLesson = kind === "lesson" && sent.lesson !== undefined;
  const lesson = hasLesson ? parseLessonMetadata(sent.lesson) : undefined;
  if (hasLesson && !lesson) return null;
  const mediaType = lesson?.mediaType ?? "audio";
  const durationSeconds = wholeNumber(sent.durationSeconds, LONGEST_SECONDS);
  // Checked after rounding: 0.4 becomes 0 and is refused, 0.5 becomes 1 and passes. A text may
  // have no length.
  if (durationSeconds < 1 && mediaType !== "text") return null;

  // The flag counts for lessons alone; on a meditation it is ignored.
  const isRestricted = kind === "lesson" && sent.regionRestricted === true;
  const audioUrl = safeUrl(sent.audioUrl);
  // The address must fit the media: a film with nothing but an audioUrl has none. Restricted
  // lessons are let through without, as theirs is asked for each time.
  const hasMedia = mediaType === "text" || Boolean(mediaType === "video" ? lesson?.videoUrl : audioUrl);
  if (!isRestricted && !hasMedia) return null;
  const audioBytes = asInteger(sent.audioBytes, 1, MAX_GUIDED_CONTENT_AUDIO_BYTES);
  // A missing or null size means unknown and is fine. One that was sent but cannot be used refuses
  // the item.
  if (audioBytes === null && sent.audioBytes != null) return null;

  const item = {
    id,
    kind,
    title,
    description: oneLine(sent.description, 1000),
    collectionId: contentId(oneLine(sent.collectionId, 80)),
    durationSeconds,
    revision,
    sortOrder: wholeNumber(sent.sortOrder, LAST_SORT_ORDER),
    artworkUrl: safeUrl(sent.artworkUrl),
    audioUrl,
    audioBytes,
    ...(lesson && { lesson }),
  };
  // offlineOnly is read back because the stored copy takes this way too; without it a kept lesson
  // would lose its mark at the next start.
  return isRestricted ? restrictToRegion(item, sent.offlineOnly === true) : item;
}

/**
 * Works on copies and drops both addresses, so the item passed in keeps its own.
 */
export function restrictToRegion(item: GuidedContentItem, offlineOnly: boolean): GuidedContentItem {
  const lesson = item.lesson && { ...item.lesson, videoUrl: null };
  return { ...item, audioUrl: null, ...(lesson && { lesson }), regionRestricted: true, offlineOnly };
}

export function safeUrl(value: unknown): string | null {
  return asServerAddress(value, 2048);
}

function oneLine(value: unknown, limit: number): string {
  // Runs of blanks shrink to one before the cut, so they don't use up the limit.
  return typeof value === "string" ? contentText(value.replace(/\s+/g, " "), limit) : "";
}

function wholeNumber(value: unknown, most: number): number {
  // Missing or unusable numbers count as 0, 2.5 becomes 3 and -1 becomes 0.
  return clamp(Math.round(asFinite(value) ?? 0), 0, most);
}
