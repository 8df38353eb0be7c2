import { aesDecryptAsync, aesEncryptAsync, AESEncryptionKey, AESSealedData } from "expo-crypto";

/** AES-256-GCM. On every device a sealed block is the nonce, the ciphertext and the tag, in this order. */
const NONCE_BYTES = 12;
const TAG_BYTES = 16;

/** The block in Base64, under a new random nonce. `context` is not hidden, but must be the same to open it. */
export async function seal(key: Uint8Array, plaintext: Uint8Array, context: Uint8Array): Promise<string> {
  const sealed = await aesEncryptAsync(plaintext, await AESEncryptionKey.import(key), {
    nonce: { length: NONCE_BYTES },
    tagLength: TAG_BYTES,
    additionalData: context,
  });
  return sealed.combined("base64");
}

/** Takes bytes, as Android's module does whatever its type says. Fails for a wrong key and for any change. */
export async function unseal(key: Uint8Array, block: Uint8Array, context: Uint8Array): Promise<Uint8Array> {
  const sealed = AESSealedData.fromCombined(block, { ivLength: NONCE_BYTES, tagLength: TAG_BYTES });
  const opened = await aesDecryptAsync(sealed, await AESEncryptionKey.import(key), {
    additionalData: context,
  });
  // Android hands over its whole buffer, whose size is the cipher's estimate.
  return opened.subarray(0, block.length - NONCE_BYTES - TAG_BYTES);
}
