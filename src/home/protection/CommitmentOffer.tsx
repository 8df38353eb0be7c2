/*
 * Places the focus protection commitment notice over home once its turn has lasted for the settle
 * time without a break. A turn is asked for only when there is room and no overlay lies on top.
 */
import { useEffect, useState } from "react";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { useHomeVoice } from "@/home/screen/useHomeVoice";
import { useHome } from "@/home/session/useHome";
import { FocusProtectionCommitmentNotice } from "@/protection/control/FocusProtectionCommitmentNotice";

/** The offer is made only once, so it lets whatever else a round's end brings come first. */
const SETTLE_MS = 1000;

export function CommitmentOffer({ hasRoom, bottom }: { hasRoom: boolean; bottom: number }) {
  const { reduceMotion } = useHome();
  const insets = useSafeAreaInsets();
  const isUncovered = useIsTopOverlayScope(null);
  const isTurn = useHomeVoice("commitmentNotice", hasRoom && isUncovered);
  const [isSettled, setSettled] = useState(false);
  useEffect(() => {
    if (!isTurn) return;
    // A turn lost after 600 ms counts for nothing: the cleanup stops this timer, and the next turn
    // waits the full 1000 ms again.
    const timer = setTimeout(() => setSettled(true), SETTLE_MS);
    return () => {
      clearTimeout(timer);
      // Without this reset a later turn would show the notice at once, as the flag would still be
      // true from the turn before.
      setSettled(false);
    };
  }, [isTurn]);
  return (
    <AppPortal>
      <FocusProtectionCommitmentNotice
        bottomOffset={bottom + insets.bottom + 4}
        presentationAllowed={isTurn && isSettled}
        reduceMotion={reduceMotion}
      />
    </AppPortal>
  );
}
