/**
 * Keeps secrets in a map that a test can fill and look into directly. The functions go through
 * `attempt`, which rejects with a set failure before the map is touched.
 */
export const secrets = new Map<string, string>();

/** While set, every read and write rejects with it. */
export const secureStoreFailure: { current: Error | null } = { current: null };

async function attempt<T>(work: () => T): Promise<T> {
  if (secureStoreFailure.current) throw secureStoreFailure.current;
  return work();
}

export const readSecret = (key: string) => attempt(() => secrets.get(key) ?? null);
/**
 * A set failure gives null here, just like a missing key.
 */
export const readSecretOrNull = (key: string) => readSecret(key).catch(() => null);
export const writeSecret = (key: string, value: string) => attempt(() => void secrets.set(key, value));
export const deleteSecret = (key: string) => attempt(() => void secrets.delete(key));
