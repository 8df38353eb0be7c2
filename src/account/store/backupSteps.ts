import type { BackupPipeline } from "@/account/backup/backupPipeline";
import { uploadCardImages } from "@/account/images/uploadCardImages";
import { type AccountMetadata, saveAccountMetadata } from "@/core/account/accountMetadata";
import type { BackupMetadata } from "@/core/account/accountRecords";
import { AccountServiceError } from "@/core/account/accountServiceError";
import {
  backupImagesIncomplete,
  IMAGE_RETRY_COOLDOWN_MS,
  MAX_AUTOMATIC_IMAGE_ATTEMPTS,
  needsBackupRestore,
  shouldBackUp,
} from "@/core/account/backupRules";
import { appStrings } from "@/core/texts/appStrings";
import type { ExpectedRevision } from "./account";
import type { AccountCore } from "./accountCore";
import { contentHash, storeInCloud } from "./storeInCloud";

/** "manual" writes whether or not anything has changed; "replace" also over another device's backup. */
type BackupKind = "automatic" | "manual" | "replace";

/** From the device to the cloud. */
export function createBackupSteps(core: AccountCore, pipeline: BackupPipeline) {
  /** The last write by the device's own clock, which may differ from the service's. */
  let lastUpload: { owner: string; revision: number; at: number } | null = null;

  function isDue({ profile, lastBackupAt, lastHash, imageRecovery }: AccountMetadata, hash: string): boolean {
    const now = Date.now();
    if (imageRecovery.uploadHash === hash) {
      // The limit is for pictures only. Content that has not arrived, as when offline, is tried for ever.
      const hasGivenUp = lastHash === hash && imageRecovery.uploadAttempts >= MAX_AUTOMATIC_IMAGE_ATTEMPTS;
      if (hasGivenUp || now < imageRecovery.nextUploadAt) return false;
    }
    const own = lastUpload?.owner === profile.id && lastUpload.revision === lastBackupAt ? lastUpload : null;
    return (
      backupImagesIncomplete(profile.backup) || shouldBackUp(own?.at ?? lastBackupAt, lastHash, hash, now)
    );
  }

  async function backup(kind: BackupKind, expected?: ExpectedRevision) {
    const account = core.usable();
    if (!account || !pipeline.isReady() || (kind === "automatic" && !account.metadata.backupEnabled)) return;
    const { token } = account;
    await core.perform("backing-up", async () => {
      const { imageRecovery, lastHash } = account.metadata;
      // A write without an answer may have arrived, and can be told only by the hash that this one replaces.
      if (imageRecovery.uploadHash && imageRecovery.uploadHash !== lastHash)
        await core.refreshBackupStatus(token);
      const metadata = core.state.get().metadata ?? account.metadata;
      const known = core.requireStatus(expected);
      const isReplacing = kind === "replace";
      const { text, imageIds } = await pipeline.snapshot();
      // Only now: the snapshot itself may have come upon something damaged that the cloud still has.
      if (!isReplacing && needsBackupRestore(core.state.get().metadata ?? metadata, known))
        throw new AccountServiceError("backup-restore-required");
      const hash = await contentHash(text);
      if (kind === "automatic" && !isDue(metadata, hash)) return;

      const { uploadHash, uploadAttempts } = metadata.imageRecovery;
      const attempt = kind === "automatic" && uploadHash === hash ? uploadAttempts + 1 : 1;
      const nextUploadAt = Date.now() + IMAGE_RETRY_COOLDOWN_MS;
      await core.amend({}, { uploadAttempts: attempt, uploadHash: hash, nextUploadAt });
      await uploadCardImages(imageIds, token, () => core.isCurrent(token));
      if (!core.isCurrent(token)) return;
      const status = await storeInCloud({ token, text, hash, known, isReplacing });
      if (!core.isCurrent(token)) return;
      core.publishCloud(status);
      await recordWrite(metadata, status.current, hash);
    });
  }

  async function recordWrite({ profile, lastHash }: AccountMetadata, stored: BackupMetadata, hash: string) {
    lastUpload = { owner: profile.id, revision: stored.updatedAt, at: Date.now() };
    const isIncomplete = backupImagesIncomplete(stored);
    const missingBefore = lastHash === hash ? profile.backup?.images?.missing : stored.images?.total;
    const hasProgressed =
      stored.images && missingBefore !== undefined && stored.images.missing < missingBefore;
    await core.amend(
      {
        profile: { ...profile, backup: stored },
        backupEnabled: true,
        lastHash: hash,
        lastBackupAt: stored.updatedAt,
      },
      {
        ...((!isIncomplete || hasProgressed) && { uploadAttempts: 0 }),
        ...(!isIncomplete && { uploadHash: null, nextUploadAt: 0 }),
      },
    );
    if (isIncomplete) core.patch({ error: appStrings.account.backupImagesPending });
  }

  async function setAutoBackup(backupEnabled: boolean) {
    let hasChanged = false;
    await core.perform("idle", async () => {
      const metadata = core.usable()?.metadata;
      if (!metadata || metadata.backupEnabled === backupEnabled) return;
      if (backupEnabled && needsBackupRestore(metadata, core.requireStatus())) {
        throw new AccountServiceError("backup-restore-required");
      }
      // Stored before it shows: a switch that reads "off" must be off after a restart too.
      // A write that was lost before must not switch it on again when it is found.
      const imageRecovery = { ...metadata.imageRecovery, uploadHash: null };
      const changed = { ...metadata, backupEnabled, imageRecovery };
      await saveAccountMetadata(changed);
      core.patch({ metadata: changed });
      hasChanged = true;
    });
    if (hasChanged && backupEnabled) await backup("automatic");
  }

  return {
    backUpIfDue: () => backup("automatic"),
    operations: {
      backupNow: () => backup("manual"),
      replaceBackup: (expected?: ExpectedRevision) => backup("replace", expected),
      setAutoBackup,
      async retryBackupStatus() {
        const { token } = core.state.get();
        if (token) await core.perform("idle", () => core.refreshBackupStatus(token));
      },
    },
  };
}
