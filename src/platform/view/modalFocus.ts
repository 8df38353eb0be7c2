import { AccessibilityInfo, type View } from "react-native";

/** A phone has no Tab key to hold back. */
export function keepTabInsideModal(): () => void {
  return () => {};
}

export function returnFocusFromMenu(): () => void {
  return () => {};
}

export function focusControlIn(_view: View | null): void {}

/** A screen reader goes on from there. */
export function focusHeading(view: View | null): void {
  if (view) AccessibilityInfo.sendAccessibilityEvent(view, "focus");
}
