/*
 * Encodes and writes a long text piece by piece, pausing in between so that other work gets its
 * turn. The caller hands over an open file, which is closed or aborted here.
 */
import { BackupFileError } from "@/account/backup/backupErrors";
import { type ProgressReceiver, reportProgress } from "@/account/backup/reportProgress";
import { BACKUP_MAX_FILE_BYTES } from "@/core/account/backupLimit";
import { pause } from "@/core/async/pause";
import type { FileWriter } from "@/platform/files";

const CHUNK_UNITS = 262_144;

/** Writes UTF-8 and closes the file; after a failure nothing of it is left. */
export async function writeTextInChunks(file: FileWriter, text: string, onProgress?: ProgressReceiver) {
  const encoder = new TextEncoder();
  let written = 0;
  try {
    for (let position = 0; position < text.length;) {
      let end = Math.min(text.length, position + CHUNK_UNITS);
      // A pair cut in two would be encoded as two replacement characters, so its first half moves
      // to the next chunk.
      if (end < text.length && isHighSurrogate(text.charCodeAt(end - 1))) end -= 1;
      const bytes = encoder.encode(text.slice(position, end));
      written += bytes.length;
      // Counts encoded bytes, which can outnumber the text's units, and checks before the write,
      // so the file never exceeds the limit.
      if (written > BACKUP_MAX_FILE_BYTES) throw new BackupFileError("file-too-large");
      await file.write(bytes);
      position = end;
      reportProgress(onProgress, position / text.length);
      await pause();
    }
    await file.close();
  } catch (error) {
    await file.abort();
    throw error;
  }
}

function isHighSurrogate(unit: number): boolean {
  return unit >= 0xd800 && unit <= 0xdbff;
}
