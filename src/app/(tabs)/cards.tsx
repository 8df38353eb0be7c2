/*
 * Hands the exams, units and horizon from onboarding to the cards home.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";

/**
 * Made once outside the route, since a component made while drawing would mount anew.
 */
const CardsHomeScreen = lazyScreen(() => import("@/study/home/CardsHomeScreen"), "CardsHomeScreen", {
  tellsWhenReady: true,
});

export default function CardsRoute() {
  const { exams, units, horizon } = useOnboarding();
  return <CardsHomeScreen chosenExams={exams} chosenUnits={units} horizon={horizon} />;
}
