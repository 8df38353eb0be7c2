import { randomBytes } from "./random";
import { toHex } from "./toHex";

/** For a file or folder that must not meet another. */
export function uniqueName(): string {
  return toHex(randomBytes(16));
}
