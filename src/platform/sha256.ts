import { CryptoDigestAlgorithm, digest } from "expo-crypto";
import { toHex } from "./toHex";

/** By the device's own code: lower-case hex, also of a large picture at once. */
export async function sha256(bytes: Uint8Array): Promise<string> {
  return toHex(new Uint8Array(await digest(CryptoDigestAlgorithm.SHA256, bytes as Uint8Array<ArrayBuffer>)));
}
