/*
 * Carries backup text between the app and the system: out through the share sheet or a folder the
 * user picks, and in through the document picker. Sizes are checked before the costly steps, and
 * failures while saving or reading reach the caller as `BackupFileError`. Saving and picking give
 * null when the user chooses nothing. Files in the cache are temporary, and the failure paths here
 * clear them away too.
 */
import { BackupFileError } from "@/account/backup/backupErrors";
import type { ProgressReceiver } from "@/account/backup/reportProgress";
import { BACKUP_MAX_FILE_BYTES } from "@/core/account/backupLimit";
import { NATIVE_PICKER_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { shareTemporaryFile } from "@/core/kit/shareTemporaryFile";
import { toLocalDayKey } from "@/core/time/days";
import { formatClock } from "@/core/time/formatTime";
import { files } from "@/platform/files";
import { pickDocument } from "@/platform/pickers";
import { canShareFiles, type SharedFile } from "@/platform/share";
import { pickUserFolder, type UserFolder } from "@/platform/userFolder";
import { writeTextInChunks } from "./writeTextInChunks";

export const BACKUP_FILE_EXTENSION = ".ostrel";
const MEDIA_TYPE = "application/json";

export interface PickedBackupFile {
  name: string;
  serialized: string;
}

interface WriteOptions {
  /**
   * The same receiver is passed on for each file of a backup in parts.
   */
  onWriteProgress?: ProgressReceiver;
  /** Awaited before the system shows its sheet or picker. */
  onBeforePresent?: () => Promise<void>;
}

/**
 * Counts for as long as the module is loaded and keeps names apart that are made within the same
 * millisecond.
 */
let namesGiven = 0;

export function createBackupFilename(): string {
  const now = Date.now();
  namesGiven += 1;
  // A clock of 14:05 becomes 1405, as some file systems do not allow a colon in a name.
  const time = formatClock(now).replace(":", "");
  return `ostrel-backup-${toLocalDayKey(now)}-${time}-${now}-${namesGiven}${BACKUP_FILE_EXTENSION}`;
}

/** Ends when the share sheet is closed. */
export async function shareBackupFile(
  text: string,
  title: string,
  { onDownload, ...options }: WriteOptions & Pick<SharedFile, "onDownload"> = {},
): Promise<void> {
  if (!(await canShareFiles())) throw new BackupFileError("sharing-unavailable");
  // The length counts UTF-16 units, and UTF-8 needs at least one byte for each. A text refused
  // here is therefore certainly too large, and no file has been made for it yet.
  refuseTooLarge(text.length);
  async function makeFile() {
    const uri = files.uri("cache", createBackupFilename());
    try {
      await writeTextInChunks(await files.openWriter(uri), text, options.onWriteProgress);
      await options.onBeforePresent?.();
      return uri;
    } catch (error) {
      // On this path the address is not returned to `shareTemporaryFile`, so a partly written file
      // has to be removed here.
      await removeCachedFile(uri);
      throw error;
    }
  }
  await shareTemporaryFile(makeFile, {
    mimeType: MEDIA_TYPE,
    typeId: "public.json",
    title,
    onDownload,
  });
}

/** Null when the user picked no folder. The files of a backup in parts share one; the last one's name is given. */
export async function saveBackupFile(
  text: string | readonly string[],
  options: WriteOptions = {},
): Promise<{ name: string; place: UserFolder["kind"] } | null> {
  // A single text becomes a list of one, and a list stays as it is.
  const texts = [text].flat();
  // All parts are checked before the picker opens, so an oversized last part cannot leave the
  // earlier ones behind in the folder.
  for (const { length } of texts) refuseTooLarge(length);
  await options.onBeforePresent?.();
  const folder = await waitForNativeOperation(pickUserFolder(), { timeoutMs: NATIVE_PICKER_TIMEOUT_MS });
  if (!folder) return null;
  try {
    let name = "";
    // Written one after the other, in the order in which they are to be imported.
    for (const part of texts) {
      const file = await folder.createFile(createBackupFilename(), MEDIA_TYPE);
      await writeTextInChunks(file, part, options.onWriteProgress);
      name = file.name;
    }
    return { name, place: folder.kind };
  } catch (error) {
    // An error that already names its reason passes unchanged; anything else becomes a failed
    // write.
    throw error instanceof BackupFileError ? error : new BackupFileError("write-failed");
  }
}

/** Null when the user picked none. */
export async function pickBackupFile(): Promise<PickedBackupFile | null> {
  const picked = await waitForNativeOperation(pickDocument(), { timeoutMs: NATIVE_PICKER_TIMEOUT_MS });
  if (!picked) return null;
  try {
    // The picker may not know the size, which then counts as 0 and passes, so the file system is
    // asked next. Both checks come before the text is read into memory.
    refuseTooLarge(picked.size ?? 0);
    refuseTooLarge((await files.size(picked.uri)) ?? 0);
    return { name: picked.name, serialized: await files.readText(picked.uri) };
  } catch (error) {
    throw error instanceof BackupFileError ? error : new BackupFileError("read-failed");
  } finally {
    // Runs after a successful read, a refusal and a failed read alike; the text has been read in
    // full by then.
    await removeCachedFile(picked.uri);
  }
}

/** Never the user's own file, should a picker hand that over instead of a copy. */
async function removeCachedFile(uri: string): Promise<void> {
  // The slash keeps out a neighbouring folder whose name merely begins like the cache's. A failed
  // removal is ignored, so that it does not replace the result or the error already on its way.
  if (uri.startsWith(`${files.uri("cache")}/`)) await files.remove(uri).catch(() => undefined);
}

/**
 * A size exactly at the limit passes.
 */
function refuseTooLarge(size: number): void {
  if (size > BACKUP_MAX_FILE_BYTES) throw new BackupFileError("file-too-large");
}
