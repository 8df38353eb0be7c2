/*
 * Tells whether more than a sliver of a list lies below its visible part. The handlers in
 * `listProps` feed content height, viewport height and offset into one ref, and state changes only
 * when the answer does.
 */
import { useRef, useState } from "react";
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from "react-native";

/** Whether a list goes on below its lower edge; it is drawn again only when that changes. */
export function useBottomFade(onScroll?: (offset: number) => void) {
  const measures = useRef({ content: 0, viewport: 0, offset: 0 });
  const [isVisible, setVisible] = useState(false);

  function measure(change: Partial<typeof measures.current>) {
    Object.assign(measures.current, change);
    const { content, viewport, offset } = measures.current;
    // Zero viewport means no layout yet. With content 800 and viewport 500, an offset of 298
    // leaves 2 and counts as the end.
    setVisible(viewport > 0 && content - viewport - offset > 2);
  }
  return {
    isVisible,
    listProps: {
      onContentSizeChange: (_width: number, content: number) => measure({ content }),
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => measure({ viewport: nativeEvent.layout.height }),
      onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
        const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
        const offset = Math.max(0, contentOffset.y);
        measure({ content: contentSize.height, viewport: layoutMeasurement.height, offset });
        onScroll?.(offset);
      },
    },
  };
}
