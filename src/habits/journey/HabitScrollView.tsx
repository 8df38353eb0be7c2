import { type ComponentProps, useState } from "react";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { FIRST_VIEWPORT, HabitGridViewport } from "./HabitGridRegion";

interface Props extends ComponentProps<typeof KeyboardAwareScrollView> {
  /** Off, the content is told the height alone, and scrolling draws nothing again. */
  trackViewport?: boolean;
}

export function HabitScrollView({ trackViewport = false, onLayout, onScroll, children, ...rest }: Props) {
  const [height, setHeight] = useState(FIRST_VIEWPORT.height);
  const [offset, setOffset] = useState(0);
  const [wasTracked, setTracked] = useState(trackViewport);
  if (wasTracked !== trackViewport) {
    setTracked(trackViewport);
    setOffset(0);
  }
  return (
    <KeyboardAwareScrollView
      {...rest}
      onLayout={(event) => {
        setHeight(event.nativeEvent.layout.height);
        onLayout?.(event);
      }}
      onScroll={(event) => {
        if (trackViewport) setOffset(Math.max(0, event.nativeEvent.contentOffset.y));
        onScroll?.(event);
      }}
    >
      <HabitGridViewport value={{ offset, height }}>{children}</HabitGridViewport>
    </KeyboardAwareScrollView>
  );
}
