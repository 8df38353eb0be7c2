import { createContext, type ReactNode, use, useEffect, useId } from "react";

export interface OverlayAccessoryHandle {
  show(id: string, element: ReactNode): void;
  hide(id: string): void;
}

export const AccessoryContext = createContext<OverlayAccessoryHandle | null>(null);
export const PerchContext = createContext<{ x: number; y: number } | null>(null);

/** The nearest dialog's host; null tells that the caller isn't inside a dialog. */
export function useOverlayAccessory(): OverlayAccessoryHandle | null {
  return use(AccessoryContext);
}

/** Where an accessory may stand: at the left end of the surface's upper edge. */
export function useOverlayPerch(): { x: number; y: number } | null {
  return use(PerchContext);
}

/** The host draws the element over its surface; the caller then draws nothing in its own place. */
export function useOverlayAccessoryNode(handle: OverlayAccessoryHandle | null, element: ReactNode): void {
  const id = useId();
  useEffect(() => {
    if (!handle || !element) return;
    handle.show(id, element);
    return () => handle.hide(id);
  }, [element, handle, id]);
}
