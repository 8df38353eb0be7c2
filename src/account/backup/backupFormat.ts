import type { CardsBackup } from "@/cards/backup/backupParts";
import type { WylaBackup } from "@/companion/memory/wylaBackup";
import type { FocusAtmosphereId } from "@/core/background/atmosphereId";
import { asInteger } from "@/core/parse";
import type { PreferencesBackupData } from "@/core/preferences/preferencesBackup";
import type { GardenBackup } from "@/garden/model/gardenBackup";
import type { LearningProgress } from "@/guided/progress/learningProgress";
import type { HabitsData } from "@/habits/records/habit";
import type { IntentionBackupData } from "@/intentions/records/backup";
import type { PlanningData } from "@/planning/model/planningData";

export const PLAIN_BACKUP_FORMAT = "ostrel-backup";
export const PLAIN_BACKUP_FORMAT_VERSION = 1;
/** The tag of a file under a password. */
export const BACKUP_FORMAT = "ostrel-encrypted-backup";
export const BACKUP_FORMAT_VERSION = 15;

export const BACKUP_CIPHER = "AES-256-GCM";
export const BACKUP_KDF = "PBKDF2-HMAC-SHA256";
export const BACKUP_KDF_ITERATIONS = 310_000;
export const BACKUP_MIN_PASSWORD_LENGTH = 8;
export const BACKUP_MAX_PASSWORD_LENGTH = 128;

/** What a backup can go without. The preferences can always be read. */
export const BACKUP_PARTS = [
  "intentions",
  "planning",
  "habits",
  "learning",
  "wyla",
  "cards",
  "garden",
  "atmosphere",
] as const;
export type BackupPart = (typeof BACKUP_PARTS)[number];

/** Every store's part. Whatever version a file has, it is read into this one. */
export interface PortableSnapshot {
  createdAt: number;
  wyla?: WylaBackup;
  cards?: CardsBackup;
  garden?: GardenBackup;
  focusAtmosphereId: FocusAtmosphereId;
  intentions: IntentionBackupData;
  learning: LearningProgress;
  habits: HabitsData;
  planning: PlanningData;
  preferences: PreferencesBackupData;
  /**
   * Could not be read when the backup was made. An older app, which does not know this list, finds an
   * empty part in their place and adds nothing.
   */
  missing?: readonly BackupPart[];
  version: typeof BACKUP_FORMAT_VERSION;
}

export interface BackupEnvelope {
  cipher: { algorithm: typeof BACKUP_CIPHER; combined: string };
  format: typeof BACKUP_FORMAT;
  kdf: { algorithm: typeof BACKUP_KDF; iterations: number; salt: string };
  version: number;
}

export function isSupportedBackupVersion(value: unknown): value is number {
  return asInteger(value, 1, BACKUP_FORMAT_VERSION) !== null;
}

export function isValidBackupPassword({ length }: string): boolean {
  return length >= BACKUP_MIN_PASSWORD_LENGTH && length <= BACKUP_MAX_PASSWORD_LENGTH;
}
