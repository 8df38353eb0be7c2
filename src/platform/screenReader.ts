import { AccessibilityInfo } from "react-native";

/** Tells now and at every change whether a screen reader is on. */
export function followScreenReader(listener: (isOn: boolean) => void): () => void {
  const subscription = AccessibilityInfo.addEventListener("screenReaderChanged", listener);
  AccessibilityInfo.isScreenReaderEnabled().then(listener, () => undefined);
  return () => subscription.remove();
}
