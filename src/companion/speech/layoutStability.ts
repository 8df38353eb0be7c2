import type { RefObject } from "react";
import type { LayoutChangeEvent, LayoutRectangle, View } from "react-native";

type Finding = { kind: "duplicate"; id: string } | { kind: "shift"; id: string; delta: LayoutRectangle };

const SIZE = ["width", "height"] as const;
const ALL = ["x", "y", ...SIZE] as const;

/** Finds a bubble that moves although nothing allowed it to, or that is drawn twice. */
export function createLayoutStabilityMonitor() {
  const samples = new Map<string, Map<unknown, { key: string; rect: LayoutRectangle }>>();
  return {
    /** A new `key` allows a new place. */
    sample(
      id: string,
      owner: unknown,
      key: string,
      { x, y, width, height }: LayoutRectangle,
      tolerance: number,
      sizeOnly = false,
    ): Finding | null {
      const rect = { x, y, width, height };
      if (!Object.values(rect).every(Number.isFinite)) return null;
      const owners = samples.get(id) ?? new Map();
      const last = owners.get(owner);
      samples.set(id, owners.set(owner, { key, rect }));
      if (owners.size > 1) return { kind: "duplicate", id };
      if (last?.key !== key) return null;
      const delta = {
        x: x - last.rect.x,
        y: y - last.rect.y,
        width: width - last.rect.width,
        height: height - last.rect.height,
      };
      const isShifted = (sizeOnly ? SIZE : ALL).some((side) => Math.abs(delta[side]) > tolerance);
      return isShifted ? { kind: "shift", id, delta } : null;
    },
    release(id: string, owner: unknown): void {
      const owners = samples.get(id);
      owners?.delete(owner);
      if (owners?.size === 0) samples.delete(id);
    },
  };
}

interface WatchedLayout {
  id: string;
  /** Changes whenever the layout may change. */
  layoutKey: string;
  visible: boolean;
  view?: RefObject<View | null>;
  expectedChange?: unknown;
}

/** The layout handler of a view with a bubble. It measures nothing: this is where a monitor would be joined. */
export function useLayoutStabilityProbe(_watched: WatchedLayout): (event: LayoutChangeEvent) => void {
  return ignore;
}

function ignore(): void {}
