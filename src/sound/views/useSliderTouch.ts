import { type RefObject, useEffect, useLayoutEffect, useState } from "react";
import { PanResponder, type View } from "react-native";
import { classifySliderDrag, createSliderTouch } from "./sliderDrag";

interface Slider {
  /** Moves the knob. */
  show(level: number): void;
  /** While the knob is dragged, once in each frame at the most. */
  report(level: number, isDragging: boolean): void;
}

/** The touches on a slider's area, which lets those go that are meant for the list or sheet round it. */
export function useSliderTouch(area: RefObject<View | null>, { show, report }: Slider) {
  const [touch] = useState(createSliderTouch);
  const [responder] = useState(() =>
    PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onMoveShouldSetPanResponder: (_event, { dx, dy }) => classifySliderDrag(dx, dy) === "horizontal",
      onPanResponderTerminationRequest: () => !touch.isDragging(),
      onShouldBlockNativeResponder: () => false,
      onPanResponderGrant: touch.begin,
      onPanResponderMove: (_event, { moveX, dx, dy }) => touch.move(moveX, dx, dy),
      onPanResponderRelease: (_event, { x0 }) => touch.release(x0),
      onPanResponderTerminate: touch.lose,
    }),
  );
  useLayoutEffect(() => {
    touch.connect({
      measure: (done) =>
        area.current?.measureInWindow((left, _top, width) => done({ left, width: Math.max(1, width) })),
      show,
      report: (level) => report(level, touch.isDragging()),
    });
  });
  useEffect(() => touch.dispose, [touch]);
  return { touch, panHandlers: responder.panHandlers };
}
