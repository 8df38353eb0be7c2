import { useLayoutEffect } from "react";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";

interface Props {
  visible: boolean;
  /** Whether the dialog is open, with no other over it. */
  onActiveChange(isActive: boolean): void;
}

/** Stands in the stop dialog, and tells the companion of it. */
export function FocusCompanionDialogBridge({ visible, onActiveChange }: Props) {
  const isActive = useIsTopOverlayScope() && visible;
  useLayoutEffect(() => {
    onActiveChange(isActive);
    return () => onActiveChange(false);
  }, [isActive, onActiveChange]);
  return null;
}
