import { type ReactNode, useState } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { AppPortal } from "./AppPortal";
import type { SheetPresentation } from "./dialogGeometry";
import { DoubleTapGuard, useDoubleTapGuard } from "./DoubleTapGuard";
import { useOverlayScope } from "./overlayScope";
import { type SwipeDialogContent, SwipeDialogLayer } from "./SwipeDialogLayer";

export interface SwipeDismissableDialogProps {
  visible: boolean;
  /** Called once the way out has been played; the owner then sets `visible` to false. */
  onDismiss?: () => void;
  /** Asked before every dismissal: the dialog closes only when `proceed` is called. */
  onDismissRequest?: (proceed: () => void) => void;
  /** True uses the back action up, for a step back inside the dialog. */
  onBackPress?: () => boolean;
  presentation?: SheetPresentation;
  enterFromBottom?: boolean;
  /** False while something runs, or while another sheet lies over this one. */
  interactionEnabled?: boolean;
  /** Content that gets shorter doesn't shrink the surface. */
  maintainHeight?: boolean;
  opaque?: boolean;
  surfaceColor?: string;
  showDragHandle?: boolean;
  /** Asked at each touch: as a rule, whether the content is scrolled to its top. */
  canStartContentDrag?: () => boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode | ((content: SwipeDialogContent) => ReactNode);
}

/** A dialog or bottom sheet that is dragged down to close. Hidden by its owner, it is gone at once. */
export function SwipeDismissableDialog({ visible, ...rest }: SwipeDismissableDialogProps) {
  const scope = useOverlayScope(visible);
  const [hasNudged, setNudged] = useState(false);
  const isGuarded = useDoubleTapGuard(visible);
  if (!visible && !isGuarded) return null;
  return (
    <AppPortal>
      {visible ? (
        <SwipeDialogLayer {...rest} scope={scope} hasNudged={hasNudged} onNudged={() => setNudged(true)} />
      ) : null}
      {isGuarded ? <DoubleTapGuard /> : null}
    </AppPortal>
  );
}
