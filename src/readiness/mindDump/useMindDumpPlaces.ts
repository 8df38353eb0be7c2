import { useRef } from "react";
import type { View } from "react-native";
import { useSharedValue } from "react-native-reanimated";
import { getWindowRect, getWindowSize, type WindowRect } from "@/platform/view/window";
import { type BubbleArea, THOUGHT_BUBBLE_SIZE } from "./bubblePhysics";

const MARGIN = 8;
const BELOW_DRAFT = 12;

/** Where the parts of the mind dump stand on its screen, over which bubbles and flights are drawn. */
export function useMindDumpPlaces() {
  const screen = useRef<View>(null);
  const draft = useRef<View>(null);
  const field = useRef<View>(null);
  const capsule = useRef<View>(null);
  const footer = useRef<View>(null);
  const { width, height } = getWindowSize();
  const area = useSharedValue<BubbleArea>({ top: 0, bottom: height, left: 0, right: width });

  /** Null while the screen is hidden, when a browser measures everything as zero. */
  function measure(view: View | null): WindowRect | null {
    const origin = getWindowRect(screen.current);
    const rect = getWindowRect(view);
    return origin?.width && rect ? { ...rect, x: rect.x - origin.x, y: rect.y - origin.y } : null;
  }

  function measureArea() {
    const [whole, above, below] = [screen, draft, footer].map((part) => measure(part.current));
    if (!whole || !above || !below) return;
    // The list may have scrolled the draft out of sight.
    const top = Math.max(above.y + above.height + BELOW_DRAFT, measure(capsule.current)?.y ?? 0);
    const bottom = Math.max(below.y - MARGIN, top + THOUGHT_BUBBLE_SIZE);
    area.set({ top, bottom, left: MARGIN, right: whole.width - MARGIN });
  }

  return {
    screen,
    draft,
    field,
    capsule,
    footer,
    area,
    measureArea,
    getSpawnPoint() {
      const from = measure(field.current) ?? { x: 0, y: 0, width, height: 0 };
      return { x: from.x + from.width / 2, y: from.y + Math.min(from.height, THOUGHT_BUBBLE_SIZE) / 2 };
    },
    getFlightPath() {
      const [from, to] = [measure(field.current), measure(capsule.current)];
      return from && to && { from, to };
    },
  };
}
