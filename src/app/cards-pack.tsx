/*
 * Shows a card pack, giving the lazily loaded screen the units chosen in onboarding.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";

const CardPackScreen = lazyScreen(() => import("@/study/library/CardPackScreen"), "CardPackScreen");

export default function CardPackRoute() {
  return <CardPackScreen chosenUnits={useOnboarding().units} />;
}
