import type { Cards } from "@/cards/store/cards";
import type { FocusAtmosphereId } from "@/core/background/atmosphereId";
import type { AppPreferences } from "@/core/preferences/appPreferences";
import type { LearningProgress } from "@/guided/progress/learningProgress";
import type { Habits } from "@/habits/store/habits";
import type { Intentions } from "@/intentions/store/intentions";
import type { Planning } from "@/planning/planningStore";
import type { BackupPart } from "./backupFormat";

/** The stores' own backup operations. The companion and the garden are reached directly. */
export interface BackupParts
  extends
    Pick<Intentions, "createIntentionBackup" | "restoreIntentionBackup">,
    Pick<AppPreferences, "createPreferencesBackup" | "restorePreferencesBackup"> {
  createPlanningBackup: Planning["createBackup"];
  restorePlanningBackup: Planning["restoreBackup"];
  createHabitsBackup: Habits["createBackup"];
  restoreHabitsBackup: Habits["restoreBackup"];
  createLearningBackup(): Promise<LearningProgress>;
  restoreLearningBackup(backup: LearningProgress): Promise<void>;
  /** Null when the stored choice could not be read. */
  preferredAtmosphereId: FocusAtmosphereId | null;
  selectAtmosphere(id: FocusAtmosphereId): Promise<void>;
  cardsBackup: Pick<Cards, "createBackup" | "restoreBackup"> | null;
}

export interface BackupStores {
  /** Every store has loaded. */
  areReady: boolean;
  /** Of those that have tried to load, the ones that failed; null while one is still loading. */
  unreadable: readonly BackupPart[] | null;
  /** A session that still runs is neither backed up nor restored over. */
  isFocusing(): boolean;
  parts: BackupParts;
}
