import { Easing, ReduceMotion } from "react-native-reanimated";

/** The curve of every entrance and fade of the onboarding. */
export const EASE_OUT = Easing.bezier(0.23, 1, 0.32, 1);

/** For `withTiming`: at once where the system asks for less motion. */
export function easeOut(duration: number) {
  return { duration, easing: EASE_OUT };
}

/** For a fade that carries meaning, and so runs whatever the system asks. */
export function alwaysEaseOut(duration: number) {
  return { duration, easing: EASE_OUT, reduceMotion: ReduceMotion.Never };
}
