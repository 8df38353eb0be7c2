import { useEffect } from "react";
import { Gesture } from "react-native-gesture-handler";
import { type SharedValue, useSharedValue } from "react-native-reanimated";
import { holdPageWhileDragging } from "@/platform/view/dragHold";

/** A finger that has rested this long is let go without speed; a browser would tell the last it had. */
const REST_MS = 100;

/** All three run on the animation thread. */
interface DragSteps {
  start?(): void;
  move(dx: number, dy: number): void;
  /** Speeds are in points a second. A drag that the system took away is not complete. */
  release(end: { dx: number; dy: number; vx: number; vy: number; isComplete: boolean }): void;
}

interface Finger {
  origin: SharedValue<{ x: number; y: number }>;
  movedAt: SharedValue<number>;
  isDragged: SharedValue<boolean>;
}

/**
 * A pan that counts from where the finger came down. Its own translation starts anew when it
 * activates, which would leave the dragged thing behind the finger.
 */
export function useFingerDrag(steps: DragSteps) {
  const origin = useSharedValue({ x: 0, y: 0 });
  const movedAt = useSharedValue(0);
  const isDragged = useSharedValue(false);
  useEffect(() => holdPageWhileDragging(() => isDragged.get()), [isDragged]);
  return createPan({ origin, movedAt, isDragged }, steps);
}

function createPan({ origin, movedAt, isDragged }: Finger, { start, move, release }: DragSteps) {
  function follow(x: number, y: number) {
    "worklet";
    movedAt.set(Date.now());
    move(x - origin.get().x, y - origin.get().y);
  }

  return Gesture.Pan()
    .maxPointers(1)
    .onBegin(({ absoluteX, absoluteY }) => origin.set({ x: absoluteX, y: absoluteY }))
    .onStart(({ absoluteX, absoluteY }) => {
      isDragged.set(true);
      start?.();
      follow(absoluteX, absoluteY);
    })
    .onUpdate(({ absoluteX, absoluteY }) => follow(absoluteX, absoluteY))
    .onEnd(({ absoluteX, absoluteY, velocityX, velocityY }, isComplete) => {
      isDragged.set(false);
      const isMoving = isComplete && Date.now() - movedAt.get() < REST_MS;
      release({
        dx: absoluteX - origin.get().x,
        dy: absoluteY - origin.get().y,
        vx: isMoving ? velocityX : 0,
        vy: isMoving ? velocityY : 0,
        isComplete,
      });
    });
}
