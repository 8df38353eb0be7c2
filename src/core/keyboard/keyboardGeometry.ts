interface KeyboardFrame {
  /** The keyboard's upper edge on the screen. */
  screenY: number;
  width: number;
  height: number;
}

interface KeyboardWindow {
  os: string;
  width: number;
  height: number;
  screenHeight: number;
}

export interface KeyboardGeometry {
  /** How far up from the bottom the keyboard covers. */
  inset: number;
  top: number;
}

export function getKeyboardGeometry(window: KeyboardWindow, frame: KeyboardFrame | null): KeyboardGeometry {
  if (window.os === "android") {
    const { screenHeight } = window;
    if (!frame || frame.height <= 0 || !Number.isFinite(frame.screenY))
      return { inset: 0, top: screenHeight };
    const inset = Math.min(screenHeight, Math.max(screenHeight - frame.screenY, frame.height));
    return { inset, top: screenHeight - inset };
  }
  // A keyboard that floats, or stands away from the lower edge, covers nothing for certain.
  const isDocked =
    frame !== null && frame.width >= 0.9 * window.width && frame.screenY + frame.height >= window.height - 1;
  const inset = isDocked ? Math.max(0, Math.min(frame.height, window.height - frame.screenY)) : 0;
  return { inset, top: window.height - inset };
}

/** How much the keyboard covers of a surface that ends at `surfaceBottom`. */
export function getKeyboardOverlap(surfaceBottom: number, keyboard: KeyboardGeometry): number {
  "worklet";
  if (keyboard.inset <= 0 || !Number.isFinite(surfaceBottom)) return 0;
  return Math.max(0, Math.round(surfaceBottom - keyboard.top));
}

interface Span {
  top: number;
  bottom: number;
}

/** How far to scroll so that the target shows; its top is never given up for its bottom. */
export function getRevealDelta(target: Span, viewport: Span): number {
  const values = [target.top, target.bottom, viewport.top, viewport.bottom];
  if (!values.every(Number.isFinite) || viewport.bottom <= viewport.top) return 0;
  if (target.top < viewport.top) return target.top - viewport.top;
  if (target.bottom > viewport.bottom)
    return Math.min(target.bottom - viewport.bottom, target.top - viewport.top);
  return 0;
}
