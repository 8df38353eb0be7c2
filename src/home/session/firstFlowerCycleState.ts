interface Newcomer {
  isNewUserInstall: boolean;
  preferencesReady: boolean;
  hasSavedTimerSettings: boolean;
  gardenFailed: boolean;
  gardenReady: boolean;
  plantCount: number;
}

/**
 * Whether a new user's short first cycle still applies, the one that grows the first flower.
 * "unknown" is not settled yet: no length may be shown for it.
 */
export function firstFlowerCycleState(user: Newcomer): "off" | "unknown" | "applies" {
  if (!user.isNewUserInstall) return "off";
  if (!user.preferencesReady) return "unknown";
  if (user.hasSavedTimerSettings || user.gardenFailed) return "off";
  if (!user.gardenReady) return "unknown";
  return user.plantCount === 0 ? "applies" : "off";
}
