import type { View } from "react-native";
import { createLatest } from "@/core/async/latest";
import { getWindowRect } from "@/platform/view/window";
import type { FocusSceneRects, Rect } from "./focusLayout";

function isDrawn({ x, y, width, height }: Rect): boolean {
  return [x, y, width, height].every(Number.isFinite) && width > 0 && height > 0;
}

/** The place of one view inside another; nothing without a size, and never the answer to an older question. */
export function createFocusToolbarMeasurer() {
  const begin = createLatest();
  return {
    invalidate: () => void begin(),
    measure(view: View, ancestor: View, report: (rect: Rect) => void) {
      const isLatest = begin();
      const inner = getWindowRect(view);
      const outer = getWindowRect(ancestor);
      if (inner && outer && isDrawn(inner) && isDrawn(outer)) {
        report({ ...inner, x: inner.x - outer.x, y: inner.y - outer.y });
        return;
      }
      const settle = (rect: Rect | null) => {
        if (!isLatest()) return;
        begin();
        if (rect && isDrawn(rect)) report(rect);
      };
      view.measureLayout(
        ancestor,
        (x, y, width, height) => settle({ x, y, width, height }),
        () => settle(null),
      );
    },
  };
}

/**
 * The places in the window of what stands in front of the scene, reported together; nothing while one of
 * them has no size yet, and never the answer to an older question.
 */
export function createFocusSceneMeasurer() {
  const begin = createLatest();
  return {
    invalidate: () => void begin(),
    measure(
      { action, controls, readout }: { action?: View | null; controls: View; readout: View },
      report: (rects: FocusSceneRects) => void,
    ) {
      const isLatest = begin();
      const views = Object.entries({ ...(action && { action }), controls, readout });
      const found: Record<string, Rect> = {};
      const collect = (key: string, rect: Rect) => {
        if (!isLatest() || !isDrawn(rect)) return;
        found[key] = rect;
        if (!found.controls || !found.readout || (action && !found.action)) return;
        begin();
        report({ action: found.action ?? null, controls: found.controls, readout: found.readout });
      };
      const rects = views.map(([key, view]) => [key, getWindowRect(view)] as const);
      if (rects.every(([, rect]) => rect)) {
        for (const [key, rect] of rects) collect(key, rect!);
        return;
      }
      for (const [key, view] of views) {
        view.measureInWindow((x, y, width, height) => collect(key, { x, y, width, height }));
      }
    },
  };
}
