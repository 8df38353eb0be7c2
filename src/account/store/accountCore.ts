import {
  type AccountMetadata,
  type ImageRecovery,
  saveAccountMetadata,
  withoutLastBackup,
} from "@/core/account/accountMetadata";
import type { BackupStatus } from "@/core/account/accountRecords";
import { AccountServiceError } from "@/core/account/accountServiceError";
import { saveSession } from "@/core/account/accountSession";
import { readBackupStatus } from "@/core/account/backupRequests";
import { type AccountStatus, canStartOperation, needsBackupRestore } from "@/core/account/backupRules";
import { createShared } from "@/core/async/shared";
import { changeFields, createSignal } from "@/core/state/signal";
import type { AccountState, ExpectedRevision } from "./account";
import { accountErrorMessage } from "./accountErrorMessage";
import { holdsContent } from "./storeInCloud";

interface CoreState extends Pick<AccountState, "ready" | "metadata" | "status" | "error" | "notice"> {
  token: string | null;
  /** What the cloud held when it was last asked, and for which profile. */
  cloud: { owner: string; status: BackupStatus } | null;
  checking: boolean;
  /** Also true for the operations whose status stays "idle". */
  isOperating: boolean;
}

interface OperationOptions {
  failureText?: string;
  /** For work that nobody asked for: it must not wipe what the user has yet to read. */
  keepsMessages?: boolean;
}

export type AccountCore = ReturnType<typeof createAccountCore>;

/** The state that all steps share, and the gate that admits one operation at a time. */
export function createAccountCore() {
  const state = createSignal<CoreState>({
    ready: false,
    metadata: null,
    status: "idle",
    error: null,
    notice: null,
    token: null,
    cloud: null,
    checking: false,
    isOperating: false,
  });
  let isStopped = false;

  function patch(change: Partial<CoreState>) {
    if (!isStopped) changeFields(state, change);
  }

  /** Steps ask after each wait. */
  const isCurrent = (token: string) => !isStopped && state.get().token === token;

  async function persist(metadata: AccountMetadata | null) {
    if (isStopped) return;
    patch({ metadata });
    await saveAccountMetadata(metadata);
  }

  /** Changes the latest metadata, if there is any. */
  async function amend(change: Partial<AccountMetadata>, images?: Partial<ImageRecovery>) {
    const { metadata } = state.get();
    if (metadata)
      await persist({ ...metadata, imageRecovery: { ...metadata.imageRecovery, ...images }, ...change });
  }

  function forgetLastBackup() {
    const { metadata } = state.get();
    if (metadata) patch({ metadata: withoutLastBackup(metadata) });
  }

  function knownStatus(): BackupStatus | null {
    const { cloud, metadata } = state.get();
    return cloud && cloud.owner === metadata?.profile.id ? cloud.status : null;
  }

  /** Nothing is written or restored blindly, nor by a choice that was made about another backup. */
  function requireStatus(expected?: ExpectedRevision): BackupStatus {
    const status = knownStatus();
    if (!status) throw new AccountServiceError("backup-status-required");
    if (expected !== undefined && expected !== (status.current?.updatedAt ?? null)) {
      throw new AccountServiceError("backup-conflict", 409);
    }
    return status;
  }

  function publishCloud(status: BackupStatus) {
    const { metadata } = state.get();
    patch({ cloud: metadata && { owner: metadata.profile.id, status } });
  }

  /** The app may have been closed before the answer to its last write came: that is no other device's. */
  async function adoptLostWrite(token: string, status: BackupStatus) {
    const { metadata } = state.get();
    const hash = metadata?.imageRecovery.uploadHash;
    if (!hash || !status.current || !needsBackupRestore(metadata, status)) return;
    // Nothing else has to wait for so long a reading.
    patch({ ready: true });
    const isOwn = await holdsContent(token, status.current, hash);
    if (!isCurrent(token) || state.get().metadata?.imageRecovery.uploadHash !== hash) return;
    const adopted = { backupEnabled: true, lastHash: hash, lastBackupAt: status.current.updatedAt };
    await amend(isOwn ? adopted : {}, { uploadHash: null });
  }

  /** Shared: a backup may be due while the start still reads. */
  const refreshBackupStatus = createShared(async (token: string) => {
    if (isCurrent(token)) patch({ checking: true });
    try {
      const status = await readBackupStatus(token);
      const isUnsure = await adoptLostWrite(token, status).then(
        () => false,
        () => true,
      );
      const { metadata } = state.get();
      if (!isCurrent(token) || !metadata) return;
      await amend({
        profile: { ...metadata.profile, backup: status.current },
        // What could not be read may still be this device's own: the next backup looks again.
        backupEnabled: metadata.backupEnabled && (isUnsure || !needsBackupRestore(metadata, status)),
      });
      if (isCurrent(token)) publishCloud(status);
    } finally {
      patch({ checking: false });
    }
  }, String);

  /** The user's own data stays. */
  async function signOutLocally() {
    await saveSession(null);
    patch({ token: null, cloud: null });
    await persist(null);
  }

  async function recoverFrom(error: unknown) {
    if (isStopped || !(error instanceof AccountServiceError)) return;
    if (error.status === 401) return signOutLocally();
    const { metadata, token } = state.get();
    if (error.code !== "backup-conflict" || !metadata) return;
    await amend({ backupEnabled: false }).catch(() => undefined);
    patch({ cloud: null });
    if (token) await refreshBackupStatus(token);
  }

  async function perform(status: AccountStatus, step: () => Promise<void>, options: OperationOptions = {}) {
    const now = state.get();
    if (isStopped || now.isOperating || !canStartOperation(now.status, now.ready)) return;
    patch({ isOperating: true, status, ...(!options.keepsMessages && { error: null, notice: null }) });
    try {
      await step();
    } catch (error) {
      await recoverFrom(error).catch(() => undefined);
      patch({ error: accountErrorMessage(error, options.failureText) });
    } finally {
      patch({ isOperating: false, status: "idle" });
    }
  }

  return {
    state,
    patch,
    isCurrent,
    isStopped: () => isStopped,
    stop: () => void (isStopped = true),
    persist,
    amend,
    forgetLastBackup,
    knownStatus,
    requireStatus,
    publishCloud,
    refreshBackupStatus,
    signOutLocally,
    perform,
    /** Null while nobody is signed in, and for an account on its way to deletion. */
    usable(): { token: string; metadata: AccountMetadata } | null {
      const { token, metadata } = state.get();
      return token && metadata && !metadata.profile.deletionPending ? { token, metadata } : null;
    },
  };
}
