import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { getKeyboardHeight, type KeyboardPhase, onKeyboardChange } from "@/platform/keyboard";

export interface SettledKeyboard {
  height: number;
  /** Between the first sign of a movement and its end. */
  moving: boolean;
  shown: boolean;
}

/**
 * The keyboard as components render on it: at its full height from the first moment it shows until
 * it is quite gone, so that the covered part is never taken for too small.
 */
const keyboard = createSignal<SettledKeyboard>({
  height: getKeyboardHeight(),
  moving: false,
  shown: getKeyboardHeight() > 0,
});
export const settledKeyboard: ReadonlySignal<SettledKeyboard> = keyboard;

onKeyboardChange((phase, height) => keyboard.update((current) => follow(current, phase, height)));

function follow(current: SettledKeyboard, phase: KeyboardPhase, height: number): SettledKeyboard {
  switch (phase) {
    case "willShow":
      return { height: Math.max(current.height, height), moving: true, shown: true };
    case "didShow":
      return { height, moving: false, shown: true };
    case "willHide":
      return { height: current.height, moving: true, shown: false };
    case "didHide":
      return { height: 0, moving: false, shown: false };
  }
}
