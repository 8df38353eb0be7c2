import { type ComponentType, useEffect, useState } from "react";
import { AppPortal } from "./AppPortal";
import { GlassDialog } from "./GlassDialog";

/** Longer than a dialog's fade, and than its guard against a double tap. */
const LEAVE_MS = 500;

/**
 * Makes a dialog that starts afresh at each opening, draws above the screens and is not there at all
 * in between. While it fades it keeps what it showed, though its owner has let go of that already.
 */
export function freshDialog<Props extends { visible: boolean }>(Dialog: ComponentType<Props>) {
  function Entering(props: Props) {
    // The modal layer fades in only what it has seen hidden.
    const [hasEntered, setEntered] = useState(false);
    useEffect(() => setEntered(true), []);
    return <Dialog {...props} visible={props.visible && hasEntered} />;
  }

  return function FreshDialog(props: Props) {
    const { visible } = props;
    const [shown, setShown] = useState<{ props: Props; opening: number; isOpen: boolean } | null>(null);
    if (visible && shown?.props !== props) {
      setShown({ props, opening: (shown?.opening ?? 0) + Number(!shown?.isOpen), isOpen: true });
    } else if (!visible && shown?.isOpen) setShown({ ...shown, props: { ...shown.props }, isOpen: false });
    useEffect(() => {
      if (visible) return;
      const timer = setTimeout(() => setShown(null), LEAVE_MS);
      return () => clearTimeout(timer);
    }, [visible]);
    if (!shown) return null;
    return (
      <AppPortal key={shown.opening}>
        <Entering {...shown.props} visible={visible} />
      </AppPortal>
    );
  };
}

/** A fresh `GlassDialog`, for menus and confirmations, which hold nothing of their own. */
export const FreshGlassDialog = freshDialog(GlassDialog);
