/*
 * Hashes with Node's own code, to lower-case hex as on the device.
 */
import { createHash } from "node:crypto";

export async function sha256(bytes: Uint8Array): Promise<string> {
  return createHash("sha256").update(bytes).digest("hex");
}
