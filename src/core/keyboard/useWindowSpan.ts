import { type RefObject, useState } from "react";
import type { HostInstance } from "react-native";

interface WindowSpan {
  top: number;
  bottom: number;
}

/** Where a view stands in the window, from top to bottom, and a function that measures it again. */
export function useWindowSpan(
  view: RefObject<Pick<HostInstance, "getBoundingClientRect"> | null>,
  enabled: boolean,
): [span: WindowSpan | null, measure: () => void] {
  const [span, setSpan] = useState<WindowSpan | null>(null);
  function measure() {
    const rect = enabled ? view.current?.getBoundingClientRect?.() : null;
    if (!rect || !Number.isFinite(rect.top) || !(rect.height > 0)) return;
    const { top, bottom } = rect;
    setSpan((current) => (current?.top === top && current.bottom === bottom ? current : { top, bottom }));
  }
  return [enabled ? span : null, measure];
}
