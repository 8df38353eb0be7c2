/*
 * Shows the card drafts, giving the lazily loaded screen the units chosen in onboarding.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";

const DraftsScreen = lazyScreen(() => import("@/study/drafts/DraftsScreen"), "DraftsScreen");

export default function CardsDraftsRoute() {
  return <DraftsScreen chosenUnits={useOnboarding().units} />;
}
