/*
 * Limits a dialog's height to what the window margins and the keyboard leave.
 */
import { useKeyboardInset } from "@/core/keyboard/useKeyboardGeometry";
import { useWholeWindow } from "@/platform/keyboard";

interface Options {
  enabled?: boolean;
  minimumAvailableHeight?: number;
  verticalMargin?: number;
}

/** The room that a dialog has above the keyboard. */
export function useKeyboardAwareDialog({
  enabled = true,
  minimumAvailableHeight = 220,
  verticalMargin = 16,
}: Options = {}) {
  const { height, width } = useWholeWindow();
  const keyboard = useKeyboardInset(enabled);
  const whole = Math.max(0, height - 2 * verticalMargin);
  // With a height of 800 whole is 768: a keyboard of 300 leaves 468, and one of 600 leaves 168,
  // which is raised to 220. In a small window whole caps that minimum.
  const availableHeight = Math.min(whole, Math.max(minimumAvailableHeight, whole - keyboard));
  return { availableHeight, dialogAvoidanceStyle: { maxHeight: availableHeight }, width };
}
