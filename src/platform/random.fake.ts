/*
 * Draws random bytes from Node, as a plain `Uint8Array` instead of a `Buffer`.
 */
import { randomBytes as nodeBytes } from "node:crypto";

export function randomBytes(count: number): Uint8Array {
  return new Uint8Array(nodeBytes(count));
}
