import { useKeyboardContext } from "react-native-keyboard-controller";
import type { SharedValue } from "react-native-reanimated";

/** The same as `useKeyboardOffset`, for the animation thread. */
export function useSharedKeyboardOffset(): SharedValue<number> {
  return useKeyboardContext().reanimated.height;
}
