import { type GestureResponderEvent, PanResponder, type View } from "react-native";
import { protectionSlot } from "@/home/protection/protectionSlot";
import { holdPageWhileDragging } from "@/platform/view/dragHold";
import { createDialDrag, type DialInput } from "./dialDrag";
import type { Point } from "./timerDialGeometry";

/** A touch that others let go is still taken once it has moved this far. */
const CLAIM_DISTANCE = 3;

/** Brings the touches of a view to the drag, and keeps every other gesture away from it. */
export function createDialTouch(first: DialInput, draw: (progress: number | null) => void) {
  const drag = createDialDrag(first, draw);
  let { size } = first;
  let onTouch = () => {};
  let dial: View | null = null;

  /** A touch in the dial's own points, also while its parent draws it larger. */
  function locate({ nativeEvent }: GestureResponderEvent, dx = 0, dy = 0): Point {
    // Measured anew: the dial may have moved or grown since it was laid out.
    const rect = dial?.getBoundingClientRect?.();
    const { pageX, pageY, locationX, locationY } = nativeEvent;
    if (!rect?.width || !rect.height || !Number.isFinite(pageX) || !Number.isFinite(pageY)) {
      return { x: locationX - dx, y: locationY - dy };
    }
    return {
      x: ((pageX - dx - rect.x) * size) / rect.width,
      y: ((pageY - dy - rect.y) * size) / rect.height,
    };
  }

  /** The knob's reach overlaps the segment on the plate, whose touches are its own. */
  function claims(event: GestureResponderEvent, dx = 0, dy = 0): boolean {
    const { pageX, pageY } = event.nativeEvent;
    return drag.accepts(locate(event, dx, dy)) && !protectionSlot.get()?.covers(pageX - dx, pageY - dy);
  }

  const claimsStart = (event: GestureResponderEvent) => claims(event);
  const { panHandlers } = PanResponder.create({
    onStartShouldSetPanResponder: claimsStart,
    onStartShouldSetPanResponderCapture: claimsStart,
    onMoveShouldSetPanResponder: (event, { dx, dy }) =>
      Math.hypot(dx, dy) >= CLAIM_DISTANCE && claims(event, dx, dy),
    onPanResponderGrant(event) {
      onTouch();
      drag.begin(locate(event));
    },
    onPanResponderMove: (event) => drag.move(locate(event)),
    onPanResponderRelease: drag.end,
    onPanResponderTerminate: drag.end,
    onPanResponderTerminationRequest: () => false,
    onShouldBlockNativeResponder: () => true,
  });

  return {
    handlers: panHandlers,
    attach: (view: View | null) => void (dial = view),
    update(input: DialInput, nextOnTouch: () => void) {
      drag.update(input);
      size = input.size;
      onTouch = nextOnTouch;
    },
    connect() {
      const release = holdPageWhileDragging(drag.isDragging);
      return () => {
        release();
        drag.abandon();
      };
    },
  };
}
