import { type SharedValue, useDerivedValue } from "react-native-reanimated";
import { useKeyboardOffset } from "@/platform/keyboard";

/** The covered height, frame by frame on the animation thread. */
export function useKeyboardMotion(enabled = true): SharedValue<number> {
  const { shared } = useKeyboardOffset();
  return useDerivedValue(() => (enabled ? -shared.get() : 0), [enabled, shared]) as SharedValue<number>;
}
