import { type BackupMetadata, type BackupStatus, MAX_RECOVERY_COPIES } from "@/core/account/accountRecords";
import { AccountServiceError } from "@/core/account/accountServiceError";
import { readBackup, readBackupStatus, writeBackup } from "@/core/account/backupRequests";
import { backupContent } from "@/core/account/backupRules";
import { sha256 } from "@/platform/sha256";

interface Write {
  token: string;
  text: string;
  hash: string;
  known: BackupStatus;
  isReplacing: boolean;
}

type StatusAfterWrite = BackupStatus & { current: BackupMetadata };

export function contentHash(text: string): Promise<string> {
  return sha256(new TextEncoder().encode(backupContent(text)));
}

/** The recovery list once the service has put these copies at its head. */
export function withRecoveryCopies(recovery: readonly BackupMetadata[], ...first: BackupMetadata[]) {
  return [...first, ...recovery]
    .filter((copy, index, all) => all.findIndex(({ updatedAt }) => updatedAt === copy.updatedAt) === index)
    .slice(0, MAX_RECOVERY_COPIES);
}

/** Writes the backup, and answers what the cloud holds then. */
export async function storeInCloud(write: Write): Promise<StatusAfterWrite> {
  const { token, text, known, isReplacing } = write;
  try {
    const current = await writeBackup(token, text, known.current?.updatedAt ?? null, isReplacing);
    const replaced = isReplacing && known.current ? [known.current] : [];
    return { version: 1, current, recovery: withRecoveryCopies(known.recovery, ...replaced) };
  } catch (error) {
    const isUnsure = error instanceof AccountServiceError && (error.status === 0 || error.status >= 500);
    const stored = isUnsure && (await findStored(write).catch(() => null));
    if (stored) return stored;
    throw error;
  }
}

/** A write whose answer was lost may have arrived; it would then look like another device's. */
async function findStored({ token, hash, known, isReplacing }: Write): Promise<StatusAfterWrite | null> {
  const { current, recovery } = await readBackupStatus(token);
  const before = known.current?.updatedAt;
  if (!current || current.updatedAt === before) return null;
  if (isReplacing && before !== undefined && !recovery.some(({ updatedAt }) => updatedAt === before))
    return null;
  return (await holdsContent(token, current, hash)) ? { version: 1, current, recovery } : null;
}

/** Whether the cloud's current backup is the content of this hash. It may be large. */
export async function holdsContent(token: string, { updatedAt, size }: BackupMetadata, hash: string) {
  return (await contentHash(JSON.stringify(await readBackup(token, updatedAt, size)))) === hash;
}
