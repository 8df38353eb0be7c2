import { deleteSecret, readSecret, type SecretAccess, writeSecret } from "@/platform/secureStore";
import type { RecordStorage } from "./blankAsMissing";

/** A phone's store for secrets takes no slash in a name. */
const nameOf = (key: string) => key.replaceAll("/", ".");

/** For a record that holds a secret. */
export function secretStorage(access?: SecretAccess): RecordStorage {
  return {
    async multiGet(keys) {
      const texts = await Promise.all(keys.map((key) => readSecret(nameOf(key))));
      return new Map(keys.map((key, index) => [key, texts[index] ?? null]));
    },
    setItem: (key, text) => writeSecret(nameOf(key), text, access),
    removeItem: (key) => deleteSecret(nameOf(key)),
  };
}
