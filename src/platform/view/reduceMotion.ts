import { AccessibilityInfo } from "react-native";

/** Tells of every change of the system's setting for reduced motion, until the function it answers is called. */
export function onReduceMotionChange(listener: (isReduced: boolean) => void): () => void {
  const subscription = AccessibilityInfo.addEventListener("reduceMotionChanged", listener);
  return () => subscription.remove();
}
