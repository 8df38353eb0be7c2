/*
 * Merges a parsed backup into the database within one transaction: category overrides, categories,
 * paths, sessions with their titles, and calm activities, followed by the rollups if needed.
 * Categories must come before paths and sessions, because they complete a shared map from the
 * backup's category ids to ids in the database, and the later rows look up their category there.
 * Long lists travel in slices, and one progress counter runs through all stages. The answer holds
 * the map and the counts of what was added.
 */
import { insertMissingCalmActivities } from "@/intentions/database/calmActivities";
import { insertCategory, listCategories } from "@/intentions/database/categories";
import { applyDefaultCategoryOverridesInTransaction } from "@/intentions/database/categoryOverrides";
import { rebuildRollupsInTransaction } from "@/intentions/database/rollups";
import { insertMissingSessions } from "@/intentions/database/sessionRows";
import type {
  IntentionBackupData,
  IntentionBackupRestoreResult,
  IntentionRestoreProgress,
} from "@/intentions/records/backup";
import {
  categoryNameKey,
  getRetiredDefaultCategoryReplacementId,
  type IntentionCategory,
  MEDITATION_CATEGORY_ID,
  normalizeCategoryName,
  RETIRED_DEFAULT_INTENTION_CATEGORIES,
  UNCLASSIFIED_CATEGORY_ID,
  USER_CATEGORY_LIMIT,
} from "@/intentions/records/categories";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import type { Database, SqlRunner } from "@/platform/sql";
import { resolveBackupFallbackCategoryId } from "./parseIntentionBackupData";
import { restoreSessionTitles } from "./sessionTitles";

/**
 * Each slice becomes a single insert call, so 600 sessions go in three calls of 250, 250 and 100
 * rows.
 */
const SLICE_SIZE = 250;

/** Adds what is missing and leaves what is there; all of it or nothing. */
export function restoreIntentionBackupData(
  database: Database,
  data: IntentionBackupData,
  onProgress?: (progress: IntentionRestoreProgress) => void,
): Promise<IntentionBackupRestoreResult> {
  const { calmActivities, categories, defaultCategoryOverrides, paths, sessions } = data;
  // The extra 1 is the rebuilding stage, which keeps the total above zero even for an empty
  // backup. Overrides are counted under the "categories" stage.
  const report = createProgressReport(
    categories.length +
      defaultCategoryOverrides.length +
      paths.length +
      sessions.length +
      calmActivities.length +
      1,
    onProgress,
  );
  report("categories", 0, true);
  return database.transaction(async (runner) => {
    await applyDefaultCategoryOverridesInTransaction(runner, defaultCategoryOverrides, () =>
      report("categories", 1),
    );
    // Read once the overrides are applied, because the fallback places and the matching by id and
    // name both work from this list.
    const stored = await listCategories(runner);
    const places = createCategoryPlaces(stored);
    // Writes into places.map as it goes, so it has to finish before the slices below ask places
    // for a category.
    const importedCategories = await restoreCategories(runner, categories, stored, places.map, () =>
      report("categories", 1),
    );

    report("paths", 0, true);
    // The result has no count of paths, so the work answers 0 and the sum is ignored.
    await inSlices(paths, async (slice) => {
      const rows = slice.map((path) => ({ ...path, categoryId: places.ofPath(path.categoryId) }));
      await runner.run(INSERT_PATHS, [JSON.stringify(rows)]);
      for (const _ of slice) report("paths", 1);
      return 0;
    });

    report("sessions", 0, true);
    const importedSessions = await inSlices(sessions, async (slice) => {
      const rows = slice.map((session) => ({ ...session, categoryId: places.ofSession(session) }));
      const inserted = await insertMissingSessions(runner, rows);
      for (const _ of slice) report("sessions", 1);
      return inserted;
    });
    // Has to follow the sessions: the insert joins the sessions table, and a title whose session
    // is not there yet would be left out.
    if (data.sessionTitles) await restoreSessionTitles(runner, data.sessionTitles);

    report("calm-activities", 0, true);
    const importedCalmActivities = await inSlices(calmActivities, async (slice) => {
      const inserted = await insertMissingCalmActivities(runner, slice);
      for (const _ of slice) report("calm-activities", 1);
      return inserted;
    });

    report("rebuilding", 0, true);
    // New paths or categories alone do not cause a rebuild.
    if (importedSessions + importedCalmActivities > 0) await rebuildRollupsInTransaction(runner);
    report("rebuilding", 1, true);
    return { categoryIdMap: places.map, importedCalmActivities, importedCategories, importedSessions };
  });
}

/**
 * SQLite needs the "WHERE true": without it, the ON of ON CONFLICT would be read as a join
 * condition of the SELECT. A path whose id is already stored keeps all its columns.
 */
const INSERT_PATHS = `
  INSERT INTO intention_paths
    (id, title, category_id, created_at, updated_at, status, completed_at, next_step)
  SELECT value ->> 'id', value ->> 'title', value ->> 'categoryId', value ->> 'createdAt',
    value ->> 'updatedAt', value ->> 'status', value ->> 'completedAt', value ->> 'nextStep'
  FROM json_each(?) WHERE true ON CONFLICT(id) DO NOTHING`;

/** Answers the sum of what the slices answer. */
async function inSlices<T>(items: readonly T[], work: (slice: T[]) => Promise<number>): Promise<number> {
  let sum = 0;
  for (let start = 0; start < items.length; start += SLICE_SIZE) {
    // Awaited one by one, so slices run in the order of the list. An empty list never calls the
    // work and gives 0.
    sum += await work(items.slice(start, start + SLICE_SIZE));
  }
  return sum;
}

/** Where the records of each category of the backup go. */
function createCategoryPlaces(stored: readonly IntentionCategory[]) {
  const has = (id: string) => stored.some((category) => category.id === id);
  const general = resolveBackupFallbackCategoryId(stored);
  // Thrown inside the transaction, so the overrides applied just before are undone too.
  if (general === null) throw new Error("No category is available for backup restoration.");
  // Records with a text but no known category go to "named", blank ones to "general". Both are the
  // same category if the unclassified one is not stored.
  const named = has(UNCLASSIFIED_CATEGORY_ID) ? UNCLASSIFIED_CATEGORY_ID : general;
  const meditation = has(MEDITATION_CATEGORY_ID) ? MEDITATION_CATEGORY_ID : general;

  // Stored categories lead to themselves; restoreCategories adds the backup's ids later.
  const map = new Map(stored.map(({ id }) => [id, id]));
  for (const { id } of RETIRED_DEFAULT_INTENTION_CATEGORIES) {
    const replacement = getRetiredDefaultCategoryReplacementId(id);
    // A retired id is redirected only if it is not stored itself and its replacement is. Otherwise
    // it stays out of the map, and the fallbacks decide unless restoreCategories gives it an
    // entry.
    if (replacement && !has(id) && has(replacement)) map.set(id, replacement);
  }
  return {
    map,
    // Looks into the map at the time of the call, so it also finds ids added after this object was
    // made.
    ofPath: (categoryId: string) => map.get(categoryId) ?? named,
    ofSession({ categoryId, kind, originalText }: IntentionSessionRecord): string {
      const known = map.get(categoryId);
      if (known) return known;
      if (kind === "meditation") return meditation;
      // With an unknown category, a non-meditation session with the text "reading" goes to named,
      // one with only spaces to general.
      return originalText.trim() ? named : general;
    },
  };
}

/** Joins each category to the one of the same id or name, or adds it while there is room. */
async function restoreCategories(
  runner: SqlRunner,
  categories: readonly IntentionCategory[],
  stored: readonly IntentionCategory[],
  map: Map<string, string>,
  onDone: () => void,
): Promise<number> {
  // A copy that grows with each added category, so that two backup categories with one name but
  // different ids end as one: the first is inserted and the second is mapped to it.
  const known = [...stored];
  let imported = 0;
  for (const category of categories) {
    // The id goes before the name: a category stored under the same id is joined even when another
    // one carries the matching name.
    const same =
      known.find(({ id }) => id === category.id) ??
      known.find(({ name }) => categoryNameKey(name) === categoryNameKey(category.name));
    // Only "manual" categories count towards the limit. Once it is reached, an unmatched category
    // is not inserted and gets no entry here, so its records follow the fallbacks of
    // createCategoryPlaces.
    if (same) {
      map.set(category.id, same.id);
    } else if (known.filter(({ source }) => source === "manual").length < USER_CATEGORY_LIMIT) {
      const added = { ...category, name: normalizeCategoryName(category.name) };
      await insertCategory(runner, added);
      map.set(added.id, added.id);
      known.push(added);
      imported += 1;
    }
    // Also called for a category that was joined or left out, since progress counts records
    // handled, not rows added.
    onDone();
  }
  return imported;
}

/**
 * With "always" a call is passed on however little was done; the stages use it with a count of 0
 * to announce themselves.
 */
type Report = (stage: IntentionRestoreProgress["stage"], count: number, always?: boolean) => void;

/** Tells about every hundredth of the way and every new stage. */
function createProgressReport(
  totalRecords: number,
  onProgress: ((progress: IntentionRestoreProgress) => void) | undefined,
): Report {
  // 1,250 records give a step of 13, while 100 or fewer give a step of 1.
  const step = Math.max(1, Math.ceil(totalRecords / 100));
  let completedRecords = 0;
  // One step below zero, so that a first call with a count of 0 is already due.
  let reported = -step;
  let reportedStage: string | null = null;
  return (stage, count, always = false) => {
    completedRecords = Math.min(totalRecords, completedRecords + count);
    const due =
      always ||
      stage !== reportedStage ||
      completedRecords === totalRecords ||
      completedRecords - reported >= step;
    if (!due) return;
    // Noted before the callback runs, so one that throws is not called again for the same step.
    reported = completedRecords;
    reportedStage = stage;
    try {
      onProgress?.({ completedRecords, stage, totalRecords });
    } catch {
      // A view that cannot show the progress is no reason to stop.
    }
  };
}
