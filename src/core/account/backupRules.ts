import { asFields } from "@/core/parse";
import type { AccountMetadata } from "./accountMetadata";
import type { BackupMetadata, BackupStatus } from "./accountRecords";

export const IMAGE_RETRY_COOLDOWN_MS = 60_000;
/** So many attempts in a row may bring no progress; after them only the user starts another. */
export const MAX_AUTOMATIC_IMAGE_ATTEMPTS = 3;
/** An unchanged backup is written again at this age. */
export const BACKUP_INTERVAL = 86_400_000;

export type AccountStatus = "idle" | "signing-in" | "signing-out" | "deleting" | "backing-up" | "restoring";

export function canStartOperation(status: AccountStatus, ready: boolean): boolean {
  return ready && status === "idle";
}

/** The cloud holds data that this device has neither written nor restored. */
export function needsBackupRestore(
  { lastBackupAt }: Pick<AccountMetadata, "lastBackupAt">,
  { current, recovery }: BackupStatus,
): boolean {
  return current ? current.updatedAt !== lastBackupAt : recovery.length > 0;
}

export function backupImagesIncomplete(backup: BackupMetadata | null): boolean {
  return backup !== null && (!backup.images || backup.images.missing > 0);
}

export function shouldBackUp(lastAt: number | null, lastHash: string | null, hash: string, now: number) {
  return lastAt === null || lastHash !== hash || now - lastAt >= BACKUP_INTERVAL || now < lastAt;
}

/** Up to the time, in the form in which a backup is written. */
const OWN_BEGINNING = /^(\{"format":"[\w-]+","version":\d+,"payload":\{"createdAt":)\d+/;

/** A plain backup file without its time of creation: the same data gives the same text. */
export function backupContent(text: string): string {
  // A large file takes long to be read and written again, only for this one number.
  const [beginning, kept] = OWN_BEGINNING.exec(text) ?? [];
  if (beginning) return `${kept}0${text.slice(beginning.length)}`;
  const file: unknown = JSON.parse(text);
  const payload = asFields(asFields(file)?.payload);
  if (payload) payload.createdAt = 0;
  return JSON.stringify(file);
}

interface AgeTexts {
  never: string;
  justNow: string;
  minutes(count: number): string;
  hours(count: number): string;
  days(count: number): string;
}

export function relativeBackupTime(at: number | null, now: number, texts: AgeTexts): string {
  if (at === null) return texts.never;
  const minutes = Math.floor((now - at) / 60_000);
  if (minutes < 1) return texts.justNow;
  if (minutes < 60) return texts.minutes(minutes);
  return minutes < 1440 ? texts.hours(Math.floor(minutes / 60)) : texts.days(Math.floor(minutes / 1440));
}
