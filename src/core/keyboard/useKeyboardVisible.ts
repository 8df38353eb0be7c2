import { useSignal } from "@/core/state/signal";
import { settledKeyboard } from "./settledKeyboard";

/** Turns with the first sign of the keyboard's movement. */
export function useKeyboardVisible(): boolean {
  return useSignal(settledKeyboard, (keyboard) => keyboard.shown);
}
