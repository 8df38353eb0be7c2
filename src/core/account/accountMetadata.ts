import { asFields, asFinite, asInteger, isSha256 } from "@/core/parse";
import { createListeners } from "@/core/state/listeners";
import { createRecord } from "@/core/storage/record";
import { type AccountProfile, isTextOrNull, parseProfile } from "./accountRecords";

/** How far the card pictures have come on their way to the cloud and back. */
export interface ImageRecovery {
  restorePending: boolean;
  /** Automatic attempts without progress, for the content of `uploadHash`. */
  uploadAttempts: number;
  uploadHash: string | null;
  downloadAttempts: number;
  /** The next pass begins after this picture. */
  downloadAfter: string | null;
  downloadRemaining: number | null;
  nextUploadAt: number;
  nextDownloadAt: number;
}

/** What the device remembers of the signed-in account. */
export interface AccountMetadata {
  version: 2;
  origin: string;
  profile: AccountProfile;
  /** Automatic backup is on. */
  backupEnabled: boolean;
  /** Of the content that this device last wrote. */
  lastHash: string | null;
  /** The revision that this device last wrote or restored. */
  lastBackupAt: number | null;
  imageRecovery: ImageRecovery;
}

export function emptyImageRecovery(): ImageRecovery {
  return {
    restorePending: false,
    uploadAttempts: 0,
    uploadHash: null,
    downloadAttempts: 0,
    downloadAfter: null,
    downloadRemaining: null,
    nextUploadAt: 0,
    nextDownloadAt: 0,
  };
}

const record = createRecord<AccountMetadata | null>({
  key: "@vererazu/account/v1",
  empty: () => null,
  parse: parseAccountMetadata,
  isEmpty: (metadata) => metadata === null,
});

/**
 * The remembered account, after all writes asked for so far. Null also for a damaged record and for one
 * of another server.
 */
export async function readAccountMetadata(origin: string): Promise<AccountMetadata | null> {
  const metadata = await record.read();
  return metadata?.origin === origin ? metadata : null;
}

/** Null removes the record. */
export function saveAccountMetadata(metadata: AccountMetadata | null): Promise<void> {
  return record.write(metadata);
}

/** One that was on its way is forgotten, too. */
export function withoutLastBackup(metadata: AccountMetadata): AccountMetadata {
  const imageRecovery = { ...metadata.imageRecovery, uploadHash: null };
  return { ...metadata, lastHash: null, lastBackupAt: null, imageRecovery };
}

const forgetting = createListeners();
/** For whoever holds the metadata, and would write the last backup back. */
export const onLastBackupForgotten = forgetting.add;

/** The next backup then waits until the one in the cloud was restored. */
export async function forgetLastBackup(): Promise<void> {
  forgetting.notify();
  await record.update((metadata) => metadata && withoutLastBackup(metadata));
}

function parseAccountMetadata(value: unknown): AccountMetadata | null {
  const fields = asFields(value);
  const profile = parseProfile(fields?.profile);
  const isValid =
    fields?.version === 2 &&
    profile !== null &&
    typeof fields.backupEnabled === "boolean" &&
    isTextOrNull(fields.lastHash) &&
    (fields.lastBackupAt === null || (asFinite(fields.lastBackupAt) ?? -1) >= 0) &&
    isImageRecovery(fields.imageRecovery);
  return isValid ? ({ ...fields, profile } as AccountMetadata) : null;
}

function isImageRecovery(value: unknown): boolean {
  const fields = asFields(value);
  const isCount = (count: unknown) => asInteger(count, 0) !== null;
  return (
    typeof fields?.restorePending === "boolean" &&
    isTextOrNull(fields.uploadHash) &&
    (fields.downloadAfter === null || isSha256(fields.downloadAfter)) &&
    (fields.downloadRemaining === null || isCount(fields.downloadRemaining)) &&
    [fields.uploadAttempts, fields.downloadAttempts, fields.nextUploadAt, fields.nextDownloadAt].every(
      isCount,
    )
  );
}
