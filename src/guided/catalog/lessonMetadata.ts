/*
 * Reads the course and lesson blocks nested in catalog records. Both parsers answer undefined for
 * any version but 1, and the caller decides what that means: a collection merely loses its course,
 * while an item is dropped.
 */
import { asArray, asFields, asInteger, asOneOf } from "@/core/parse";
import { contentId, contentText, contentUrl, firstOfEachId } from "./contentValues";
import { type CourseMetadata, type LessonMetadata, MAX_GUIDED_CONTENT_VIDEO_BYTES } from "./guidedCatalog";

/**
 * Counted before parsing, so unusable units use up places too.
 */
const MOST_UNITS = 100;

export function parseCourseMetadata(value: unknown): CourseMetadata | undefined {
  const sent = asFields(value);
  if (sent?.version !== 1) return undefined;
  return {
    version: 1,
    topic: contentText(sent.topic, 80),
    level: contentText(sent.level, 80),
    instructor: contentText(sent.instructor),
    outcomes: contentText(sent.outcomes, 3000),
    prerequisites: contentText(sent.prerequisites, 1500),
    units: firstOfEachId((asArray(sent.units) ?? []).slice(0, MOST_UNITS).map(parseUnit)),
  };
}

function parseUnit(value: unknown) {
  const sent = asFields(value);
  const id = contentId(sent?.id);
  const title = contentText(sent?.title);
  return id && title ? { id, title } : null;
}

/**
 * An unusable address or size becomes null here and does not fail the block. Whether a film may
 * lack its address is for parseItem to decide.
 */
export function parseLessonMetadata(value: unknown): LessonMetadata | undefined {
  const sent = asFields(value);
  const mediaType = asOneOf(sent?.mediaType, ["audio", "video", "text"] as const);
  if (sent?.version !== 1 || !mediaType) return undefined;
  return {
    version: 1,
    mediaType,
    unitId: contentId(sent.unitId),
    videoUrl: contentUrl(sent.videoUrl),
    videoBytes: asInteger(sent.videoBytes, 1, MAX_GUIDED_CONTENT_VIDEO_BYTES),
  };
}
