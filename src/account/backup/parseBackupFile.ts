/*
 * Sorts the text of a backup into a plain payload, an encrypted envelope or a refusal, without
 * decrypting anything. parseBackupFile takes both formats and parseBackupEnvelope only the
 * encrypted one; both leave the envelope to readEnvelope. Versions are compared before the rest is
 * checked, so a file from a newer app is reported as such even when its other fields are unknown
 * here.
 */
import { BACKUP_MAX_FILE_BYTES } from "@/core/account/backupLimit";
import { asFields, asInteger, type Fields, parseJson } from "@/core/parse";
import {
  BACKUP_CIPHER,
  BACKUP_FORMAT,
  BACKUP_FORMAT_VERSION,
  BACKUP_KDF,
  type BackupEnvelope,
  isSupportedBackupVersion,
  PLAIN_BACKUP_FORMAT,
  PLAIN_BACKUP_FORMAT_VERSION,
  type PortableSnapshot,
} from "./backupFormat";
import { parseBackupPayloadValue } from "./parseBackupPayload";

/**
 * The literal types of these two constants make up Refusal, so a new code has to be added there as
 * well.
 */
const INVALID = { status: "error", code: "invalid-file" } as const;
const NEWER = { status: "error", code: "newer-version" } as const;
type Refusal = typeof INVALID | typeof NEWER;

type ParsedEnvelope = { status: "ok"; envelope: BackupEnvelope } | Refusal;
type ParsedFile =
  | { status: "plain"; payload: PortableSnapshot }
  | { status: "encrypted"; envelope: BackupEnvelope }
  | Refusal;

export function parseBackupFile(text: string): ParsedFile {
  const file = asFields(parseJson(text));
  if (file?.format === BACKUP_FORMAT) {
    const read = readEnvelope(file);
    return read.status === "ok" ? { status: "encrypted", envelope: read.envelope } : read;
  }
  if (file?.format !== PLAIN_BACKUP_FORMAT) return INVALID;
  if (isAbove(file.version, PLAIN_BACKUP_FORMAT_VERSION)) return NEWER;
  // Asked before the payload is parsed, because the parser answers null for a newer version too
  // and the file would pass for a faulty one.
  if (isAbove(asFields(file.payload)?.version, BACKUP_FORMAT_VERSION)) return NEWER;
  // Gives false for a wrong wrapper version and null for a faulty payload; both end as INVALID.
  const payload = file.version === PLAIN_BACKUP_FORMAT_VERSION && parseBackupPayloadValue(file.payload);
  return payload ? { status: "plain", payload } : INVALID;
}

export function parseBackupEnvelope(text: string): ParsedEnvelope {
  const file = asFields(parseJson(text));
  return file?.format === BACKUP_FORMAT ? readEnvelope(file) : INVALID;
}

function readEnvelope(file: Fields): ParsedEnvelope {
  const { version } = file;
  if (isAbove(version, BACKUP_FORMAT_VERSION)) return NEWER;
  const cipher = asFields(file.cipher);
  const kdf = asFields(file.kdf);
  if (cipher?.algorithm !== BACKUP_CIPHER || kdf?.algorithm !== BACKUP_KDF) return INVALID;
  const { combined } = cipher;
  const { salt } = kdf;
  // The upper bound also limits how long deriving the key from a file can take.
  const iterations = asInteger(kdf.iterations, 100_000, 1_000_000);
  if (!isSupportedBackupVersion(version) || iterations === null || !isBase64(combined)) return INVALID;
  // 32 hex digits, in either case, are 16 bytes.
  if (typeof salt !== "string" || !/^[0-9a-f]{32}$/i.test(salt)) return INVALID;
  // Built from the checked fields alone, so unknown ones in the file are dropped.
  return {
    status: "ok",
    envelope: {
      cipher: { algorithm: BACKUP_CIPHER, combined },
      format: BACKUP_FORMAT,
      kdf: { algorithm: BACKUP_KDF, iterations, salt },
      version,
    },
  };
}

/** It looks for a wrong character: a pattern that repeats over megabytes overflows the engine's stack. */
function isBase64(value: unknown): value is string {
  if (typeof value !== "string") return false;
  const { length } = value;
  // At most two signs are taken as padding. "A===" keeps "A=" after the cut, and the "=" left over
  // is a wrong character.
  const padding = value.endsWith("==") ? 2 : value.endsWith("=") ? 1 : 0;
  const fits = length > 0 && length <= BACKUP_MAX_FILE_BYTES && length % 4 === 0;
  return fits && !/[^A-Za-z0-9+/]/.test(value.slice(0, length - padding));
}

/**
 * A version given as text is not above anything; it falls through to the later checks and is
 * refused as invalid.
 */
function isAbove(value: unknown, newest: number): boolean {
  return typeof value === "number" && value > newest;
}
