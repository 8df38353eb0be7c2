import { fnv1a32 } from "@/core/hash";

/** A number from 0 up to 1 that a text has on every device: the lake's stand-in for chance. */
export function phaseFor(text: string): number {
  return (fnv1a32(text) % 10_000) / 10_000;
}
