import { useLasting } from "@/core/state/useLasting";

/**
 * A save takes milliseconds, and controls that greyed out for each would flicker; what they call
 * refuses them from the first moment.
 */
export function useNoticeablyBusy(isBusy: boolean): boolean {
  return useLasting(isBusy, 200);
}
