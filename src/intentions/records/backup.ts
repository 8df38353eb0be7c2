import type { IntentionCategory } from "./categories";
import type { IntentionPath } from "./path";
import type { CalmActivity, IntentionSessionRecord } from "./session";

/** The user's state of a built-in category. */
export interface DefaultCategoryOverride {
  categoryId: string;
  color: string;
  deleted: boolean;
  name: string;
}

/** The name that a session without an intention got afterwards. */
export interface SessionTitle {
  id: string;
  title: string;
}

/** The intentions in a portable backup. */
export interface IntentionBackupData {
  calmActivities: CalmActivity[];
  /** The user's own categories. */
  categories: IntentionCategory[];
  defaultCategoryOverrides: DefaultCategoryOverride[];
  paths: IntentionPath[];
  sessions: IntentionSessionRecord[];
  /** Absent where there are none, and in the files of older apps, which also pass over it. */
  sessionTitles?: SessionTitle[];
  version: 6;
}

export interface IntentionBackupProgress {
  completedRecords: number;
  totalRecords: number;
}

export interface IntentionRestoreProgress extends IntentionBackupProgress {
  stage: "categories" | "paths" | "sessions" | "calm-activities" | "rebuilding";
}

export interface IntentionBackupRestoreResult {
  /** From a category's id in the backup to its id here. */
  categoryIdMap: Map<string, string>;
  importedCalmActivities: number;
  importedCategories: number;
  importedSessions: number;
}
