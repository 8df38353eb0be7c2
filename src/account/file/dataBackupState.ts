import type { BackupPart, PortableSnapshot } from "@/account/backup/backupFormat";
import type { BackupSummary } from "@/account/backup/getBackupSummary";

export interface BackupProgress {
  label: string;
  /** Null while it cannot be told. */
  fraction: number | null;
}

export interface BackupResult {
  title: string;
  description: string;
  details?: string;
  isError: boolean;
}

export interface DataBackupState {
  /** One action at a time. */
  running: "export" | "pick" | "unlock" | "import" | null;
  dialog: "export" | "import-password" | "import-confirm" | "result" | null;
  dialogError: string | null;
  progress: BackupProgress | null;
  savedNotice: string | null;
  encrypt: boolean;
  /** Named to the user as unreadable: the next export goes on without them. */
  leftOut: readonly BackupPart[];

  password: string;
  confirmation: string;
  /** A file that waits for its password. */
  lockedText: string | null;
  /** Waits for the user's confirmation. */
  payload: PortableSnapshot | null;

  /** These three outlast their dialogs, which still show them while they fade out. */
  fileName: string;
  summary: BackupSummary | null;
  result: BackupResult | null;
}

export const NOTHING_SENSITIVE = { password: "", confirmation: "", lockedText: null, payload: null };

export const INITIAL_DATA_BACKUP_STATE: DataBackupState = {
  running: null,
  dialog: null,
  dialogError: null,
  progress: null,
  savedNotice: null,
  encrypt: false,
  leftOut: [],
  ...NOTHING_SENSITIVE,
  fileName: "",
  summary: null,
  result: null,
};
