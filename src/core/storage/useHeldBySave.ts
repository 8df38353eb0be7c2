import { useLasting } from "@/core/state/useLasting";
import { SAVE_PATIENCE_MS } from "./waitForSave";

/** Whether a dialog that is being saved has to stay open. A slow save lets the user go, and goes on. */
export function useHeldBySave(isSaving: boolean): boolean {
  const isSlow = useLasting(isSaving, SAVE_PATIENCE_MS);
  return isSaving && !isSlow;
}
