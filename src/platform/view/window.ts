import { Dimensions, type HostInstance, useWindowDimensions } from "react-native";

export interface WindowSize {
  width: number;
  height: number;
  fontScale: number;
}

export interface WindowRect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** The room that the app has. On a desktop that is a column, not the browser's whole window. */
export function useWindowSize(): WindowSize {
  const { width, height, fontScale } = useWindowDimensions();
  return { width, height, fontScale };
}

/** The same outside a view. */
export function getWindowSize(): WindowSize {
  const { width, height, fontScale } = Dimensions.get("window");
  return { width, height, fontScale };
}

/** A touch's `pageX`, `moveX` or `absoluteX`, counted from the left edge of that room. */
export function toWindowX(pageX: number): number {
  return pageX;
}

/** Where a view stands in that room. */
export function getWindowRect(
  view: Pick<HostInstance, "getBoundingClientRect"> | null | undefined,
): WindowRect | null {
  const rect = view?.getBoundingClientRect?.();
  return rect ? { x: rect.x, y: rect.y, width: rect.width, height: rect.height } : null;
}
