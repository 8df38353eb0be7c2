// Files under a password, made and read by Node.js's own cipher and with none of the app's code.
import { createCipheriv, createDecipheriv, pbkdf2Sync, randomBytes } from "node:crypto";

/**
 * Part of the authenticated data in both directions, so a file with another format name does not
 * decrypt.
 */
const FORMAT = "ostrel-encrypted-backup";

/**
 * The iteration count is written into the file for its reader. unlockFile derives with 310,000
 * rounds instead, so it does not open what this makes.
 */
export function lockFile(content: string | Buffer, password: string, version = 15): string {
  const [salt, nonce] = [randomBytes(16), randomBytes(12)];
  const cipher = createCipheriv("aes-256-gcm", pbkdf2Sync(password, salt, 100_000, 32, "sha256"), nonce);
  cipher.setAAD(Buffer.from(`${FORMAT}:${version}`));
  // The elements run in order: the tag exists only after final(). The result is 12 bytes of nonce,
  // the ciphertext, then 16 bytes of tag.
  const block = Buffer.concat([
    nonce,
    cipher.update(Buffer.from(content)),
    cipher.final(),
    cipher.getAuthTag(),
  ]);
  return JSON.stringify({
    cipher: { algorithm: "AES-256-GCM", combined: block.toString("base64") },
    format: FORMAT,
    kdf: { algorithm: "PBKDF2-HMAC-SHA256", iterations: 100_000, salt: salt.toString("hex") },
    version,
  });
}

export function unlockFile(text: string, password: string): string {
  const block = Buffer.from(JSON.parse(text).cipher.combined, "base64");
  const key = pbkdf2Sync(password, Buffer.from(JSON.parse(text).kdf.salt, "hex"), 310_000, 32, "sha256");
  const cipher = createDecipheriv("aes-256-gcm", key, block.subarray(0, 12));
  // Both must be set before final(), which throws on a wrong password or altered bytes.
  cipher.setAAD(Buffer.from(`${FORMAT}:15`)).setAuthTag(block.subarray(-16));
  return Buffer.concat([cipher.update(block.subarray(12, -16)), cipher.final()]).toString();
}
