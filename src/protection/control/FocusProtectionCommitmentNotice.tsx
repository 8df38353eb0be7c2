/*
 * Joins the caller's leave and the due rule into one visible flag and wires the bar to the
 * protection store. If either turns false while the bar is up, the bar unmounts, and its motion
 * then reports the dismissal itself unless it was already dismissed or activated.
 */
import { useEffect } from "react";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { CommitmentDiscoverySnackbar } from "./CommitmentDiscoverySnackbar";
import { isCommitmentOfferDue } from "./isCommitmentOfferDue";

interface Props {
  presentationAllowed?: boolean;
  bottomOffset?: number;
  reduceMotion?: boolean;
}

/** Offers commitment mode once, after a protected round. */
export function FocusProtectionCommitmentNotice({
  presentationAllowed = true,
  bottomOffset = 106,
  reduceMotion = false,
}: Props) {
  const protection = useFocusProtection();
  const { setDiscoveryDismissed, dismissCommitmentDiscovery, setCommitmentModeEnabled } = protection;
  const visible = presentationAllowed && isCommitmentOfferDue(protection);

  // Runs as soon as the offer is visible and not when it closes, so it does not depend on how the
  // bar is left.
  useEffect(() => {
    if (visible) setDiscoveryDismissed();
  }, [setDiscoveryDismissed, visible]);

  if (!visible) return null;
  return (
    <CommitmentDiscoverySnackbar
      bottomOffset={bottomOffset}
      onActivate={() => {
        selectionFeedback();
        setCommitmentModeEnabled(true);
      }}
      onDismiss={dismissCommitmentDiscovery}
      reduceMotion={reduceMotion}
    />
  );
}
