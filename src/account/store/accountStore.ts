/*
 * Joins the account state in the core, the session, backup and restore steps and the backup
 * pipeline into one signal for the app to read. Every change in the core or the pipeline builds
 * the described account anew. Once started, the store also tells the wallet whose account is in
 * use and sets off backups and picture downloads as the profile or the app's activity changes. The
 * function that start returns undoes this.
 */
import { createBackupPipeline } from "@/account/backup/backupPipeline";
import type { BackupStores } from "@/account/backup/backupStores";
import { accountWalletScope, publishAccountWalletScope } from "@/companion/wallet/accountWalletScope";
import { onLastBackupForgotten } from "@/core/account/accountMetadata";
import { backupImagesIncomplete, needsBackupRestore } from "@/core/account/backupRules";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { type AppActivity, getAppActivity, onAppActivityChange } from "@/platform/appState";
import type { Account, AccountOperations } from "./account";
import { createAccountCore } from "./accountCore";
import { createBackupSteps } from "./backupSteps";
import { createRestoreSteps } from "./restoreSteps";
import { createSessionSteps } from "./sessionSteps";

/** Owns the signed-in account and its cloud backup. It is started once; its operations keep their identity. */
export function createAccountStore(stores: ReadonlySignal<BackupStores>) {
  const core = createAccountCore();
  const pipeline = createBackupPipeline(stores);
  const session = createSessionSteps(core);
  const backups = createBackupSteps(core, pipeline);
  const operations: AccountOperations = {
    ...session.operations,
    ...backups.operations,
    ...createRestoreSteps(core, pipeline),
    dismissMessages: () => core.patch({ error: null, notice: null }),
  };

  function describe(): Account {
    const { ready, metadata, status, error, notice, checking } = core.state.get();
    const known = core.knownStatus();
    // While the status is unknown, needsRestore is false and recovery is empty, so neither means
    // anything unless ready is true.
    const backupSafety = {
      ready: known !== null,
      checking,
      needsRestore: metadata !== null && known !== null && needsBackupRestore(metadata, known),
      recovery: known?.recovery ?? [],
      currentRevision: known?.current?.updatedAt ?? null,
    };
    const canBackUp = pipeline.isReady() && known !== null && core.usable() !== null;
    return { ready, metadata, status, error, notice, canBackUp, backupSafety, ...operations };
  }
  const account = createSignal(describe());

  function publishWalletScope() {
    const { ready: isChecked, status } = core.state.get();
    // While the account is changing, the scope is not ready and has no owner.
    const ready = isChecked && !["signing-in", "signing-out", "deleting"].includes(status);
    const metadata = ready ? core.usable()?.metadata : null;
    // With the origin included, the same profile id at two services makes two owners.
    const owner = metadata ? `${metadata.origin}:${metadata.profile.id}` : null;
    const published = accountWalletScope.get();
    // Before the first publication there is no scope, so undefined differs from either value of
    // ready and one is published.
    if (published?.ready !== ready || published.owner !== owner) publishAccountWalletScope({ ready, owner });
  }

  let seenProfileId: string | null = null;
  /** After the start and after a sign-in, pictures may be waiting in the cloud. */
  function followProfile() {
    const { ready, isOperating, metadata } = core.state.get();
    const id = metadata?.profile.id ?? null;
    if (!ready || isOperating || id === seenProfileId) return;
    // Set before the call, since the retry may change the core and lead back here. Signing out
    // records null, so the same profile is followed again at its next sign-in.
    seenProfileId = id;
    void operations.retryImages();
  }

  let activity = getAppActivity();
  function followActivity(next: AppActivity) {
    if (next === activity) return;
    activity = next;
    const { metadata } = core.state.get();
    if (next === "background") void backups.backUpIfDue();
    if (next !== "active" || !metadata) return;
    // Downloads of an unfinished restore go before uploads; one return to the app starts only one
    // of the two.
    if (metadata.imageRecovery.restorePending) void operations.retryImages();
    else if (backupImagesIncomplete(metadata.profile.backup)) void backups.backUpIfDue();
  }

  return {
    account: account as ReadonlySignal<Account>,
    start(): () => void {
      const show = () => account.set(describe());
      const stops = [
        ...[publishWalletScope, followProfile, show].map(core.state.subscribe),
        pipeline.subscribe(show),
        onAppActivityChange(followActivity),
        onLastBackupForgotten(core.forgetLastBackup),
        core.stop,
        () => publishAccountWalletScope(null),
      ];
      // Follows the subscriptions, so they see what the check changes.
      publishWalletScope();
      void session.checkAtStart();
      // The scope is cleared last, when nothing here can publish it again.
      return () => stops.forEach((stop) => stop());
    },
  };
}
