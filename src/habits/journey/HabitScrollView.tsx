/*
 * Wraps the app's scroll view and shares its visible part with the grids inside. Layout and scroll
 * events write into one signal that lives as long as the component, so scrolling renders only
 * those who read a changed value from it.
 */
import { type ComponentProps, useLayoutEffect, useState } from "react";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { changeFields, createSignal } from "@/core/state/signal";
import { FIRST_VIEWPORT, HabitGridViewport } from "./HabitGridRegion";

interface Props extends ComponentProps<typeof KeyboardAwareScrollView> {
  /** Off, the content is told the height alone. */
  trackViewport?: boolean;
}

export function HabitScrollView({ trackViewport = false, onLayout, onScroll, children, ...rest }: Props) {
  const [viewport] = useState(() => createSignal(FIRST_VIEWPORT));
  // Once tracking is turned off, the last offset would otherwise stay behind in the signal.
  useLayoutEffect(() => changeFields(viewport, { offset: 0 }), [viewport, trackViewport]);
  return (
    <KeyboardAwareScrollView
      {...rest}
      onLayout={(event) => {
        changeFields(viewport, { height: event.nativeEvent.layout.height });
        onLayout?.(event);
      }}
      onScroll={(event) => {
        // An overscroll at the top reports a negative offset, which counts as 0.
        if (trackViewport) changeFields(viewport, { offset: Math.max(0, event.nativeEvent.contentOffset.y) });
        onScroll?.(event);
      }}
    >
      <HabitGridViewport value={{ viewport, top: 0 }}>{children}</HabitGridViewport>
    </KeyboardAwareScrollView>
  );
}
