import { Easing, type EasingFunction, ReduceMotion } from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";

/** A timing that takes its time whatever the system asks for: something waits for it, or must be read. */
export function unskipped(duration: number, easing: EasingFunction = Easing.inOut(Easing.quad)) {
  return { duration, easing, reduceMotion: ReduceMotion.Never };
}

/** An animation's callback that hands the next step to the script, unless the animation was cut short. */
export function whenDone(step: () => void) {
  return (isComplete?: boolean) => {
    "worklet";
    if (isComplete) scheduleOnRN(step);
  };
}

/** From 0 at `from` to 1 at `to`, and no further. */
export function ramp(value: number, from: number, to: number): number {
  "worklet";
  return Math.min(1, Math.max(0, (value - from) / (to - from)));
}

/** 1 at `peak`, 0 before `from` and after `to`. */
export function swell(value: number, from: number, peak: number, to: number): number {
  "worklet";
  return Math.min(ramp(value, from, peak), ramp(value, to, peak));
}
