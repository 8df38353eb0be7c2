import type { AccountMetadata } from "@/core/account/accountMetadata";
import type { BackupMetadata, SignInProvider } from "@/core/account/accountRecords";
import type { AccountStatus } from "@/core/account/backupRules";

export interface AccountState {
  /** The check at the start has ended, however. */
  ready: boolean;
  /** Null while nobody is signed in. */
  metadata: AccountMetadata | null;
  status: AccountStatus;
  error: string | null;
  notice: string | null;
  canBackUp: boolean;
  backupSafety: {
    /** What the cloud holds is known. */
    ready: boolean;
    checking: boolean;
    needsRestore: boolean;
    recovery: readonly BackupMetadata[];
    currentRevision: number | null;
  };
}

/** The current revision as the user saw it when choosing; if it has changed since, the choice is refused. */
export type ExpectedRevision = number | null | undefined;

/** None rejects: outcomes show in the state. One asked for while another runs is dropped. */
export interface AccountOperations {
  signIn(provider: SignInProvider): Promise<void>;
  signOut(): Promise<void>;
  /** A failure of `prepare` leaves the account as it is. */
  deleteAccount(prepare?: () => Promise<unknown>): Promise<void>;
  backupNow(): Promise<void>;
  replaceBackup(expected?: ExpectedRevision): Promise<void>;
  setAutoBackup(enabled: boolean): Promise<void>;
  restore(expected?: ExpectedRevision): Promise<void>;
  restoreRecovery(revision: number, expected?: ExpectedRevision): Promise<void>;
  retryBackupStatus(): Promise<void>;
  retryImages(manual?: boolean): Promise<void>;
  dismissMessages(): void;
}

export type Account = AccountState & AccountOperations;

const refuse = async () => undefined;

/** Until the store's code is there. Like the store before its first check, it starts nothing. */
export const STARTING_ACCOUNT: Account = {
  ready: false,
  metadata: null,
  status: "idle",
  error: null,
  notice: null,
  canBackUp: false,
  backupSafety: { ready: false, checking: false, needsRestore: false, recovery: [], currentRevision: null },
  signIn: refuse,
  signOut: refuse,
  deleteAccount: refuse,
  backupNow: refuse,
  replaceBackup: refuse,
  setAutoBackup: refuse,
  restore: refuse,
  restoreRecovery: refuse,
  retryBackupStatus: refuse,
  retryImages: refuse,
  dismissMessages() {},
};
