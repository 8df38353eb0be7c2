import { useLayoutEffect, useRef, useState } from "react";
import type { View } from "react-native";
import { leftToRight } from "@/platform/view/viewStyles";
import { getWindowRect, useWindowSize } from "@/platform/view/window";
import { placeMenu } from "./placeMenu";

const GAP = 4;

interface Measurement {
  x: number;
  width: number;
  top: number;
  bottom: number;
  /** The opening and the window that it was made for; under others it doesn't count. */
  key: string;
}

/** Measures the anchor at every opening, and again when the window changes while the menu is open. */
export function useAnchoredMenuPosition(open: boolean, opensUp = false) {
  const anchorRef = useRef<View>(null);
  const window = useWindowSize();
  const [opening, setOpening] = useState({ open: false, number: 0 });
  if (opening.open !== open) setOpening({ open, number: opening.number + (open ? 1 : 0) });
  const [measurement, setMeasurement] = useState<Measurement | null>(null);
  const key = [opening.number, window.width, window.height, window.fontScale].join(":");

  useLayoutEffect(() => {
    const rect = open ? getWindowRect(anchorRef.current) : null;
    if (!rect || !(rect.width > 0 && rect.height > 0)) return;
    if (!Number.isFinite(rect.x) || !Number.isFinite(rect.y)) return;
    // A measurement before the frame is drawn, so that the menu opens without a jump.
    // oxlint-disable-next-line react/set-state-in-effect
    setMeasurement({ x: rect.x, width: rect.width, top: rect.y, bottom: rect.y + rect.height, key });
  }, [key, open]);

  const current = measurement?.key === key ? measurement : null;
  const placement = current && placeMenu(current, window.width);
  const maxWidth = placement?.maxWidth ?? window.width - 16;
  // Left to itself the toolkit's menu opens downwards wherever the window has room, also under the keyboard.
  const above =
    opensUp && current && ({ top: current.top - GAP, transform: [{ translateY: "-100%" }] } as const);
  return {
    anchorRef,
    maxWidth,
    menuProps: {
      visible: open && current !== null,
      anchor: { x: current?.x ?? 0, y: above ? window.height : (current?.bottom ?? 0) },
      statusBarHeight: 0,
      style: { ...leftToRight, maxWidth, ...placement?.side, ...above } as const,
    },
  };
}

/** `useAnchoredMenuPosition` together with the menu's own open state. */
export function useAnchoredMenu() {
  const [open, setOpen] = useState(false);
  const { anchorRef, maxWidth, menuProps } = useAnchoredMenuPosition(open);
  const hide = () => setOpen(false);
  return {
    anchorRef,
    maxWidth,
    menuProps: { ...menuProps, onDismiss: hide },
    open,
    show: () => setOpen(true),
    hide,
  };
}
