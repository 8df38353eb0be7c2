import { useState } from "react";
import { type CellRendererProps, FlatList, type FlatListProps } from "react-native";
import { FIRST_VIEWPORT, HabitGridRegion, HabitGridViewport } from "@/habits/journey/HabitGridRegion";

/** A list that tells the grids inside it which part of them is on the screen. */
export function HabitCardList<Item>({ onLayout, onScroll, ...rest }: FlatListProps<Item>) {
  const [offset, setOffset] = useState(0);
  const [height, setHeight] = useState(FIRST_VIEWPORT.height);
  return (
    <HabitGridViewport value={{ offset, height }}>
      <FlatList
        {...rest}
        CellRendererComponent={HabitCardCell}
        scrollEventThrottle={32}
        onLayout={(event) => {
          setHeight(event.nativeEvent.layout.height);
          onLayout?.(event);
        }}
        onScroll={(event) => {
          setOffset(Math.max(0, event.nativeEvent.contentOffset.y));
          onScroll?.(event);
        }}
      />
    </HabitGridViewport>
  );
}

function HabitCardCell({ style, onLayout, onFocusCapture, children }: CellRendererProps<unknown>) {
  return <HabitGridRegion {...{ style, onLayout, onFocusCapture }}>{children}</HabitGridRegion>;
}
