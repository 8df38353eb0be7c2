/*
 * Plays the keyboard's part from code. `moveKeyboard` updates the height and the animated offset
 * before it calls the listeners, so they already find the new state.
 */
import type { PropsWithChildren } from "react";
import { Animated, useWindowDimensions } from "react-native";
import type { KeyboardPhase, WholeWindow } from "./keyboard";

const listeners = new Set<(phase: KeyboardPhase, height: number) => void>();
const offset = new Animated.Value(0);
let currentHeight = 0;

export function KeyboardProvider({ children }: PropsWithChildren) {
  return children;
}

export const getKeyboardHeight = () => currentHeight;

export function onKeyboardChange(listener: (phase: KeyboardPhase, height: number) => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const useKeyboardOffset = () => offset;

export function useWholeWindow(): WholeWindow {
  const { width, height } = useWindowDimensions();
  return { width, height, screenHeight: height };
}

/** Tells the app of one step of the keyboard's movement. */
export function moveKeyboard(phase: KeyboardPhase, height: number): void {
  // Only `didHide` forces 0: `willHide` with 300 leaves the height at 300 and the offset at -300.
  currentHeight = phase === "didHide" ? 0 : height;
  offset.setValue(-currentHeight);
  // Goes through a copy, so listeners may subscribe or unsubscribe meanwhile without changing who
  // hears this step.
  for (const listener of [...listeners]) listener(phase, height);
}

export const getFocusedField = () => null;
