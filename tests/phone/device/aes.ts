/*
 * Does AES-256-GCM with Node's crypto behind async calls. Encrypting gives one block of nonce,
 * ciphertext and tag; `fromCombined` pairs such a block with its two lengths, and decrypting cuts
 * it up again by them.
 */
import { createCipheriv, createDecipheriv, randomBytes } from "node:crypto";

interface Sealed {
  block: Buffer;
  ivLength: number;
  tagLength: number;
}

/** The cipher of expo-crypto. As on Android, a combined block is taken only as bytes. */
export const aes = {
  AESEncryptionKey: { import: async (bytes: Uint8Array) => Buffer.from(bytes) },
  AESSealedData: {
    fromCombined(block: unknown, { ivLength = 12, tagLength = 16 } = {}): Sealed {
      if (!ArrayBuffer.isView(block)) throw new Error("Cannot convert a string to a Kotlin ByteArray");
      // With the defaults a block needs 12 + 16 = 28 bytes; one of exactly 28 passes and holds an
      // empty ciphertext.
      if (block.byteLength < ivLength + tagLength) throw new Error("Invalid SealedData config");
      return { block: Buffer.from(block as Uint8Array), ivLength, tagLength };
    },
  },
  async aesEncryptAsync(
    plaintext: Uint8Array,
    key: Buffer,
    options: { nonce: { length: number }; tagLength: number; additionalData: Uint8Array },
  ) {
    const nonce = randomBytes(options.nonce.length);
    const cipher = createCipheriv("aes-256-gcm", key, nonce, { authTagLength: options.tagLength });
    cipher.setAAD(options.additionalData);
    // The order counts: the tag exists only once `final` has run.
    const block = Buffer.concat([nonce, cipher.update(plaintext), cipher.final(), cipher.getAuthTag()]);
    return {
      combined: async (form?: string) => (form === "base64" ? block.toString(form) : Uint8Array.from(block)),
    };
  },
  async aesDecryptAsync(
    { block, ivLength, tagLength }: Sealed,
    key: Buffer,
    options: { additionalData: Uint8Array },
  ) {
    const cipher = createDecipheriv("aes-256-gcm", key, block.subarray(0, ivLength), {
      authTagLength: tagLength,
    });
    // With the defaults, a 33-byte block has its nonce in bytes 0 to 11, ciphertext in 12 to 16
    // and tag in the last 16. If key, block or additional data differ, `final` throws and no
    // plaintext is returned.
    cipher.setAAD(options.additionalData).setAuthTag(block.subarray(-tagLength));
    return Uint8Array.from(
      Buffer.concat([cipher.update(block.subarray(ivLength, -tagLength)), cipher.final()]),
    );
  },
};
