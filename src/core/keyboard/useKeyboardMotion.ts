import { type SharedValue, useDerivedValue } from "react-native-reanimated";
import { useSharedKeyboardOffset } from "@/platform/sharedKeyboardOffset";

/** The covered height, frame by frame on the animation thread. */
export function useKeyboardMotion(enabled = true): SharedValue<number> {
  const offset = useSharedKeyboardOffset();
  return useDerivedValue(() => (enabled ? -offset.get() : 0), [enabled, offset]) as SharedValue<number>;
}
