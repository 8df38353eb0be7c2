/*
 * Gathers the stores' own backups into one snapshot and puts a snapshot back into the stores. Both
 * ways run inside exclusive, so a backup cannot read stores that a restore is still changing. A
 * snapshot is read part by part, with a failure either ending it or noted in its missing list; a
 * restore heeds that list, goes through the stores in a fixed order and reports after each step.
 */
import { createWylaBackup, restoreWylaBackup } from "@/companion/memory/wylaBackupOperations";
import { DEFAULT_FOCUS_ATMOSPHERE_ID } from "@/core/background/atmosphereId";
import { UnreadableBackupError } from "@/core/storage/unreadableBackupError";
import type { GardenBackup } from "@/garden/model/gardenBackup";
import { createGardenBackup, restoreGardenBackup } from "@/garden/model/growthStore";
import { EMPTY_LEARNING_BACKUP } from "@/guided/progress/learningProgress";
import { EMPTY_HABITS_DATA } from "@/habits/records/habit";
import type {
  IntentionBackupData,
  IntentionBackupProgress,
  IntentionRestoreProgress,
} from "@/intentions/records/backup";
import { EMPTY_PLANNING_DATA } from "@/planning/model/planningData";
import { BackupCryptoError } from "./backupErrors";
import { BACKUP_FORMAT_VERSION, type BackupPart, type PortableSnapshot } from "./backupFormat";
import type { BackupParts } from "./backupStores";
import { cardsInFixedOrder, planningInFixedOrder } from "./inFixedOrder";

/** The last step that is complete; the garden's, after them, has no name. */
export type RestoreStage =
  | "intentions"
  | "planning"
  | "preferences"
  | "atmosphere"
  | "learning"
  | "habits"
  | "wyla"
  | "cards";

/**
 * Shared by backups and restores alike, as it belongs to the module and not to a call.
 */
let isTaken = false;

/** One backup or restore in the whole app; a second fails at once. */
async function exclusive<T>(task: () => Promise<T>): Promise<T> {
  // No await stands between this check and the next line, so two calls cannot both pass. The
  // function is async, so the caller gets a rejected promise.
  if (isTaken) throw new Error("backup-busy");
  isTaken = true;
  try {
    // The await is needed: without it the finally block would free the flag while the task still
    // runs.
    return await task();
  } finally {
    isTaken = false;
  }
}

/**
 * A snapshot without an intentions part would be refused when it is parsed, so one that could not
 * be read is written with empty lists.
 */
const NO_INTENTIONS: IntentionBackupData = {
  calmActivities: [],
  categories: [],
  defaultCategoryOverrides: [],
  paths: [],
  sessions: [],
  version: 6,
};

/**
 * A store that cannot be read fails it; only the garden is left out then. With `leaveOut`, which hears
 * of each, every such part is left out, and the snapshot says so.
 */
export function createPortableSnapshot(
  parts: BackupParts,
  onProgress?: (progress: IntentionBackupProgress) => void,
  leaveOut?: (part: BackupPart, error: unknown) => void,
): Promise<PortableSnapshot> {
  const missing: BackupPart[] = [];

  // The value for a failed read is typed apart from the loaded one, so undefined can serve for
  // garden, wyla and cards, whose keys are then not written.
  async function read<T, Empty>(part: BackupPart, load: () => Promise<T>, empty: Empty): Promise<T | Empty> {
    try {
      return await load();
    } catch (error) {
      // Without leaveOut the first failure ends the snapshot, and the parts after it are not read.
      if (!leaveOut) throw error;
      leaveOut(part, error);
      missing.push(part);
      return empty;
    }
  }

  async function readAtmosphere() {
    // Null means that the choice could not be read; thrown, it takes the same way through read as
    // a failing store.
    if (!parts.preferredAtmosphereId) throw new Error("The chosen atmosphere could not be read.");
    return parts.preferredAtmosphereId;
  }

  async function readGarden() {
    const garden = await createGardenBackup();
    // With leaveOut an absent garden is thrown, so that read lists it as missing. Without it the
    // snapshot simply has no garden key.
    if (!garden && leaveOut) throw new Error("The garden could not be read.");
    return garden;
  }

  return exclusive(async () => {
    // The fault is named before read sees it, so leaveOut hears the full path as well.
    const readIntentions = () => parts.createIntentionBackup(onProgress).catch(nameFault("intentions"));
    const intentions = await read("intentions", readIntentions, NO_INTENTIONS);
    const garden = await read("garden", readGarden, undefined);
    const createdAt = Date.now();
    const focusAtmosphereId = await read("atmosphere", readAtmosphere, DEFAULT_FOCUS_ATMOSPHERE_ID);
    const planning = await read("planning", parts.createPlanningBackup, EMPTY_PLANNING_DATA);
    const learning = await read("learning", parts.createLearningBackup, EMPTY_LEARNING_BACKUP);
    const habits = await read("habits", parts.createHabitsBackup, EMPTY_HABITS_DATA);
    const wyla = await read("wyla", createWylaBackup, undefined);
    // Where there is no cards store this gives undefined, which is not a failure: the key is
    // absent and the part is not listed as missing.
    const readCards = async () => parts.cardsBackup?.createBackup().catch(nameFault("cards"));
    const cards = await read("cards", readCards, undefined);
    // The keys stand in the same order as in parseBackupPayloadValue. Another order would give
    // another text, and the same data would look changed.
    return {
      createdAt,
      ...(wyla && { wyla }),
      ...(cards && { cards: cardsInFixedOrder(cards) }),
      ...(garden && { garden }),
      focusAtmosphereId,
      intentions,
      learning,
      habits,
      planning: planningInFixedOrder(planning),
      preferences: parts.createPreferencesBackup(),
      ...(missing.length > 0 && { missing }),
      version: BACKUP_FORMAT_VERSION,
    };
  });
}

/**
 * Puts the part before the path that the store reported: "decks.0" from the cards becomes
 * "cards.decks.0". Other errors pass through unchanged.
 */
function nameFault(part: string) {
  return (error: unknown): never => {
    if (!(error instanceof UnreadableBackupError)) throw error;
    throw new BackupCryptoError("invalid-source-data", `${part}.${error.path}`);
  };
}

/**
 * Tells how many flowers were added, not how many the backup holds: 12 plants before and 15 after
 * give 3, even if the backup had 5.
 */
async function restoreFlowers(garden: GardenBackup): Promise<number> {
  const count = async () => (await createGardenBackup())?.plants.length ?? 0;
  const before = await count();
  await restoreGardenBackup(garden);
  return (await count()) - before;
}

/**
 * Nothing is rolled back. Every step keeps what is there or sets the same again, so a restore
 * that broke off is repeated, always from the start: planning needs the first step's categories.
 */
export function restorePortableSnapshot(
  payload: PortableSnapshot,
  parts: BackupParts,
  onStage: (stage: RestoreStage, fraction: number) => void = () => undefined,
  onProgress?: (progress: IntentionRestoreProgress) => void,
) {
  // A missing part holds only a default value, and restoring it would put that default in place of
  // the user's own choice.
  const has = (part: BackupPart) => !payload.missing?.includes(part);
  return exclusive(async () => {
    const importResult = await parts.restoreIntentionBackup(payload.intentions, onProgress);
    // The fractions are shares of the whole restore and must not fall from one stage to the next.
    // A throw from onStage breaks the restore off here.
    onStage("intentions", 0.88);
    // The map leads from the backup's category ids to those on this device, which differ where a
    // category of the same name was already there.
    const planningImportResult = await parts.restorePlanningBackup(
      payload.planning,
      importResult.categoryIdMap,
    );
    onStage("planning", 0.94);
    await parts.restorePreferencesBackup(payload.preferences);
    onStage("preferences", 0.98);
    if (has("atmosphere")) await parts.selectAtmosphere(payload.focusAtmosphereId);
    onStage("atmosphere", 0.98);
    if (has("learning")) await parts.restoreLearningBackup(payload.learning);
    onStage("learning", 0.98);
    if (has("habits")) await parts.restoreHabitsBackup(payload.habits);
    onStage("habits", 0.98);
    // Wyla, cards and garden need no look at the missing list, as their keys are absent when they
    // were left out. The stage is reported even when its step was skipped.
    if (payload.wyla) await restoreWylaBackup(payload.wyla);
    onStage("wyla", 0.98);
    // Counts 0 both when the backup has no cards and when this app has no cards store to take
    // them.
    const importedCards = (payload.cards && (await parts.cardsBackup?.restoreBackup(payload.cards))) ?? 0;
    onStage("cards", 0.99);
    const importedFlowers = payload.garden ? await restoreFlowers(payload.garden) : 0;
    return { importResult, planningImportResult, importedCards, importedFlowers };
  });
}
