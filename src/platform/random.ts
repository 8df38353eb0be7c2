/*
 * Fills a new array of `count` bytes with random values.
 */
import { getRandomValues } from "expo-crypto";

/** Cryptographically strong. */
export function randomBytes(count: number): Uint8Array {
  return getRandomValues(new Uint8Array(count));
}
