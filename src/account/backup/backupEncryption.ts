/*
 * Turns a snapshot into the JSON text of a password-protected file, and back. Writing serializes
 * the snapshot, derives a key from the password and a fresh salt, and seals the text; reading
 * takes the same steps in reverse, with the salt and iteration count from the file. Both run
 * inside `withSecrets`, which holds the byte arrays to be wiped at the end.
 */
import { seal, unseal } from "@/platform/cipher";
import { deriveKey } from "@/platform/deriveKey";
import { randomBytes } from "@/platform/random";
import { toHex } from "@/platform/toHex";
import { BackupCryptoError } from "./backupErrors";
import {
  BACKUP_CIPHER,
  BACKUP_FORMAT,
  BACKUP_FORMAT_VERSION,
  BACKUP_KDF,
  BACKUP_KDF_ITERATIONS,
  type BackupEnvelope,
  type PortableSnapshot,
} from "./backupFormat";
import { decodeBase64, decodeUtf8 } from "./decodeInSlices";
import { parseBackupEnvelope } from "./parseBackupFile";
import { parseBackupPayload } from "./parseBackupPayload";
import { type ProgressReceiver, reportProgress } from "./reportProgress";
import { serializeBackupPayload } from "./serializeBackup";

const SALT_BYTES = 16;

/**
 * Registers the array and hands back the same one, not a copy: it must not be used once the work
 * has ended.
 */
type Secret = (bytes: Uint8Array) => Uint8Array;

/** Gives the text of the file. */
export function encryptBackupPayload(
  snapshot: PortableSnapshot,
  password: string,
  onProgress?: ProgressReceiver,
): Promise<string> {
  return withSecrets(async (secret) => {
    reportProgress(onProgress, 0);
    const text = serializeBackupPayload(snapshot);
    reportProgress(onProgress, 0.1);
    const salt = secret(randomBytes(SALT_BYTES));
    reportProgress(onProgress, 0.16);
    // The longest stretch of the progress, from 0.16 to 0.7, is given to this step.
    const key = secret(await deriveEncryptionKey(password, salt, BACKUP_KDF_ITERATIONS));
    reportProgress(onProgress, 0.7);
    const combined = await seal(key, secret(encode(text)), getAuthenticatedContext(BACKUP_FORMAT_VERSION));
    reportProgress(onProgress, 0.92);
    // The salt and the iteration count stay readable, because the key cannot be derived again
    // without them.
    const envelope: BackupEnvelope = {
      cipher: { algorithm: BACKUP_CIPHER, combined },
      format: BACKUP_FORMAT,
      kdf: { algorithm: BACKUP_KDF, iterations: BACKUP_KDF_ITERATIONS, salt: toHex(salt) },
      version: BACKUP_FORMAT_VERSION,
    };
    reportProgress(onProgress, 1);
    return JSON.stringify(envelope);
  });
}

export function decryptBackupPayload(
  text: string,
  password: string,
  onProgress?: ProgressReceiver,
): Promise<PortableSnapshot> {
  return withSecrets(async (secret) => {
    reportProgress(onProgress, 0);
    const read = parseBackupEnvelope(text);
    if (read.status === "error") throw new BackupCryptoError(read.code);
    const { cipher, kdf, version } = read.envelope;
    reportProgress(onProgress, 0.1);
    // Two hex digits make a byte: "0aff" gives 10 and 255. Without a single pair `match` would
    // return null, so the envelope has to be parsed first.
    const salt = secret(Uint8Array.from(kdf.salt.match(/../g)!, (pair) => Number.parseInt(pair, 16)));
    reportProgress(onProgress, 0.16);
    const key = secret(await deriveEncryptionKey(password, salt, kdf.iterations));
    reportProgress(onProgress, 0.7);

    let plaintext: Uint8Array;
    // Broken base64 and a failed unsealing share one code: the cipher's tag does not tell a wrong
    // password from altered bytes.
    try {
      const block = await decodeBase64(cipher.combined);
      reportProgress(onProgress, 0.76);
      plaintext = secret(await unseal(key, block, getAuthenticatedContext(version)));
    } catch {
      throw new BackupCryptoError("wrong-password-or-corrupt");
    }
    reportProgress(onProgress, 0.92);

    // The password was right by now. Invalid UTF-8, a parser that throws and one that returns null
    // all end as "invalid-data".
    const payload = await decodeUtf8(plaintext)
      .then(parseBackupPayload)
      .catch(() => null);
    if (!payload) throw new BackupCryptoError("invalid-data");
    reportProgress(onProgress, 1);
    return payload;
  });
}

/** Keyboards differ in how they compose a letter with its mark. */
function deriveEncryptionKey(password: string, salt: Uint8Array, iterations: number): Promise<Uint8Array> {
  // Has a scope of its own, so the password's bytes are wiped as soon as the key is there. The key
  // is not registered here; the caller does that.
  return withSecrets((secret) => deriveKey(secret(encode(password.normalize("NFC"))), salt, iterations));
}

/** Binds the envelope's version to the ciphertext. */
function getAuthenticatedContext(version: number): Uint8Array {
  // For version 15 this is "ostrel-encrypted-backup:15". Reading uses the version that the file
  // states, so an edited number fails to unseal, and a change to this text would lock out existing
  // files.
  return encode(`${BACKUP_FORMAT}:${version}`);
}

/** Whatever the work marks as secret is overwritten when it ends, also by a failure. */
async function withSecrets<T>(work: (secret: Secret) => Promise<T>): Promise<T> {
  const secrets: Uint8Array[] = [];
  try {
    // The `await` matters: with a bare `return`, `finally` would zero the arrays while the work
    // still uses them.
    return await work((bytes) => {
      secrets.push(bytes);
      return bytes;
    });
  } finally {
    for (const bytes of secrets) bytes.fill(0);
  }
}

function encode(text: string): Uint8Array {
  return new TextEncoder().encode(text);
}
