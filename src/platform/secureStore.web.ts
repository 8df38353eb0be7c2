/*
 * Keeps secrets in IndexedDB, encrypted with AES-GCM. One key, made at the first use, serves them
 * all, and each secret is stored with the vector it was encrypted with. A missing secret reads as
 * null; one that cannot be decrypted rejects.
 */
import { createStore, del, get, set, update } from "idb-keyval";

interface Secret {
  iv: Uint8Array<ArrayBuffer>;
  content: ArrayBuffer;
}

/**
 * `createStore` sets up one store in a database, so the secrets and the key need a database each.
 */
const secrets = createStore("ostrel-secrets", "secrets");
const keys = createStore("ostrel-keys", "keys");

export async function readSecret(key: string): Promise<string | null> {
  const secret = await get<Secret>(key, secrets);
  if (!secret) return null;
  const content = await crypto.subtle.decrypt(
    { name: "AES-GCM", iv: secret.iv },
    await getKey(),
    secret.content,
  );
  return new TextDecoder().decode(content);
}

export async function readSecretOrNull(key: string): Promise<string | null> {
  return readSecret(key).catch(() => null);
}

export async function writeSecret(key: string, value: string): Promise<void> {
  // GCM must not meet the same vector twice under one key, so every write draws a new one, also
  // when it replaces a value.
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const content = await crypto.subtle.encrypt(
    { name: "AES-GCM", iv },
    await getKey(),
    new TextEncoder().encode(value),
  );
  await set(key, { iv, content } satisfies Secret, secrets);
}

export function deleteSecret(key: string): Promise<void> {
  return del(key, secrets);
}

/** The browser keeps the key and uses it, but hands it to nobody: copied files alone tell nothing. */
async function getKey(): Promise<CryptoKey> {
  const stored = await get<CryptoKey>("main", keys);
  if (stored) return stored;
  const created = await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, [
    "encrypt",
    "decrypt",
  ]);
  // Another tab may have been faster; its key holds.
  await update<CryptoKey>("main", (current) => current ?? created, keys);
  // Read back instead of returning `created`: if another tab's key was kept, a secret encrypted
  // with `created` could not be decrypted later.
  return (await get<CryptoKey>("main", keys))!;
}
