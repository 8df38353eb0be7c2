import { Platform } from "react-native";
import { useSignal } from "@/core/state/signal";
import { useWholeWindow } from "@/platform/keyboard";
import { getKeyboardGeometry, type KeyboardGeometry } from "./keyboardGeometry";
import { type SettledKeyboard, settledKeyboard } from "./settledKeyboard";

const noKeyboard: SettledKeyboard = { height: 0, moving: false, shown: false };

export function useKeyboardGeometry(enabled = true): KeyboardGeometry & { moving: boolean } {
  const window = useWholeWindow();
  const { height, moving } = useSignal(settledKeyboard, (keyboard) => (enabled ? keyboard : noKeyboard));
  const frame = height > 0 ? { screenY: window.screenHeight - height, width: window.width, height } : null;
  return { ...getKeyboardGeometry({ os: Platform.OS, ...window }, frame), moving };
}

export function useKeyboardInset(enabled = true): number {
  return useKeyboardGeometry(enabled).inset;
}
