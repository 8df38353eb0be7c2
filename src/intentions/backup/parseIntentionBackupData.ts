/*
 * Turns unknown data into the intentions of a backup in the current form, or into null with the
 * places of the faults. The lists are read one after another, each by a parser for its kind of
 * entry; what concerns several lists, such as equal tag names or paths that sessions name, is
 * settled afterwards. The entry parsers mend small things, such as times in the wrong order, and
 * answer null for the rest. Creating a backup runs the same check, so a rule made stricter here
 * can also stop new backups.
 */
import { asArray, asBoolean, asFields, asInteger, asOneOf, asString, type Fields } from "@/core/parse";
import type { DefaultCategoryOverride, IntentionBackupData } from "@/intentions/records/backup";
import {
  CATEGORY_NAME_MAX_LENGTH,
  categoryNameKey,
  DEFAULT_INTENTION_CATEGORIES,
  FREE_FOCUS_CATEGORY_ID,
  type IntentionCategory,
  isValidCategoryName,
  MANAGEABLE_DEFAULT_INTENTION_CATEGORIES,
  normalizeCategoryName,
  USER_CATEGORY_LIMIT,
} from "@/intentions/records/categories";
import {
  ID_MAX_LENGTH,
  INTENTION_TEXT_MAX_LENGTH,
  MAX_SECONDS,
  NEXT_STEP_MAX_LENGTH,
  TAXONOMY_KEY_MAX_LENGTH,
  TITLE_MAX_LENGTH,
} from "@/intentions/records/limits";
import { createIntentionPathId, type IntentionPath } from "@/intentions/records/path";
import {
  ANALYSIS_STATUSES,
  type CalmActivity,
  CLASSIFICATION_SOURCES,
  deriveCompletedRoundCount,
  type IntentionSessionRecord,
  SESSION_KINDS,
} from "@/intentions/records/session";
import { parseSessionTitles } from "./sessionTitles";

type Report = (issue: string) => void;

const VERSIONS = [1, 2, 3, 4, 5, 6];
/**
 * Holds for each list of records by itself, not for their sum.
 */
const RECORD_LIMIT = 100_000;
/** The last millisecond of the year 9999. */
const MAX_TIME = 253_402_300_799_999;

/**
 * Reads the intentions of a backup of any version. One bad entry refuses the whole, and its
 * place is reported: a backup is restored completely or not at all.
 */
export function parseIntentionBackupData(
  value: unknown,
  report: Report = () => undefined,
): IntentionBackupData | null {
  const fields = asFields(value);
  if (!fields) return refuse(report, "shape");
  // The first files had no version field, so a missing one means 1. One that is not in the list,
  // such as 7, refuses the backup.
  const version = fields.version === undefined ? 1 : asOneOf(fields.version, VERSIONS);
  if (version === null) return refuse(report, "version");

  // Puts the name of the list before the place within it: "sessions" and "[1].duplicate-id" give
  // "sessions[1].duplicate-id".
  const list = <T>(
    name: string,
    limit: number,
    parse: (entry: unknown) => T | null,
    keyOf: (entry: T) => string,
  ) => parseUniqueArray(fields[name], limit, parse, keyOf, (issue) => report(name + issue));
  const byId = (entry: { id: string }) => entry.id;
  // Every list is read, so that one attempt names the first fault of each.
  const categories = list("categories", USER_CATEGORY_LIMIT, parseCategory, byId);
  // Before version 4 the field is not looked at, whatever it holds. From then on it must be there,
  // and a missing one is reported.
  const defaultCategoryOverrides =
    version < 4
      ? []
      : list(
          "defaultCategoryOverrides",
          MANAGEABLE_DEFAULT_INTENTION_CATEGORIES.length,
          parseDefaultCategoryOverride,
          (override) => override.categoryId,
        );
  const sessions = list("sessions", RECORD_LIMIT, parseSession, byId);
  const calmActivities = list("calmActivities", RECORD_LIMIT, parseCalmActivity, byId);
  // Paths may be missing in any version, because they can be made from the sessions. Sessions and
  // calm activities have to be there, even if empty.
  const paths = fields.paths === undefined ? [] : list("paths", RECORD_LIMIT, parsePath, byId);
  if (!categories || !defaultCategoryOverrides || !sessions || !calmActivities || !paths) return null;

  // Comes after the null check since it needs both lists whole.
  if (hasNameClash(categories, defaultCategoryOverrides)) {
    return refuse(report, "defaultCategoryOverrides.duplicate-name");
  }
  const sessionTitles = parseSessionTitles(fields.sessionTitles, sessions);
  // The result has the current version whatever was read, so callers deal with one form. The
  // titles are left out when there are none.
  return {
    calmActivities,
    categories,
    defaultCategoryOverrides,
    paths: completePaths(version < 3 ? paths.map(withoutEmptyContinuation) : paths, sessions),
    sessions,
    ...(sessionTitles.length > 0 && { sessionTitles }),
    version: 6,
  };
}

/**
 * Answers null so that a caller can report and give up in one statement.
 */
function refuse(report: Report, issue: string): null {
  report(issue);
  return null;
}

/**
 * Reads a list up to its first fault and reports that one place. An empty list is fine, and so is
 * one of exactly `limit` entries: with a limit of 10, the eleventh refuses it.
 */
export function parseUniqueArray<T>(
  value: unknown,
  limit: number,
  parseEntry: (entry: unknown) => T | null,
  keyOf: (entry: T) => string,
  report: Report,
): T[] | null {
  const entries = asArray(value);
  // The length is checked before any entry is parsed, so an oversized list costs no work.
  if (!entries || entries.length > limit) return refuse(report, ".shape-or-count");
  const keys = new Set<string>();
  const parsed: T[] = [];
  for (const [index, entry] of entries.entries()) {
    const result = parseEntry(entry);
    if (result === null) return refuse(report, `[${index}]`);
    // The key is taken from the parsed entry, which has its id already checked.
    const key = keyOf(result);
    if (keys.has(key)) return refuse(report, `[${index}].duplicate-id`);
    keys.add(key);
    parsed.push(result);
  }
  return parsed;
}

/**
 * Compares by name key, so "Physics" as an own tag and "physics" as a built-in one clash.
 * Overrides are also compared with each other, as each adds its key to the set.
 */
function hasNameClash(
  categories: readonly IntentionCategory[],
  overrides: readonly DefaultCategoryOverride[],
): boolean {
  const keys = new Set(categories.map((category) => categoryNameKey(category.name)));
  // A deleted tag does not occupy its name, so another may bear it.
  return overrides
    .filter((override) => !override.deleted)
    .some((override) => {
      const key = categoryNameKey(override.name);
      if (keys.has(key)) return true;
      keys.add(key);
      return false;
    });
}

/** In the first versions a path was "ongoing" before the user had decided anything. */
function withoutEmptyContinuation(path: IntentionPath): IntentionPath {
  // A blank next step has become null in parsePath by now, so null covers both.
  return path.status === "ongoing" && path.nextStep === null ? { ...path, status: "undecided" } : path;
}

/** Drops paths without sessions and makes those that sessions name but the backup lacks. */
function completePaths(
  paths: readonly IntentionPath[],
  sessions: readonly IntentionSessionRecord[],
): IntentionPath[] {
  // May hold null from sessions without a path, which does no harm because a path's id is a
  // string.
  const named = new Set(sessions.map((session) => session.intentionPathId));
  // A map keeps the order of insertion: the paths of the backup stay in their order, and the made
  // ones follow in the order of the sessions.
  const complete = new Map(paths.filter((path) => named.has(path.id)).map((path) => [path.id, path]));
  for (const session of sessions) {
    const id = session.intentionPathId;
    // The path may come from the backup or from an earlier session. Among several sessions of a
    // missing path, the first therefore gives the title and the times.
    if (id === null || complete.has(id)) continue;
    // The title cannot be blank here: parseSession gives a path id just to focus sessions with
    // some text.
    complete.set(id, {
      categoryId: session.categoryId,
      completedAt: null,
      createdAt: session.startedAt,
      id,
      nextStep: null,
      status: "undecided",
      title: session.originalText.trim(),
      updatedAt: session.endedAt ?? session.startedAt,
    });
  }
  return [...complete.values()];
}

/** The category that restored sessions fall back to. */
export function resolveBackupFallbackCategoryId(categories: readonly IntentionCategory[]): string | null {
  // Free focus must stay among the default categories, as the assertion rests on it.
  const builtIn = DEFAULT_INTENTION_CATEGORIES.find(({ id }) => id === FREE_FOCUS_CATEGORY_ID)!;
  // Looks for the id first, then for the same name, then takes the first category there is. Null
  // comes back for an empty list alone.
  const fallback =
    categories.find(({ id }) => id === builtIn.id) ??
    categories.find(({ name }) => categoryNameKey(name) === categoryNameKey(builtIn.name)) ??
    categories[0];
  return fallback?.id ?? null;
}

/**
 * Both bounds are included. The length is that of the text as given, spaces and all; trimming is
 * left to the caller.
 */
function asText(value: unknown, least: number, most: number): string | null {
  const text = asString(value);
  return text !== null && text.length >= least && text.length <= most ? text : null;
}

function asId(value: unknown): string | null {
  const text = asText(value, 1, ID_MAX_LENGTH);
  // eslint-disable-next-line no-control-regex
  return text !== null && !/[\u0000-\u001f\u007f]/.test(text) ? text : null;
}

/**
 * NaN fails both comparisons and Infinity the upper one. Fractions of a millisecond are let
 * through.
 */
function asTime(value: unknown): number | null {
  return typeof value === "number" && value >= 0 && value <= MAX_TIME ? value : null;
}

/**
 * Takes six hex digits in either case and leaves them as written; "red" and the short form "#abc"
 * give null.
 */
function asColor(value: unknown): string | null {
  const text = asString(value);
  return text !== null && /^#[0-9a-f]{6}$/i.test(text) ? text : null;
}

/** All fields were recognised. */
function isComplete<T extends object>(entry: { [Key in keyof T]: T[Key] | null }): entry is T {
  // Looks for null and nothing else, so a field parser has to answer null for a fault: undefined
  // would pass unnoticed.
  return !Object.values(entry).includes(null);
}

export function parseCategory(value: unknown): IntentionCategory | null {
  const fields = asFields(value);
  // A value that is no object needs no check of its own: its fields are read as undefined, and the
  // missing id and name refuse it. A name of spaces is trimmed to nothing and becomes null.
  const category = {
    color: asColor(fields?.color),
    createdAt: asTime(fields?.createdAt),
    id: asId(fields?.id),
    name: asText(fields?.name, 1, CATEGORY_NAME_MAX_LENGTH)?.trim() || null,
    source: asOneOf(fields?.source, ["manual"] as const),
  };
  return isComplete<IntentionCategory>(category) ? category : null;
}

export function parseDefaultCategoryOverride(value: unknown): DefaultCategoryOverride | null {
  const fields = asFields(value);
  // An unknown id refuses the override, and with it the backup, so a tag taken off the manageable
  // list would make older files unreadable.
  const builtIn = MANAGEABLE_DEFAULT_INTENTION_CATEGORIES.find(({ id }) => id === fields?.categoryId);
  const deleted = asBoolean(fields?.deleted);
  const name = asString(fields?.name);
  if (!builtIn || deleted === null || name === null || !isValidCategoryName(name)) return null;
  // A bad colour is replaced by the built-in one; a bad name or a missing deleted flag has refused
  // the entry before this.
  return {
    categoryId: builtIn.id,
    color: asColor(fields?.color) ?? builtIn.color,
    deleted,
    name: normalizeCategoryName(name),
  };
}

export function parseSession(value: unknown): IntentionSessionRecord | null {
  const fields = asFields(value);
  if (!fields) return null;
  const seconds = (field: unknown, least = 0) => asInteger(field, least, MAX_SECONDS);
  // Zero is refused here, as a session without time spent is not one to restore.
  const actualDurationSeconds = seconds(fields.actualDurationSeconds, 1);
  const kind = asOneOf(fields.kind, SESSION_KINDS);
  // A running session has neither status, so it cannot come in through a backup.
  const status = asOneOf(fields.status, ["abandoned", "completed"] as const);
  // Every field is tried before the verdict, and a null in any of them refuses the session. The
  // round count is derived when absent, provided that the duration, kind and status were read;
  // otherwise the session is refused on their account anyway. The offset and the skipped flag have
  // defaults for files without them.
  const required = {
    actualDurationSeconds,
    analysisStatus: asOneOf(fields.analysisStatus, ANALYSIS_STATUSES),
    categoryId: asId(fields.categoryId),
    classificationSource: asOneOf(fields.classificationSource, CLASSIFICATION_SOURCES),
    completedFocusRoundCount:
      isAbsent(fields.completedFocusRoundCount) && actualDurationSeconds && kind && status
        ? deriveCompletedRoundCount({ actualDurationSeconds, kind, status })
        : seconds(fields.completedFocusRoundCount),
    completedFocusSeconds: seconds(fields.completedFocusSeconds),
    currentFocusRoundSeconds: seconds(fields.currentFocusRoundSeconds),
    focusRoundProgressOffsetSeconds: seconds(fields.focusRoundProgressOffsetSeconds ?? 0),
    hasSkippedFocusRound: asBoolean(fields.hasSkippedFocusRound ?? false),
    id: asId(fields.id),
    kind,
    originalText: asText(fields.originalText, 0, INTENTION_TEXT_MAX_LENGTH),
    plannedDurationSeconds: seconds(fields.plannedDurationSeconds),
    startedAt: asTime(fields.startedAt),
    status,
  };
  const endedAt = optional(fields.endedAt, asTime);
  const classificationUpdatedAt = optional(fields.classificationUpdatedAt, asTime);
  const classificationTaxonomyKey = optional(fields.classificationTaxonomyKey, (text) =>
    asText(text, 0, TAXONOMY_KEY_MAX_LENGTH),
  );
  const pathId = optional(fields.intentionPathId, asId);
  // Null is a proper value for these four, so a fault shows as undefined and needs its own
  // comparison.
  if (
    !isComplete<Omit<IntentionSessionRecord, OptionalField>>(required) ||
    endedAt === undefined ||
    classificationUpdatedAt === undefined ||
    classificationTaxonomyKey === undefined ||
    pathId === undefined
  ) {
    return null;
  }
  // Files of older apps lack it. Whether there is such a day is looked at when it is stored.
  const localDay = asText(fields.localDay, 10, 10);
  // A path id on a meditation or on a session without text is dropped rather than treated as a
  // fault.
  const belongsToPath = required.kind === "focus" && required.originalText.trim() !== "";
  // An end before the start is lifted to the start, so durations by the clock are never negative.
  // A focus session with text but no path id gets one made from its own id. A local day of the
  // wrong length is just left out.
  return {
    ...required,
    classificationTaxonomyKey,
    classificationUpdatedAt,
    endedAt: endedAt === null ? null : Math.max(endedAt, required.startedAt),
    intentionPathId: belongsToPath ? (pathId ?? createIntentionPathId(required.id)) : null,
    ...(localDay && { localDay }),
  };
}

/**
 * The fields that may be null or missing. They are kept out of the isComplete check, which would
 * take a null for a fault.
 */
type OptionalField =
  | "classificationTaxonomyKey"
  | "classificationUpdatedAt"
  | "endedAt"
  | "intentionPathId"
  | "localDay";

function isAbsent(value: unknown): value is null | undefined {
  return value === null || value === undefined;
}

/** Null when absent, undefined when it is there and wrong. */
function optional<T>(value: unknown, parse: (value: unknown) => T | null): T | null | undefined {
  // An empty path id is there but wrong: asId answers null, which becomes undefined here, and the
  // session is refused. A missing one stays null, and the session is kept.
  return isAbsent(value) ? null : (parse(value) ?? undefined);
}

export function parsePath(value: unknown): IntentionPath | null {
  // Anything that is no object is read as an empty one, whose missing fields then refuse it.
  const fields: Fields = asFields(value) ?? {};
  const required = {
    categoryId: asId(fields.categoryId),
    createdAt: asTime(fields.createdAt),
    id: asId(fields.id),
    status: asOneOf(fields.status, ["ongoing", "completed", "undecided"] as const),
    title: asText(fields.title, 1, INTENTION_TEXT_MAX_LENGTH)?.trim() || null,
    updatedAt: asTime(fields.updatedAt),
  };
  const nextStep = optional(fields.nextStep, (text) => asText(text, 0, NEXT_STEP_MAX_LENGTH));
  if (!isComplete<Omit<IntentionPath, "completedAt" | "nextStep">>(required) || nextStep === undefined) {
    return null;
  }
  // The time of completion counts for a completed path alone, which must have it. For the other
  // statuses it is set to null, whatever the backup says.
  const completedAt = required.status === "completed" ? asTime(fields.completedAt) : null;
  if (required.status === "completed" && completedAt === null) return null;
  // No time may lie before the creation: created at 5 and changed at 1 becomes changed at 5. A
  // next step of spaces turns into null, so later code has one form of "none" to check.
  return {
    ...required,
    completedAt: completedAt === null ? null : Math.max(completedAt, required.createdAt),
    nextStep: nextStep?.trim() || null,
    updatedAt: Math.max(required.updatedAt, required.createdAt),
  };
}

/**
 * Needs every field: a single null among them refuses the activity, and an empty title or a
 * duration of zero counts as one.
 */
export function parseCalmActivity(value: unknown): CalmActivity | null {
  const fields = asFields(value);
  const activity = {
    completedAt: asTime(fields?.completedAt),
    durationSeconds: asInteger(fields?.durationSeconds, 1, MAX_SECONDS),
    id: asId(fields?.id),
    kind: asOneOf(fields?.kind, ["breathing", "meditation"] as const),
    title: asText(fields?.title, 1, TITLE_MAX_LENGTH),
  };
  return isComplete<CalmActivity>(activity) ? activity : null;
}
