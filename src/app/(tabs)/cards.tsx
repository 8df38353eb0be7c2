import { lazyScreen } from "@/core/launch/lazyScreen";
import { useOnboarding } from "@/onboarding/entry";

const CardsHomeScreen = lazyScreen(() => import("@/cards/screens"), "CardsHomeScreen", "scene");

export default function CardsRoute() {
  const { goals, exams, units, horizon } = useOnboarding();
  return (
    <CardsHomeScreen
      chosenExams={exams}
      chosenUnits={units}
      horizon={horizon}
      sampleTried={goals.includes("cards")}
    />
  );
}
