import { useEffect, useLayoutEffect, useRef } from "react";
import { onBackAction } from "@/platform/backAction";
import { isAnyOverlayOpen, type OverlayScope, useEnclosingOverlayScope } from "./overlayScope";

/**
 * While `enabled`, the back action comes here and no further. The place among the listeners is that
 * of the moment it was enabled: a new handler doesn't overtake what was opened since, and a page
 * never overtakes a dialog. A dialog's own layer passes its `scope`.
 */
export function useBackAction(enabled: boolean, handle: () => void, scope?: OverlayScope): void {
  const enclosing = useEnclosingOverlayScope();
  const isOnPage = !scope && !enclosing;
  const latest = useRef(handle);
  useLayoutEffect(() => {
    latest.current = handle;
  });
  useEffect(() => {
    if (!enabled) return;
    return onBackAction(() => {
      if (isOnPage && isAnyOverlayOpen()) return false;
      latest.current();
      return true;
    });
  }, [enabled, isOnPage]);
}
