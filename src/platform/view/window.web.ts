/*
 * Measures the app's room as the body's width with the window's height and font scale. The hook
 * and the plain getter share one stored size, which a window change replaces before the listeners
 * hear of it.
 */
import { useSyncExternalStore } from "react";
import { Dimensions, type HostInstance } from "react-native";
import type { WindowRect, WindowSize } from "./window";

// The app's room is the page's body, which `public/index.html` makes a column in a wide window.

let size: WindowSize | null = null;
const listeners = new Set<() => void>();

function measure(): WindowSize {
  const { height, fontScale } = Dimensions.get("window");
  return { width: document.body.clientWidth, height, fontScale };
}

Dimensions.addEventListener("change", () => {
  size = measure();
  // Goes over a copy, so a listener that subscribes or leaves meanwhile does not disturb the
  // round.
  for (const listener of [...listeners]) listener();
});

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export function useWindowSize(): WindowSize {
  return useSyncExternalStore(subscribe, getWindowSize);
}

export function getWindowSize(): WindowSize {
  // React compares snapshots by identity: a new object at each call would make it render without
  // end.
  size ??= measure();
  return size;
}

export function toWindowX(pageX: number): number {
  // With the body starting at 400, a `pageX` of 450 becomes 50.
  return pageX - document.body.getBoundingClientRect().x;
}

export function getWindowRect(
  view: Pick<HostInstance, "getBoundingClientRect"> | null | undefined,
): WindowRect | null {
  const rect = view?.getBoundingClientRect?.();
  return rect ? { x: toWindowX(rect.x), y: rect.y, width: rect.width, height: rect.height } : null;
}
