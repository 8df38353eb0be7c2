import { useLasting } from "@/core/state/useLasting";

/** What nobody asked for lets the screen settle before it shows. */
export function useAfterPause(isWanted: boolean): boolean {
  return useLasting(isWanted, 650);
}
