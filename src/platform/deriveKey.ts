import { TurboModuleRegistry } from "react-native";

const KEY_BYTES = 32;

/** PBKDF2 with HMAC-SHA256. The screen goes on drawing meanwhile. */
export async function deriveKey(
  password: Uint8Array,
  salt: Uint8Array,
  iterations: number,
): Promise<Uint8Array> {
  const native = loadNativeCrypto();
  if (native) {
    return new Promise((resolve, reject) =>
      native.pbkdf2(password, salt, iterations, KEY_BYTES, "sha256", (error, key) =>
        key ? resolve(key) : reject(error),
      ),
    );
  }
  // The same key, some two hundred times slower.
  const { pbkdf2Async } = await import("@noble/hashes/pbkdf2.js");
  const { sha256 } = await import("@noble/hashes/sha2.js");
  return pbkdf2Async(sha256, password, salt, { c: iterations, dkLen: KEY_BYTES, asyncTick: 8 });
}

function loadNativeCrypto(): typeof import("react-native-quick-crypto") | null {
  // Asked first: the bundler reports a module that throws while loading as fatal, whoever catches it.
  if (!["NitroModules", "QuickBase64"].every((name) => TurboModuleRegistry.get(name))) return null;
  try {
    return require("react-native-quick-crypto");
  } catch {
    return null;
  }
}
