import * as SecureStore from "expo-secure-store";

/** When a secret can be read. Only Apple's devices tell the two apart. */
export type SecretAccess = "afterFirstUnlock" | "whileUnlocked";

function options(access: SecretAccess = "afterFirstUnlock"): SecureStore.SecureStoreOptions {
  return {
    keychainAccessible:
      access === "whileUnlocked"
        ? SecureStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY
        : SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
  };
}

/** Secrets that stay on this device. Rejects when the store cannot be read; null means "not there". */
export function readSecret(key: string): Promise<string | null> {
  return SecureStore.getItemAsync(key);
}

/** For secrets that can simply be asked for again: a failed read counts as none. */
export async function readSecretOrNull(key: string): Promise<string | null> {
  return readSecret(key).catch(() => null);
}

/** The first write of a key settles its `access`. */
export function writeSecret(key: string, value: string, access?: SecretAccess): Promise<void> {
  return SecureStore.setItemAsync(key, value, options(access));
}

export function deleteSecret(key: string): Promise<void> {
  return SecureStore.deleteItemAsync(key);
}
