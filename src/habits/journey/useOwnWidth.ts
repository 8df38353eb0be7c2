import { useLayoutEffect, useRef, useState } from "react";
import type { LayoutChangeEvent, View } from "react-native";
import { getWindowRect } from "@/platform/view/window";

/** A view's width, 0 until known. It is measured before the first frame, and kept while the view is hidden. */
export function useOwnWidth() {
  const ref = useRef<View>(null);
  const [width, setWidth] = useState(0);
  useLayoutEffect(() => {
    const measured = getWindowRect(ref.current)?.width ?? 0;
    if (measured > 0) setWidth((known) => known || measured);
  }, []);
  function onLayout({ nativeEvent: { layout } }: LayoutChangeEvent) {
    if (layout.width > 0) setWidth(layout.width);
  }
  return [width, ref, onLayout] as const;
}
