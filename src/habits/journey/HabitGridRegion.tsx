import { createContext, use, useState } from "react";
import { View, type ViewProps } from "react-native";

/** The visible window of a scrolling screen, measured from the top of the nearest region. */
export interface Viewport {
  offset: number;
  height: number;
}

export const FIRST_VIEWPORT: Viewport = { offset: 0, height: 600 };

/** Lets a long grid draw only the rows that can be seen. */
export const HabitGridViewport = createContext(FIRST_VIEWPORT);

/** A view that hands the window on from its own top. One stands at each level that moves a grid down. */
export function HabitGridRegion({ onLayout, children, ...rest }: ViewProps) {
  const [top, setTop] = useState(0);
  const { offset, height } = use(HabitGridViewport);
  return (
    <View
      {...rest}
      onLayout={(event) => {
        setTop(event.nativeEvent.layout.y);
        onLayout?.(event);
      }}
    >
      <HabitGridViewport value={{ offset: offset - top, height }}>{children}</HabitGridViewport>
    </View>
  );
}
