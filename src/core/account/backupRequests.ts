import {
  type BackupMetadata,
  type BackupStatus,
  parseBackupMetadata,
  parseBackupStatus,
} from "./accountRecords";
import { accountRequest, requireReply, sendAccountRequest } from "./accountRequest";
import { AccountServiceError } from "./accountServiceError";
import { BACKUP_MAX_FILE_BYTES } from "./backupLimit";

/** The cloud's current revision as this device last knew it: the service refuses a request with a stale one. */
type Base = number | null;

const baseHeader = (base: Base) => ({ "x-ostrel-backup-base": base === null ? "none" : String(base) });

export async function readBackupStatus(token: string): Promise<BackupStatus> {
  return requireReply(parseBackupStatus(await accountRequest("/backup/status", token)));
}

/** `text` is a plain backup file. One that could never be read back is refused as too large. */
export async function writeBackup(
  token: string,
  text: string,
  base: Base,
  replace: boolean,
): Promise<BackupMetadata> {
  if (text.length > BACKUP_MAX_FILE_BYTES) throw new AccountServiceError("backup-too-large", 413);
  const reply = await sendAccountRequest(replace ? "/backup/replace" : "/backup", token, {
    method: replace ? "POST" : "PUT",
    text,
    headers: baseHeader(base),
  });
  return requireReply(parseBackupMetadata(reply));
}

/** The current backup, or the recovery copy of that revision, unchecked. `size` is what the service told of it. */
export function readBackup(token: string, base: Base, size: number, revision?: number): Promise<unknown> {
  const isCurrent = revision === undefined;
  return sendAccountRequest(isCurrent ? "/backup" : `/backup/recovery/${revision}/restore`, token, {
    method: isCurrent ? "GET" : "POST",
    headers: baseHeader(base),
    replyLimit: BACKUP_MAX_FILE_BYTES,
    expectedSize: size,
  });
}
