/*
 * Offers a quick 32-bit hash for text, random ids and SHA-256 in hex.
 */
import { createSha256 } from "@/platform/createSha256";
import { randomBytes } from "@/platform/random";
import { toHex } from "@/platform/toHex";

/** 32-bit FNV-1a over the UTF-16 code units, unsigned. */
export function fnv1a32(text: string): number {
  let hash = 2166136261;
  for (let index = 0; index < text.length; index += 1) {
    // `Math.imul` keeps the low 32 bits exactly; an ordinary product could pass 2^53 and lose
    // them.
    hash = Math.imul(hash ^ text.charCodeAt(index), 16777619);
  }
  return hash >>> 0;
}

/** A UUID, version 4. */
export function randomId(): string {
  const bytes = randomBytes(16);
  // The high four bits become the version, 4.
  bytes[6] = (bytes[6]! & 0x0f) | 0x40;
  // The top two bits become 10, so this digit is 8, 9, a or b.
  bytes[8] = (bytes[8]! & 0x3f) | 0x80;
  const hex = toHex(bytes);
  return [hex.slice(0, 8), hex.slice(8, 12), hex.slice(12, 16), hex.slice(16, 20), hex.slice(20)].join("-");
}

export function sha256Hex(data: string | Uint8Array): string {
  const hash = createSha256();
  hash.update(typeof data === "string" ? new TextEncoder().encode(data) : data);
  return hash.digestHex();
}
