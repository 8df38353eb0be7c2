import { AccessibilityInfo } from "react-native";

/** Tells now and at every change whether a screen reader is on; `onUnreadable` when the device can't say now. */
export function followScreenReader(listener: (isOn: boolean) => void, onUnreadable?: () => void): () => void {
  let isAnswerWanted = true;
  const subscription = AccessibilityInfo.addEventListener("screenReaderChanged", (isOn) => {
    isAnswerWanted = false;
    listener(isOn);
  });
  AccessibilityInfo.isScreenReaderEnabled().then(
    (isOn) => isAnswerWanted && listener(isOn),
    () => isAnswerWanted && onUnreadable?.(),
  );
  return () => {
    isAnswerWanted = false;
    subscription.remove();
  };
}
