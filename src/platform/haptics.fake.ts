/*
 * Notes down the Android effect of a call instead of playing it; the other strength is dropped.
 */
import type { AndroidHaptic, HapticStrength } from "./haptics";

export const playedHaptics: AndroidHaptic[] = [];

export function playHaptic(android: AndroidHaptic, _elsewhere: HapticStrength): void {
  playedHaptics.push(android);
}
