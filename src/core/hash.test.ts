/*
 * Compares the hashes with independent results, and the random id with the form of its standard.
 */
import { createHash } from "node:crypto";
import { createSha256 } from "@/platform/createSha256";
import { fnv1a32, randomId, sha256Hex } from "./hash";

test("SHA-256 agrees with the system's own at every padding length and in uneven steps", () => {
  // Padding takes at least nine bytes of a 64-byte block, so 55 bytes still fit into one block and
  // 56 need a second; 119 and 120 are the same edge one block later.
  for (const length of [0, 1, 55, 56, 63, 64, 65, 119, 120, 5000]) {
    const bytes = Uint8Array.from({ length }, (_, index) => (index * 31) & 255);
    const stepwise = createSha256();
    // 37 does not divide 64, so the steps end inside blocks.
    for (let at = 0; at < length; at += 37) stepwise.update(bytes.subarray(at, at + 37));
    const expected = createHash("sha256").update(bytes).digest("hex");
    expect([sha256Hex(bytes), stepwise.digestHex()]).toEqual([expected, expected]);
  }
  expect(sha256Hex("نية")).toBe(createHash("sha256").update("نية").digest("hex"));
});

test("FNV-1a gives the published values, unsigned", () => {
  expect([fnv1a32(""), fnv1a32("a"), fnv1a32("foobar")]).toEqual([0x811c9dc5, 0xe40c292c, 0xbf9cf968]);
});

test("random ids are version 4 UUIDs", () => {
  expect(randomId()).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/);
});
