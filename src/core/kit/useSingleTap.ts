import { useState } from "react";
import { createDoubleTapCheck } from "./doubleTap";

/** Wraps the presses of one control, or of those that take each other's place: a double tap counts once. */
export function useSingleTap(): (press: () => unknown) => () => void {
  const [isSecondHalf] = useState(createDoubleTapCheck);
  return (press) => () => {
    if (!isSecondHalf()) void press();
  };
}
