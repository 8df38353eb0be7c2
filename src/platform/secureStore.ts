import * as SecureStore from "expo-secure-store";

const options: SecureStore.SecureStoreOptions = {
  keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
};

/** Secrets that stay on this device. Rejects when the store cannot be read; null means "not there". */
export function readSecret(key: string): Promise<string | null> {
  return SecureStore.getItemAsync(key, options);
}

/** For secrets that can simply be asked for again: a failed read counts as none. */
export async function readSecretOrNull(key: string): Promise<string | null> {
  return readSecret(key).catch(() => null);
}

export function writeSecret(key: string, value: string): Promise<void> {
  return SecureStore.setItemAsync(key, value, options);
}

export function deleteSecret(key: string): Promise<void> {
  return SecureStore.deleteItemAsync(key, options);
}
