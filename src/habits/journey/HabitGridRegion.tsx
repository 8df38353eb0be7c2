import { createContext, use, useState } from "react";
import { View, type ViewProps } from "react-native";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";

/** The visible window of a scrolling screen, measured from the top of its content. */
export interface Viewport {
  offset: number;
  height: number;
}

export const FIRST_VIEWPORT: Viewport = { offset: 0, height: 600 };

interface Place {
  /** Only the grids listen to it: a value of the context would draw every region again at each step of a scroll. */
  viewport: ReadonlySignal<Viewport>;
  /** Where the nearest region begins, in the same content. */
  top: number;
}

/** Lets a long grid draw only the rows that can be seen. */
export const HabitGridViewport = createContext<Place>({ viewport: createSignal(FIRST_VIEWPORT), top: 0 });

/** A view that tells the grids inside it where it begins. One stands at each level that moves a grid down. */
export function HabitGridRegion({ onLayout, children, ...rest }: ViewProps) {
  const [ownTop, setOwnTop] = useState(0);
  const { viewport, top } = use(HabitGridViewport);
  return (
    <View
      {...rest}
      onLayout={(event) => {
        setOwnTop(event.nativeEvent.layout.y);
        onLayout?.(event);
      }}
    >
      <HabitGridViewport value={{ viewport, top: top + ownTop }}>{children}</HabitGridViewport>
    </View>
  );
}
