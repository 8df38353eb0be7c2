export const secrets = new Map<string, string>();
/** The protection that each was last written with. */
export const secretAccess = new Map<string, string | undefined>();

export const secureStoreModule = {
  // Only Apple's module has these, as numbers; Android's ignores the choice.
  AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: "AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY",
  WHEN_UNLOCKED_THIS_DEVICE_ONLY: "WHEN_UNLOCKED_THIS_DEVICE_ONLY",
  getValueWithKeyAsync: async (key: string) => secrets.get(key) ?? null,
  async setValueWithKeyAsync(value: string, key: string, options: { keychainAccessible?: string }) {
    secrets.set(key, value);
    secretAccess.set(key, options.keychainAccessible);
  },
  deleteValueWithKeyAsync: async (key: string) => void secrets.delete(key),
};
