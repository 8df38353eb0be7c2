import { createWylaBackup, restoreWylaBackup } from "@/companion/memory/wylaBackupOperations";
import { UnreadableBackupError } from "@/core/storage/unreadableBackupError";
import { createGardenBackup, restoreGardenBackup } from "@/garden/model/growthStore";
import type { IntentionBackupProgress, IntentionRestoreProgress } from "@/intentions/records/backup";
import { BackupCryptoError } from "./backupErrors";
import { BACKUP_FORMAT_VERSION, type PortableSnapshot } from "./backupFormat";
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

let isTaken = false;

/** One backup or restore in the whole app; a second fails at once. */
async function exclusive<T>(task: () => Promise<T>): Promise<T> {
  if (isTaken) throw new Error("backup-busy");
  isTaken = true;
  try {
    return await task();
  } finally {
    isTaken = false;
  }
}

/** A store that cannot be read fails it. Only the garden is left out then. */
export function createPortableSnapshot(
  parts: BackupParts,
  onProgress?: (progress: IntentionBackupProgress) => void,
): Promise<PortableSnapshot> {
  return exclusive(async () => {
    const intentions = await parts.createIntentionBackup(onProgress).catch(nameFault("intentions"));
    const garden = await createGardenBackup();
    const createdAt = Date.now();
    const focusAtmosphereId = parts.preferredAtmosphereId;
    if (!focusAtmosphereId) throw new Error("The chosen atmosphere could not be read.");
    const planning = planningInFixedOrder(await parts.createPlanningBackup());
    const learning = await parts.createLearningBackup();
    const habits = await parts.createHabitsBackup();
    const wyla = await createWylaBackup();
    const cards = await parts.cardsBackup?.createBackup().catch(nameFault("cards"));
    return {
      createdAt,
      wyla,
      ...(cards && { cards: cardsInFixedOrder(cards) }),
      ...(garden && { garden }),
      focusAtmosphereId,
      intentions,
      learning,
      habits,
      planning,
      preferences: parts.createPreferencesBackup(),
      version: BACKUP_FORMAT_VERSION,
    };
  });
}

function nameFault(part: string) {
  return (error: unknown): never => {
    if (!(error instanceof UnreadableBackupError)) throw error;
    throw new BackupCryptoError("invalid-source-data", `${part}.${error.path}`);
  };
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
  return exclusive(async () => {
    const importResult = await parts.restoreIntentionBackup(payload.intentions, onProgress);
    onStage("intentions", 0.88);
    const planningImportResult = await parts.restorePlanningBackup(
      payload.planning,
      importResult.categoryIdMap,
    );
    onStage("planning", 0.94);
    await parts.restorePreferencesBackup(payload.preferences);
    onStage("preferences", 0.98);
    await parts.selectAtmosphere(payload.focusAtmosphereId);
    onStage("atmosphere", 0.98);
    await parts.restoreLearningBackup(payload.learning);
    onStage("learning", 0.98);
    await parts.restoreHabitsBackup(payload.habits);
    onStage("habits", 0.98);
    if (payload.wyla) await restoreWylaBackup(payload.wyla);
    onStage("wyla", 0.98);
    if (payload.cards) await parts.cardsBackup?.restoreBackup(payload.cards);
    onStage("cards", 0.99);
    if (payload.garden) await restoreGardenBackup(payload.garden);
    return { importResult, planningImportResult };
  });
}
