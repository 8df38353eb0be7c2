/*
 * Keeps the list's height and scroll offset in a signal that the regions inside reach through
 * context, and makes each cell such a region.
 */
import { useState } from "react";
import { type CellRendererProps, FlatList, type FlatListProps } from "react-native";
import { changeFields, createSignal } from "@/core/state/signal";
import { FIRST_VIEWPORT, HabitGridRegion, HabitGridViewport } from "@/habits/journey/HabitGridRegion";

/** A list that tells the grids inside it which part of them is on the screen. */
export function HabitCardList<Item>({ onLayout, onScroll, ...rest }: FlatListProps<Item>) {
  // Made once per list. Scrolling changes its fields and no state, so it does not by itself render
  // the list.
  const [viewport] = useState(() => createSignal(FIRST_VIEWPORT));
  return (
    <HabitGridViewport value={{ viewport, top: 0 }}>
      <FlatList
        {...rest}
        CellRendererComponent={HabitCardCell}
        scrollEventThrottle={32}
        onLayout={(event) => {
          changeFields(viewport, { height: event.nativeEvent.layout.height });
          onLayout?.(event);
        }}
        onScroll={(event) => {
          // A bounce at the top reports a negative offset: -40 counts as 0.
          changeFields(viewport, { offset: Math.max(0, event.nativeEvent.contentOffset.y) });
          onScroll?.(event);
        }}
      />
    </HabitGridViewport>
  );
}

/**
 * FlatList measures its rows through this onLayout, so the cell has to pass it on.
 */
function HabitCardCell({ style, onLayout, onFocusCapture, children }: CellRendererProps<unknown>) {
  return <HabitGridRegion {...{ style, onLayout, onFocusCapture }}>{children}</HabitGridRegion>;
}
