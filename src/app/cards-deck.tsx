/*
 * Shows a deck, giving the lazily loaded screen the units chosen in onboarding.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";

const DeckScreen = lazyScreen(() => import("@/study/deck/DeckScreen"), "DeckScreen");

export default function CardsDeckRoute() {
  return <DeckScreen chosenUnits={useOnboarding().units} />;
}
