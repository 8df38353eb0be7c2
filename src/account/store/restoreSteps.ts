/*
 * Replaces the data on the device with a backup from the cloud, then fetches the card images that
 * go with it. The backup is either the current one or a recovery copy found by its updatedAt, and
 * the image step follows a restore directly or runs alone as a retry. Both ways go through
 * core.perform as "restoring". How far the images have come is kept in metadata.imageRecovery, so
 * that a later run can go on from there.
 */
import type { BackupPipeline } from "@/account/backup/backupPipeline";
import { downloadCardImages } from "@/account/images/downloadCardImages";
import { emptyImageRecovery } from "@/core/account/accountMetadata";
import { AccountServiceError } from "@/core/account/accountServiceError";
import { readBackup } from "@/core/account/backupRequests";
import { IMAGE_RETRY_COOLDOWN_MS, MAX_AUTOMATIC_IMAGE_ATTEMPTS } from "@/core/account/backupRules";
import { appStrings } from "@/core/texts/appStrings";
import type { ExpectedRevision } from "./account";
import type { AccountCore } from "./accountCore";
import { withRecoveryCopies } from "./storeInCloud";

const texts = appStrings.account;

/** From the cloud to the device. */
export function createRestoreSteps(core: AccountCore, pipeline: BackupPipeline) {
  /** The current backup, or the recovery copy of that revision. */
  async function restoreSnapshot(revision: number | undefined, expected: ExpectedRevision) {
    // Returns before core.perform, so a restore without a session or a ready pipeline shows no
    // failure text.
    const token = core.usable()?.token;
    if (!token || !pipeline.isReady()) return;
    const step = async () => {
      const { current, recovery } = core.requireStatus(expected);
      // The revision of the current backup, also when an older copy is restored: it goes along
      // with the read and becomes lastBackupAt afterwards.
      const base = current?.updatedAt ?? null;
      const copy =
        revision === undefined ? current : recovery.find(({ updatedAt }) => updatedAt === revision);
      if (!copy) throw new AccountServiceError("backup-not-found", 404);
      // Stored before any store changes: half a restore must never be uploaded, whenever the app is ended.
      await core.amend({ backupEnabled: false, lastBackupAt: null, lastHash: null }, { uploadHash: null });
      const file = await readBackup(token, base, copy.size, revision);
      // The account may have changed during the download; its data must not land on the device
      // then.
      if (!core.isCurrent(token)) return;
      // With current 50 and recovery 40, 30, restoring 30 publishes 50, 30, 40, cut to
      // MAX_RECOVERY_COPIES.
      if (current && copy !== current) {
        core.publishCloud({ version: 1, current, recovery: withRecoveryCopies(recovery, current, copy) });
      }
      await pipeline.restore(JSON.stringify(file));
      const imageRecovery = { ...emptyImageRecovery(), restorePending: true };
      // Backup comes on again after the data is in place, and restorePending is stored with it, so
      // that images still missing are remembered if the app ends here.
      await core.amend({ backupEnabled: base !== null, lastBackupAt: base, imageRecovery });
      await repairImages(true);
    };
    await core.perform("restoring", step, { failureText: texts.restoreFailed });
  }

  async function repairImages(isManual: boolean) {
    const account = core.usable();
    if (!account || core.isStopped()) return;
    const { token, metadata } = account;
    const { restorePending, downloadAttempts, downloadAfter, downloadRemaining, nextDownloadAt } =
      metadata.imageRecovery;
    // An automatic run respects the limit of attempts and the cooldown; a manual one passes both
    // and counts as attempt 1.
    if (!isManual && (downloadAttempts >= MAX_AUTOMATIC_IMAGE_ATTEMPTS || Date.now() < nextDownloadAt))
      return;
    const attempt = isManual ? 1 : downloadAttempts + 1;
    const tried = { downloadAttempts: attempt, nextDownloadAt: Date.now() + IMAGE_RETRY_COOLDOWN_MS };
    // Most looks find nothing missing, and the app may be closed before they have.
    const wasPending = isManual || restorePending;
    // Stored before the download, so that a run cut short still uses up its attempt and starts the
    // cooldown.
    if (wasPending) await core.amend({}, { ...tried, restorePending: true });

    const { isKnown, total, pending, nextAfter } = await downloadCardImages(
      token,
      () => core.isCurrent(token),
      downloadAfter,
    );
    // An unknown result with nothing pending before leaves the metadata as it is.
    if (!core.isCurrent(token) || !(isKnown || wasPending)) return;
    // With 12 remaining before and 9 now, the attempts go back to 0; with 12 again, the attempt
    // counts. A first run compares with the total.
    const hasProgressed = pending < (downloadRemaining ?? total);
    await core.amend(
      {},
      pending > 0
        ? {
            ...tried,
            restorePending: true,
            downloadAfter: nextAfter ?? downloadAfter,
            downloadRemaining: pending,
            downloadAttempts: hasProgressed ? 0 : attempt,
          }
        : {
            restorePending: false,
            downloadAfter: null,
            downloadRemaining: null,
            downloadAttempts: 0,
            nextDownloadAt: 0,
          },
    );
    // An automatic run stays silent about its outcome here.
    if (isManual)
      core.patch(pending > 0 ? { error: texts.restoreImagesPending } : { notice: texts.restoreCompleted });
  }

  return {
    restore: (expected?: ExpectedRevision) => restoreSnapshot(undefined, expected),
    restoreRecovery: (revision: number, expected?: ExpectedRevision) => restoreSnapshot(revision, expected),
    async retryImages(isManual = false) {
      if (!core.usable()) return;
      const options = { failureText: texts.restoreImagesPending, keepsMessages: !isManual };
      await core.perform("restoring", () => repairImages(isManual), options);
    },
  };
}
