import { pbkdf2Sync } from "node:crypto";

export async function deriveKey(
  password: Uint8Array,
  salt: Uint8Array,
  iterations: number,
): Promise<Uint8Array> {
  return Uint8Array.from(pbkdf2Sync(password, salt, iterations, 32, "sha256"));
}
