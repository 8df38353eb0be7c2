/*
 * Does nothing with either argument: in a browser no vibration follows.
 */
import type { AndroidHaptic, HapticStrength } from "./haptics";

export function playHaptic(_android: AndroidHaptic, _elsewhere: HapticStrength): void {}
