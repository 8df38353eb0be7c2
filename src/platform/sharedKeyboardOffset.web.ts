import { makeMutable, type SharedValue, withTiming } from "react-native-reanimated";
import { getKeyboardHeight, KEYBOARD_MOVE_MS, onKeyboardChange } from "./keyboard.web";

/** In a file of its own, so that the start does not load the animation library. */
const offset = makeMutable(-getKeyboardHeight());

onKeyboardChange((phase, height) => {
  if (phase === "willShow" || phase === "willHide")
    offset.set(withTiming(-height, { duration: KEYBOARD_MOVE_MS }));
});

export function useSharedKeyboardOffset(): SharedValue<number> {
  return offset;
}
