import { useEffect, useLayoutEffect, useRef } from "react";
import { onBackAction } from "@/platform/backAction";

/**
 * While `enabled`, the back action comes here and no further. The place among the listeners is that
 * of the moment it was enabled: a new handler doesn't overtake what was opened since.
 */
export function useBackAction(enabled: boolean, handle: () => void): void {
  const latest = useRef(handle);
  useLayoutEffect(() => {
    latest.current = handle;
  });
  useEffect(() => {
    if (!enabled) return;
    return onBackAction(() => {
      latest.current();
      return true;
    });
  }, [enabled]);
}
