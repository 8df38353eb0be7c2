import { createCipheriv, createDecipheriv, randomBytes } from "node:crypto";

export async function seal(key: Uint8Array, plaintext: Uint8Array, context: Uint8Array): Promise<string> {
  const nonce = randomBytes(12);
  const cipher = createCipheriv("aes-256-gcm", key, nonce).setAAD(context);
  return Buffer.concat([nonce, cipher.update(plaintext), cipher.final(), cipher.getAuthTag()]).toString(
    "base64",
  );
}

export async function unseal(key: Uint8Array, block: Uint8Array, context: Uint8Array): Promise<Uint8Array> {
  const cipher = createDecipheriv("aes-256-gcm", key, block.subarray(0, 12), { authTagLength: 16 });
  cipher.setAAD(context).setAuthTag(block.subarray(12).subarray(-16));
  return Uint8Array.from(Buffer.concat([cipher.update(block.subarray(12, -16)), cipher.final()]));
}
