import * as Haptics from "expo-haptics";
import { Platform } from "react-native";

export type AndroidHaptic = `${Haptics.AndroidHaptics}`;
export type HapticStrength = "light" | "medium" | "heavy" | "soft" | "rigid";

/** Never fails and never waits: a phone without the motor, or with it switched off, stays still. */
export function playHaptic(android: AndroidHaptic, elsewhere: HapticStrength): void {
  const played =
    Platform.OS === "android"
      ? Haptics.performAndroidHapticsAsync(android as Haptics.AndroidHaptics)
      : Haptics.impactAsync(elsewhere as Haptics.ImpactFeedbackStyle);
  played.catch(() => undefined);
}
