import type { PropsWithChildren } from "react";
import { useSyncExternalStore } from "react";
import { Animated, type HostInstance } from "react-native";
import { makeMutable, type SharedValue, withTiming } from "react-native-reanimated";
import type { KeyboardOffset, KeyboardPhase, WholeWindow } from "./keyboard";
import { useWindowSize } from "./view/window";

/** What covers less than this is a bar of the browser. */
const LEAST_KEYBOARD_HEIGHT = 100;
const MOVE_MS = 180;

const listeners = new Set<(phase: KeyboardPhase, height: number) => void>();
let shared: SharedValue<number> | undefined;
const offset: KeyboardOffset & { animated: Animated.Value } = {
  /** Made for the first sheet, so that the start does not run the animation library. */
  get shared() {
    return (shared ??= makeMutable(-currentHeight));
  },
  animated: new Animated.Value(0),
};
let currentHeight = 0;

/** The browser tells nothing of its keyboard, but the part of the page that is seen gets shorter. */
function measure() {
  const viewport = window.visualViewport;
  if (!viewport) return;
  const covered = Math.round(window.innerHeight - viewport.offsetTop - viewport.height * viewport.scale);
  const height = covered >= LEAST_KEYBOARD_HEIGHT ? covered : 0;
  if (height === currentHeight) return;
  currentHeight = height;
  shared?.set(withTiming(-height, { duration: MOVE_MS }));
  Animated.timing(offset.animated, { toValue: -height, duration: MOVE_MS, useNativeDriver: false }).start();
  const phases = height > 0 ? (["willShow", "didShow"] as const) : (["willHide", "didHide"] as const);
  for (const phase of phases) for (const listener of [...listeners]) listener(phase, height);
}

window.visualViewport?.addEventListener("resize", measure);
window.visualViewport?.addEventListener("scroll", measure);

export function KeyboardProvider({ children }: PropsWithChildren) {
  return children;
}

export function getKeyboardHeight(): number {
  return currentHeight;
}

export function onKeyboardChange(listener: (phase: KeyboardPhase, height: number) => void): () => void {
  const entry = (phase: KeyboardPhase, height: number) => listener(phase, height);
  listeners.add(entry);
  return () => void listeners.delete(entry);
}

export function useKeyboardOffset(): KeyboardOffset {
  return offset;
}

/** The toolkit's own measure leaves out what the keyboard covers. */
export function useWholeWindow(): WholeWindow {
  const { width } = useWindowSize();
  const height = useSyncExternalStore(subscribeToSize, () => window.innerHeight);
  return { width, height, screenHeight: height };
}

function subscribeToSize(listener: () => void) {
  window.addEventListener("resize", listener);
  return () => window.removeEventListener("resize", listener);
}

export function getFocusedField(): HostInstance | null {
  const focused = document.activeElement;
  const isField = focused?.matches("input, textarea, [contenteditable]") ?? false;
  return isField ? (focused as unknown as HostInstance) : null;
}
