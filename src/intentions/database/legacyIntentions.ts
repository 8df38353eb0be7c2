/*
 * Reads the intentions record from the key-value store, checks every entry and returns it in the
 * form of version 2. The key of version 2 is tried first, and the older key only when the newer
 * one holds nothing; a record of version 1 is upgraded while it is parsed and then stored under
 * the newer key. The entry parsers return null for a bad entry, which makes the whole record null,
 * and loading then ends in an error that also registers a way to begin anew.
 */
import { asArray, asFields, asOneOf, type Fields, parseJson } from "@/core/parse";
import { putAside } from "@/core/storage/putAside";
import { noteUnreadable } from "@/core/storage/unreadableRecords";
import {
  DEFAULT_INTENTION_CATEGORIES,
  FREE_FOCUS_CATEGORY_ID,
  type IntentionCategory,
} from "@/intentions/records/categories";
import { createIntentionPathId } from "@/intentions/records/path";
import {
  ANALYSIS_STATUSES,
  type CalmActivity,
  CLASSIFICATION_SOURCES,
  deriveCompletedRoundCount,
  type IntentionSessionRecord,
  SESSION_KINDS,
  SESSION_STATUSES,
} from "@/intentions/records/session";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";

/** All intentions data as one record, as it was kept before there was a database. */
export interface IntentionsDatabase {
  calmActivities: CalmActivity[];
  categories: IntentionCategory[];
  sessions: IntentionSessionRecord[];
  version: 2;
}

export const LEGACY_INTENTIONS_KEY = "@vererazu/intentions-v2";
const KEY_V1 = "@vererazu/intentions-v1";

/**
 * Rejects when the record cannot be read completely: importing a part would lose the rest. The
 * database stays closed then, until the user chooses to go on without these sessions.
 */
export async function loadIntentionsDatabase(
  storage: KeyValueStore = keyValueStore,
): Promise<IntentionsDatabase> {
  const stored = await storage.getItem(LEGACY_INTENTIONS_KEY);
  // A damaged record here ends the loading at once. The older key is not used in its place, as it
  // could hold less.
  if (stored !== null) return parseDatabase(stored, 2) ?? fail(storage);
  const older = await storage.getItem(KEY_V1);
  if (older === null) {
    // The defaults are copied, so a caller that changes the list does not change the shared
    // constant.
    return { calmActivities: [], categories: [...DEFAULT_INTENTION_CATEGORIES], sessions: [], version: 2 };
  }
  const upgraded = parseDatabase(older, 1) ?? fail(storage);
  // A failed write does no harm: the upgraded record is already in memory, and the older key still
  // holds its text for the next attempt.
  await storage.setItem(LEGACY_INTENTIONS_KEY, JSON.stringify(upgraded)).catch(() => undefined);
  return upgraded;
}

/**
 * Always throws, which is why its result can stand after `??`. The note goes under the newer key
 * even when the older record was the damaged one.
 */
function fail(storage: KeyValueStore): never {
  noteUnreadable(LEGACY_INTENTIONS_KEY, {
    isNewer: false,
    isInBackup: true,
    async beginAnew() {
      // Both keys are read again, since this runs only when it is called, perhaps long after the
      // failure. A record that parses under its own version stays where it is.
      const texts = await storage.multiGet([LEGACY_INTENTIONS_KEY, KEY_V1]);
      for (const [key, text] of texts) {
        const version = key === KEY_V1 ? 1 : 2;
        if (text !== null && !parseDatabase(text, version)) await putAside(storage, key);
      }
    },
  });
  throw Object.assign(new Error("Legacy intention data could not be read completely"), {
    code: "ERR_INTENTION_LEGACY_DATA_INVALID",
  });
}

/** All or nothing: one entry that fails its check refuses the record. */
export function parseDatabase(text: string, version: 1 | 2): IntentionsDatabase | null {
  const record = asFields(parseJson(text));
  if (record?.version !== version) return null;
  const categories = parseEach(record.categories, parseCategory);
  const sessions = parseEach(record.sessions, (value) => parseSession(value, version));
  const calmActivities = parseEach(record.calmActivities, parseCalmActivity);
  // An empty list passes, because only null refuses the record.
  if (!categories || !sessions || !calmActivities) return null;
  return { calmActivities, categories: withDefaultCategories(categories), sessions, version: 2 };
}

function parseEach<T>(value: unknown, parse: (entry: unknown) => T | null): T[] | null {
  // One null among the entries turns the whole result into null, while an empty array comes back
  // as it is.
  const parsed = asArray(value)?.map(parse);
  return parsed?.every((entry) => entry !== null) ? (parsed as T[]) : null;
}

function withDefaultCategories(categories: IntentionCategory[]): IntentionCategory[] {
  const key = (name: string) => name.trim().toLocaleLowerCase();
  // A built-in category counts as present when either its id or its name matches, ignoring case
  // and outer spaces, so a user's own category with that name gets no twin. The missing ones go in
  // front in reverse order: with built-ins A, B, C and only B stored, the result starts with C, A.
  const missing = DEFAULT_INTENTION_CATEGORIES.filter(
    (builtIn) => !categories.some(({ id, name }) => id === builtIn.id || key(name) === key(builtIn.name)),
  );
  return [...missing.toReversed(), ...categories];
}

const isText = (value: unknown): value is string => typeof value === "string";
const isNumber = (value: unknown): value is number => typeof value === "number";

function parseCategory(value: unknown): IntentionCategory | null {
  const fields = asFields(value);
  const source = asOneOf(fields?.source, ["ai", "default", "manual"] as const);
  if (!fields || !source) return null;
  const { color, createdAt, id, name } = fields;
  return isText(color) && isNumber(createdAt) && isText(id) && isText(name)
    ? { color, createdAt, id, name, source }
    : null;
}

function parseCalmActivity(value: unknown): CalmActivity | null {
  const { completedAt, durationSeconds, id, kind, title } = asFields(value) ?? {};
  return isNumber(completedAt) &&
    isNumber(durationSeconds) &&
    isText(id) &&
    kind === "breathing" &&
    isText(title)
    ? { completedAt, durationSeconds, id, kind, title }
    : null;
}

function parseSession(value: unknown, version: 1 | 2): IntentionSessionRecord | null {
  const fields = asFields(value);
  const analysisStatus = asOneOf(fields?.analysisStatus, ANALYSIS_STATUSES);
  const kind = asOneOf(fields?.kind, SESSION_KINDS);
  const status = asOneOf(fields?.status, SESSION_STATUSES);
  if (!fields || !analysisStatus || !kind || !status) return null;
  const { actualDurationSeconds, categoryId, endedAt, id, originalText, plannedDurationSeconds, startedAt } =
    fields;
  // The end may be null but not absent: an undefined value fails both tests and refuses the
  // session.
  if (
    !isNumber(actualDurationSeconds) ||
    !isText(categoryId) ||
    !(endedAt === null || isNumber(endedAt)) ||
    !isText(id) ||
    !isText(originalText) ||
    !isNumber(plannedDurationSeconds) ||
    !isNumber(startedAt)
  ) {
    return null;
  }
  const base = {
    actualDurationSeconds,
    analysisStatus,
    categoryId,
    endedAt,
    id,
    kind,
    originalText,
    plannedDurationSeconds,
    startedAt,
    status,
  };
  // Version 1 kept only the total duration, so its progress is worked out; version 2 must bring
  // all three values itself.
  const progress = version === 1 ? deriveProgress(base) : parseProgress(fields);
  if (!progress) return null;
  // The fields below came later; version 1 never had them, whatever its record holds.
  const later: Fields = version === 1 ? {} : fields;
  const pathId = later.intentionPathId;
  // A bad or absent later field gets a derived value and does not refuse the session. The path
  // depends on the kind and text first: a session that is not focus, or has a blank text, gets
  // null even if it names a path.
  return {
    ...base,
    ...progress,
    classificationSource:
      asOneOf(later.classificationSource, CLASSIFICATION_SOURCES) ?? deriveSource(analysisStatus, categoryId),
    classificationTaxonomyKey: isText(later.classificationTaxonomyKey)
      ? later.classificationTaxonomyKey
      : null,
    classificationUpdatedAt: isNumber(later.classificationUpdatedAt)
      ? later.classificationUpdatedAt
      : (endedAt ?? startedAt),
    completedFocusRoundCount: isNumber(later.completedFocusRoundCount)
      ? later.completedFocusRoundCount
      : deriveCompletedRoundCount(base),
    focusRoundProgressOffsetSeconds: isNumber(later.focusRoundProgressOffsetSeconds)
      ? later.focusRoundProgressOffsetSeconds
      : 0,
    intentionPathId:
      kind === "focus" && originalText.trim()
        ? isText(pathId) && pathId
          ? pathId
          : createIntentionPathId(id)
        : null,
  };
}

type Progress = Pick<
  IntentionSessionRecord,
  "completedFocusSeconds" | "currentFocusRoundSeconds" | "hasSkippedFocusRound"
>;

function deriveProgress(session: Pick<IntentionSessionRecord, "actualDurationSeconds" | "status">): Progress {
  // The whole duration goes to one side: 300 seconds of an active session become the current round
  // with 0 completed, while 600 seconds of an ended one count as completed with 0 in the current
  // round.
  const active = session.status === "active";
  return {
    completedFocusSeconds: active ? 0 : session.actualDurationSeconds,
    currentFocusRoundSeconds: active ? session.actualDurationSeconds : 0,
    hasSkippedFocusRound: false,
  };
}

function parseProgress(fields: Fields): Progress | null {
  const { completedFocusSeconds, currentFocusRoundSeconds, hasSkippedFocusRound } = fields;
  return isNumber(completedFocusSeconds) &&
    isNumber(currentFocusRoundSeconds) &&
    typeof hasSkippedFocusRound === "boolean"
    ? { completedFocusSeconds, currentFocusRoundSeconds, hasSkippedFocusRound }
    : null;
}

function deriveSource(
  analysisStatus: IntentionSessionRecord["analysisStatus"],
  categoryId: string,
): IntentionSessionRecord["classificationSource"] {
  // Without a complete analysis there is no source to name, whatever the category is.
  if (analysisStatus !== "complete") return "none";
  return categoryId === FREE_FOCUS_CATEGORY_ID ? "fallback" : "reused";
}
