import type { PropsWithChildren } from "react";
import { useSyncExternalStore } from "react";
import { Animated, type HostInstance } from "react-native";
import type { KeyboardPhase, WholeWindow } from "./keyboard";
import { useWindowSize } from "./view/window";

/** What covers less than this is a bar of the browser. */
const LEAST_KEYBOARD_HEIGHT = 100;
export const KEYBOARD_MOVE_MS = 180;

const listeners = new Set<(phase: KeyboardPhase, height: number) => void>();
const offset = new Animated.Value(0);
let currentHeight = 0;

/** The browser tells nothing of its keyboard, but the part of the page that is seen gets shorter. */
function measure() {
  const viewport = window.visualViewport;
  if (!viewport) return;
  const covered = Math.round(window.innerHeight - viewport.offsetTop - viewport.height * viewport.scale);
  const height = covered >= LEAST_KEYBOARD_HEIGHT ? covered : 0;
  if (height === currentHeight) return;
  currentHeight = height;
  Animated.timing(offset, { toValue: -height, duration: KEYBOARD_MOVE_MS, useNativeDriver: false }).start();
  const phases = height > 0 ? (["willShow", "didShow"] as const) : (["willHide", "didHide"] as const);
  for (const phase of phases) for (const listener of [...listeners]) listener(phase, height);
}

window.visualViewport?.addEventListener("resize", measure);
window.visualViewport?.addEventListener("scroll", measure);

/**
 * A phone's keyboard leaves the last word open when its return key is pressed, and fields take such a press for the
 * end of that word alone. Where it is really meant so, on a computer, its code is 229.
 */
function takeReturnKey(event: KeyboardEvent) {
  if (event.key !== "Enter" || event.keyCode !== 13 || !event.isComposing) return;
  Object.defineProperty(event, "isComposing", { value: false });
  const field = event.target;
  if (!(field instanceof HTMLInputElement)) return;
  // An open word may reach beyond the field's limit, and is cut only when it ends.
  const { maxLength, value } = field;
  if (maxLength > 0 && value.length > maxLength) field.blur();
}

window.addEventListener("keydown", takeReturnKey, true);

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

export function useKeyboardOffset(): Animated.Value {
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
