import { useState } from "react";
import { useDialogGuard } from "@/core/kit/LayerGuard";
import { AppPortal } from "./AppPortal";
import { useOverlayScope } from "./overlayScope";
import { SwipeDialogLayer, type SwipeDismissableDialogProps } from "./SwipeDialogLayer";

/** A dialog or bottom sheet that is dragged down to close. Hidden by its owner, it is gone at once. */
export function SwipeDismissableDialog({ visible, ...rest }: SwipeDismissableDialogProps) {
  const scope = useOverlayScope(visible);
  const [hasNudged, setNudged] = useState(false);
  const guard = useDialogGuard(visible);
  if (!visible && !guard) return null;
  return (
    <AppPortal>
      {visible ? (
        <SwipeDialogLayer {...rest} scope={scope} hasNudged={hasNudged} onNudged={() => setNudged(true)} />
      ) : null}
      {guard}
    </AppPortal>
  );
}
