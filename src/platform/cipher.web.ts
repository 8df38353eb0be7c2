type Bytes = Uint8Array<ArrayBuffer>;

const NONCE_BYTES = 12;
/** A multiple of three, so that only the last slice is padded. */
const SLICE_BYTES = 3 * 8192;

export async function seal(key: Uint8Array, plaintext: Uint8Array, context: Uint8Array): Promise<string> {
  const iv = crypto.getRandomValues(new Uint8Array(NONCE_BYTES));
  const rule = { name: "AES-GCM", iv, additionalData: context as Bytes };
  const sealed = await crypto.subtle.encrypt(rule, await importKey(key), plaintext as Bytes);
  // Twelve bytes need no padding either.
  return toBase64(iv) + toBase64(new Uint8Array(sealed));
}

export async function unseal(key: Uint8Array, block: Uint8Array, context: Uint8Array): Promise<Uint8Array> {
  const rule = { name: "AES-GCM", iv: block.slice(0, NONCE_BYTES), additionalData: context as Bytes };
  const sealed = block.subarray(NONCE_BYTES) as Bytes;
  return new Uint8Array(await crypto.subtle.decrypt(rule, await importKey(key), sealed));
}

function importKey(key: Uint8Array): Promise<CryptoKey> {
  return crypto.subtle.importKey("raw", key as Bytes, "AES-GCM", false, ["encrypt", "decrypt"]);
}

function toBase64(bytes: Uint8Array): string {
  const slices: string[] = [];
  for (let start = 0; start < bytes.length; start += SLICE_BYTES) {
    let binary = "";
    const end = Math.min(bytes.length, start + SLICE_BYTES);
    for (let index = start; index < end; index += 1) binary += String.fromCharCode(bytes[index]!);
    slices.push(btoa(binary));
  }
  return slices.join("");
}
