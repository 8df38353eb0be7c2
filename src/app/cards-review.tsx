/*
 * Shows the card review, giving the lazily loaded screen both the units and the horizon from
 * onboarding.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";

const CardsReviewScreen = lazyScreen(() => import("@/study/review/CardsReviewScreen"), "CardsReviewScreen");

export default function CardsReviewRoute() {
  const { units, horizon } = useOnboarding();
  return <CardsReviewScreen chosenUnits={units} horizon={horizon} />;
}
