/*
 * Listens on the window while enabled and returns no props, so spreading the answer adds nothing.
 * Touch events set a count of fingers, other pointers are kept by id, and false is told only when
 * both are empty.
 */
import { useEffect, useEffectEvent } from "react";
import type { TouchWatcherProps } from "./useTouchWatcher";

/** A mouse fires no touch events, and a finger's pointer is cancelled as soon as it moves: both kinds are needed. */
export function useTouchWatcher(enabled: boolean, onTouch: (active: boolean) => void): TouchWatcherProps {
  // Calls the latest `onTouch`, so a new callback does not set the listeners up again and lose the
  // counts.
  const tell = useEffectEvent(onTouch);
  useEffect(() => {
    if (!enabled) return;
    const watching = new AbortController();
    const options = { capture: true, passive: true, signal: watching.signal };
    const pointers = new Set<number>();
    let fingers = 0;

    function handleTouch({ type, touches }: TouchEvent) {
      // With two fingers down, lifting one leaves 1 here, and nothing is told.
      fingers = touches.length;
      if (type === "touchstart") tell(true);
      else tellIfLast();
    }
    function handlePointer({ type, pointerId, pointerType, button }: PointerEvent) {
      if (pointerType === "touch") return;
      // The menu of another button swallows its release.
      if (type === "pointerdown" && button === 0) {
        pointers.add(pointerId);
        tell(true);
      } else if (pointers.delete(pointerId)) tellIfLast();
    }
    function tellIfLast() {
      if (fingers === 0 && pointers.size === 0) tell(false);
    }

    for (const type of ["touchstart", "touchend", "touchcancel"] as const)
      window.addEventListener(type, handleTouch, options);
    for (const type of ["pointerdown", "pointerup", "pointercancel"] as const)
      window.addEventListener(type, handlePointer, options);
    // After the abort no release would be heard, so a press still held is ended here.
    return () => {
      watching.abort();
      if (fingers > 0 || pointers.size > 0) tell(false);
    };
  }, [enabled]);
  return {};
}
