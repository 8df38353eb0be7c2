/*
 * Turns a snapshot into JSON text, bare or wrapped in the envelope of a plain file, after passing
 * it through the payload parser.
 */
import { BackupCryptoError } from "./backupErrors";
import { PLAIN_BACKUP_FORMAT, PLAIN_BACKUP_FORMAT_VERSION, type PortableSnapshot } from "./backupFormat";
import { parseBackupPayloadValue } from "./parseBackupPayload";

/** The snapshot as it would be read back; what could not be read back is not written. */
export function serializeBackupPayload(snapshot: PortableSnapshot): string {
  let firstIssue: string | undefined;
  // The parser may report several paths; `??=` keeps the first, which then goes into the error.
  const payload = parseBackupPayloadValue(snapshot, (path) => (firstIssue ??= path));
  if (!payload) throw new BackupCryptoError("invalid-source-data", firstIssue);
  try {
    return JSON.stringify(payload);
  } catch {
    throw new BackupCryptoError("invalid-source-data", "serialization");
  }
}

export function serializePlainBackupPayload(snapshot: PortableSnapshot): string {
  const payload = serializeBackupPayload(snapshot);
  // The payload is JSON text already, so it is spliced in as it is; stringifying it again would
  // make it a quoted string.
  return `{"format":"${PLAIN_BACKUP_FORMAT}","version":${PLAIN_BACKUP_FORMAT_VERSION},"payload":${payload}}`;
}
