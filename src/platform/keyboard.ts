import { type Animated, Dimensions, type HostInstance, TextInput, useWindowDimensions } from "react-native";
import { KeyboardController, KeyboardEvents, useKeyboardContext } from "react-native-keyboard-controller";

export { KeyboardProvider } from "react-native-keyboard-controller";

export type KeyboardPhase = "willShow" | "didShow" | "willHide" | "didHide";

const events = {
  willShow: "keyboardWillShow",
  didShow: "keyboardDidShow",
  willHide: "keyboardWillHide",
  didHide: "keyboardDidHide",
} as const;

/** 0 while no keyboard is there. */
export function getKeyboardHeight(): number {
  return KeyboardController.isVisible() ? KeyboardController.state().height : 0;
}

export function onKeyboardChange(listener: (phase: KeyboardPhase, height: number) => void): () => void {
  const subscriptions = (Object.keys(events) as KeyboardPhase[]).map((phase) =>
    KeyboardEvents.addListener(events[phase], ({ height }) => listener(phase, height)),
  );
  return () => subscriptions.forEach((subscription) => subscription.remove());
}

/** How far the keyboard reaches up, frame by frame and as a negative number. */
export function useKeyboardOffset(): Animated.Value | Animated.AnimatedMultiplication<number> {
  return useKeyboardContext().animated.height;
}

export interface WholeWindow {
  width: number;
  height: number;
  /** With the system's bars. */
  screenHeight: number;
}

/** The window's size as it is without a keyboard. */
export function useWholeWindow(): WholeWindow {
  const { width, height } = useWindowDimensions();
  return { width, height, screenHeight: Dimensions.get("screen").height };
}

export function getFocusedField(): HostInstance | null {
  return TextInput.State.currentlyFocusedInput();
}
