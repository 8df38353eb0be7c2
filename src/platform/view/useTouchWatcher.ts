import type { ViewProps } from "react-native";

export type TouchWatcherProps = Pick<ViewProps, "onTouchStart" | "onTouchEnd" | "onTouchCancel">;

/**
 * Watches every finger and pointer without taking it: tells true whenever one goes down, and false
 * when the last has gone. Spread the answer on the screen's outermost view.
 */
export function useTouchWatcher(enabled: boolean, onTouch: (active: boolean) => void): TouchWatcherProps {
  if (!enabled) return {};
  return {
    onTouchStart: () => onTouch(true),
    onTouchEnd: ({ nativeEvent }) => nativeEvent.touches.length === 0 && onTouch(false),
    onTouchCancel: () => onTouch(false),
  };
}
