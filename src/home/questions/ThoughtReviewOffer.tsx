import { lazyPart } from "@/core/launch/lazyPart";
import { useHomeVoice } from "@/home/screen/useHomeVoice";
import { useIsSummaryOpen } from "@/home/screen/useIsSummaryOpen";
import { useThoughtVault } from "@/readiness/vault/ThoughtVaultProvider";

const ThoughtVaultReviewHost = lazyPart(
  () => import("@/readiness/review/ThoughtVaultReviewHost"),
  "ThoughtVaultReviewHost",
);

/** The review of the saved thoughts. An open summary shows it inside itself instead. */
export function ThoughtReviewOffer() {
  const isRequested = useThoughtVault((vault) => vault.isReviewRequested);
  const isSummaryOpen = useIsSummaryOpen();
  return <ThoughtVaultReviewHost allowed={useHomeVoice("thoughtReview", isRequested && !isSummaryOpen)} />;
}
